using System.Text.Json;
using Microsoft.Identity.Client.Extensions.Msal;

namespace LanternTiles;

/// <summary>
/// What renews a login, in the system's own store of secrets, which gives it to this user alone. Not each system has one:
/// then the login lasts as long as the program runs.
/// </summary>
internal sealed class LoginSecret(string provider, string client)
{
    private const string Name = "LanternTiles";

    /// <summary>The one place that chooses the store.</summary>
    internal static Func<Storage> Open { get; set; } = () => Storage.Create(new StorageCreationPropertiesBuilder("login", UserFolder.Current)
        .WithMacKeyChain(Name, "login")
        .WithLinuxKeyring("lanterntiles.login", MsalCacheHelper.LinuxKeyRingDefaultCollection, Name, new("game", Name), new("for", "login"))
        .Build());

    /// <summary>Empty when there is none for this provider: nobody else may see it.</summary>
    public string Read()
    {
        try
        {
            return JsonSerializer.Deserialize<string[]>(Open().ReadData()) is [var forProvider, var forClient, var text]
                && (forProvider, forClient) == (provider, client) ? text : "";
        }
        catch (Exception error)
        {
            Util.Log($"No login is kept ({error.GetType().Name})");
            return "";
        }
    }

    /// <returns>It will be there at the next start.</returns>
    public bool Write(string text)
    {
        try
        {
            Open().WriteData(JsonSerializer.SerializeToUtf8Bytes<string[]>([provider, client, text]));
            return true;
        }
        catch (Exception error)
        {
            Util.Log($"The login lasts only until the program ends: the system keeps no secret ({error.GetType().Name})", LogLevel.Warning);
            return false;
        }
    }
}
