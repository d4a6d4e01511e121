namespace LanternTiles.Engine;

/// <summary>Opens web pages and new mails in the programs that the user has for them.</summary>
public static class Browser
{
    /// <summary>A page or a new mail is to be shown; the host does it, and tells whether there is a program for that.</summary>
    public static event Func<string, bool>? Asked;

    /// <summary>Shows a page of the web or one that this machine serves. Anything else, such as a file or a program, is refused.</summary>
    /// <returns>A browser was started.</returns>
    public static bool Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri is { Scheme: "http", IsLoopback: true }))
            return Asked?.Invoke(uri.AbsoluteUri) == true;
        Log.Warning($"No page to show: {address}");
        return false;
    }

    /// <summary>Begins a mail.</summary>
    public static void Write(string to, string subject) =>
        Asked?.Invoke($"mailto:{Uri.EscapeDataString(to).Replace("%40", "@")}?subject={Uri.EscapeDataString(subject)}");
}
