using System.Net;
using System.Text;

namespace LanternTiles;

/// <summary>What the browser shows when the player may go back to the game. To be read on the main thread.</summary>
internal sealed record LoginPage(string Text, string Success, string Failure)
{
    public static LoginPage Read()
    {
        var language = LanguageMgr.getInstance();
        return new(Assets.Load<string>("view/login-page")!, language.GetText("login_done"), language.GetText("login_failed"));
    }

    public void Show(HttpListenerResponse reply, bool isSuccess)
    {
        var text = Text.Replace("{0}", WebUtility.HtmlEncode(isSuccess ? Success : Failure));
        reply.ContentType = "text/html; charset=utf-8";
        reply.Headers["Cache-Control"] = "no-store";
        try
        {
            reply.Close(Encoding.UTF8.GetBytes(text), willBlock: true);
        }
        catch (HttpListenerException)
        {
            // The browser has been closed already; the login counts all the same.
        }
    }
}
