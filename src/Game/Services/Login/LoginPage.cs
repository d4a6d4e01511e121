using System.Net;

namespace LanternTiles;

/// <summary>What the browser shows when the player may go back to the game. To be read on the main thread.</summary>
internal sealed record LoginPage(string Text, string Success, string Failure)
{
    public static LoginPage Read()
    {
        var language = LanguageMgr.getInstance();
        return new(Assets.Load<string>("view/login-page")!, language.GetText("login_done"), language.GetText("login_failed"));
    }

    public string Write(bool isSuccess) => Text.Replace("{0}", WebUtility.HtmlEncode(isSuccess ? Success : Failure));
}
