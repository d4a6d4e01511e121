using System.Text.Json;

namespace LanternTiles;

/// <summary>"NickLab.json.txt": names of made-up players.</summary>
public class NickLabConfig
{
    public NickUnit[] data = [];

    /// <summary>Different names, drawn at random; all of them when there are no more.</summary>
    public List<string> randomNicks(int num)
    {
        var nicks = data.Select(unit => unit.nick).ToList();
        CollectHelper.Shuffle(nicks);
        return [.. nicks.Take(num)];
    }

    /// <summary>The same as a JSON array.</summary>
    public string randomNickInLua(int num) => JsonSerializer.Serialize(randomNicks(num));
}

public class NickUnit
{
    public int id;
    public string nick = "";
}

/// <summary>"LocalAvatarLab.json.txt": pictures that ship with the game.</summary>
public class LocalAvatarConfig
{
    public AvatarUnit[] data = [];

    public string randomAvatar() => CollectHelper.Rand(data)?.avatar ?? "";
}

/// <summary>"FirebaseAvatarLab.json.txt": pictures in the cloud.</summary>
public class FirebaseAvatarConfig
{
    public AvatarUnit[] data = [];
}

public class AvatarUnit
{
    public int id;

    /// <summary>A picture such as "tx_1.png", or a storage path that begins with "avatar".</summary>
    public string avatar = "";
}

public partial class Game
{
    /// <summary>Any avatar, of those shipped and those in the cloud.</summary>
    public string randomAvatar() => CollectHelper.Rand([.. localAvatarConfig.data, .. firebaseAvatarConfig.data])?.avatar ?? "";

    /// <summary>Avatars for a list of players, drawn by these weights. Those in the cloud come once each.</summary>
    public string[] randomBatchAvatar(int num, int localRate, int remoteRate)
    {
        var remote = firebaseAvatarConfig.data.Select(unit => unit.avatar).ToList();
        CollectHelper.Shuffle(remote);
        return [.. Enumerable.Range(0, num).Select(_ => Draw())];

        string Draw() => Util.Random(0, localRate + remoteRate) < localRate ? localAvatarConfig.randomAvatar() : TakeRemote();

        string TakeRemote()
        {
            var avatar = remote[^1];
            remote.RemoveAt(remote.Count - 1);
            return avatar;
        }
    }
}
