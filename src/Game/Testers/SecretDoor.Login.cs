/*
 * Compares the digest of the entered word with a downloaded list and shows the outcome on the
 * console. A login stores the digest, asks for the list if none is there and refreshes the tips;
 * the download refreshes them again when it ends. Digest and list are static, so the check also
 * works while no panel is open.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace LanternTiles;

// Testers log in with a word whose digest the content server lists. The word itself is neither kept nor sent.
public sealed partial class SecretDoor
{
    private const string LoginCmd = "gmLogin";

    private enum TokenErrorCode
    {
        Success,

        /// <summary>The list hasn't come.</summary>
        NoToken,
        /// <summary>
        /// The list is there, even if empty, and lacks the digest.
        /// </summary>
        TokenError,
    }

    /// <summary>
    /// Read by index, so a code without an entry here would throw.
    /// </summary>
    private static readonly Dictionary<TokenErrorCode, string> tokenErrorTips = new()
    {
        [TokenErrorCode.Success] = "\tlogin success\nthere are some cmd examples:\n\t1. jump {level}: 'jump 14' means jump to level 14.\n\t2. add {prop} {num}: 'add 2 100' means add 100 coins.\n\t3. reset {chapter}-{mission}: 'reset 10-2' means jump to chapter 11(10+1, not 10), mission 2, it's level 227.\n ",
        [TokenErrorCode.NoToken] = "\tlogin failed, please check your network and try again",
        [TokenErrorCode.TokenError] = "\tlogin failed, password error",
    };

    /// <summary>The digest of the word that was entered last.</summary>
    public static string gmToken { get; private set; } = "";

    /// <summary>The digests that count; null until they have come.</summary>
    private static string[]? lstGmToken;

    private static string serverTokenUrl => AWS3Manager.DefaultURLRoot + "/other/muti_gm_token";

    public static bool isTokenValid()
    {
        var code = checkTokenVaild();
        Util.LogF("token: {0}", code);
        return code == TokenErrorCode.Success;
    }

    private static TokenErrorCode checkTokenVaild() =>
        lstGmToken is null ? TokenErrorCode.NoToken : lstGmToken.Contains(gmToken) ? TokenErrorCode.Success : TokenErrorCode.TokenError;

    /// <summary>
    /// True only says that the command ran: a wrong word returns it too, and the tips carry the
    /// verdict.
    /// </summary>
    private static bool handleGMLogin(string[] words)
    {
        gmToken = getMD5(words.ElementAtOrDefault(1) ?? "");
        Save(SecretKey.SECRET_LOGIN_TOKEN, gmToken);
        TryGetGMToken(isForce: false);
        updateTokenTips();
        return true;
    }

    /// <summary>Asks for the digests that count.</summary>
    /// <param name="isForce">Also when they are known.</param>
    public static void TryGetGMToken(bool isForce)
    {
        Util.Log("TryGetGMToken");
        // An empty list counts as unknown here and is asked for again.
        if (!isForce && lstGmToken is { Length: > 0 })
            return;
        AWS3Manager.downloadFile(serverTokenUrl, (_, isSuccess, text, _) =>
        {
            // A failed download leaves the earlier list in force, while a reply whose "data" is no
            // array clears it, which turns the check back to NoToken.
            if (isSuccess && Util.readObject(text) is { } reply)
                lstGmToken = reply["data"] is JsonArray digests ? [.. digests.Select(digest => $"{digest}")] : null;
            else
                Util.Log("update gm token failed", LogLevel.Warning);
            updateTokenTips();
        }, "", 5, 1);
    }

    private static void updateTokenTips()
    {
        var code = checkTokenVaild();
        SetTips(tokenErrorTips[code]);
        if (_instance.Exists())
            _instance.dropdownCmd.Node.IsActive = code == TokenErrorCode.Success;
    }

    /// <summary>
    /// Gives 32 lower-case hex characters. initStatic knows a stored digest by this shape, and the
    /// list has to match it in case too.
    /// </summary>
    public static string getMD5(string str) => Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(str)));
}
