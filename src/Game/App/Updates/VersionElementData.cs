using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace LanternTiles;

/// <summary>A version of the content, as "version.json" tells it.</summary>
public partial class VersionElementData
{
    public string resVersion = "", tilesetVersion = "", dynamicVersion = "";
    public VersionElement[] data = [];
    public string[] exclude = [];

    /// <summary>Tells this list from all others.</summary>
    public string Digest { get; private set; } = "";

    /// <summary>A list for this version of the program, which names each file once; null when the text is none.</summary>
    public static VersionElementData? TryRead(string text, string resVersion)
    {
        try
        {
            var list = Json.Read<VersionElementData>(text);
            list.Digest = Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text)));
            return list.resVersion == resVersion && list.data.Length > 0 && list.data.All(element => IsPath(element.file))
                && list.data.DistinctBy(element => element.file, StringComparer.OrdinalIgnoreCase).Count() == list.data.Length ? list : null;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <summary>A path that stays below its folder and means the same on every system.</summary>
    public static bool IsPath(string file) => PlainPath().IsMatch(file) && !file.EndsWith(VersionManager.Remote);

    [GeneratedRegex(@"^[A-Za-z0-9_-]+([./][A-Za-z0-9_-]+)*\z")]
    private static partial Regex PlainPath();
}

/// <summary>One file of the content.</summary>
public class VersionElement
{
    /// <summary>Its path below the content's folder: "AssetBundle/common".</summary>
    public string file = "";
    public string md5 = "";
    public long length;

    public bool Has(byte[] content) => md5.Equals(Convert.ToHexString(MD5.HashData(content)), StringComparison.OrdinalIgnoreCase);

    /// <summary>The file lies there, whole and in this version.</summary>
    public bool IsAt(string path)
    {
        try
        {
            return File.Exists(path) && Has(File.ReadAllBytes(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
