namespace LanternTiles;

/// <summary>
/// The testers' console. A line names a command and what it needs: "Jump 14". It works without its panel too, for the board
/// and the scripts.
/// </summary>
public sealed partial class SecretDoor : Behaviour
{
    /// <param name="words">All words of the line, the command among them.</param>
    private delegate bool DCmd(string[] words);

    /// <param name="Example">A line that the panel offers.</param>
    private sealed record CmdInfo(string Name, DCmd Cmd, string? Example = null);

    private static SecretDoor? _instance;

    private readonly Button btnGo = null!;
    private readonly TextField input = null!;
    private readonly Text textTips = null!;
    private readonly ChoiceList dropdownCmd = null!;

    protected override void Created()
    {
        _instance = this;
        dropdownCmd.Add(["No Cmd", .. cmds.Where(cmd => cmd.Example is not null).Select(cmd => cmd.Example!)]);
        dropdownCmd.Changed += option => input.Text = dropdownCmd.Options[option];
        Wire(input, btnGo);
        EventManager.GetInstance().AddEventListener(EventConfig.GAME.SECRET_ON_SHOW_REPORT, this, _ => TryGetGMToken(isForce: true));
    }

    protected override void Enabled()
    {
        TryGetGMToken(isForce: true);
        updateTokenTips();
    }

    protected override void Destroyed()
    {
        EventManager.GetInstance().RemoveEventListener(this);
        if (_instance == this)
            _instance = null;
    }

    /// <summary>Runs what is typed into a field, with Enter or the button. After Enter the next line can be typed at once.</summary>
    public static void Wire(TextField field, Button button)
    {
        button.Clicked += () => HandleRawCmd(field.Text);
        field.Finished += line =>
        {
            if (!Input.WasPressed(Key.Enter) && !Input.WasPressed(Key.KeypadEnter))
                return; // a press elsewhere
            HandleRawCmd(line);
            if (field.Exists())
                Input.Selected = field.Node;
        };
    }

    /// <summary>Runs one line as typed. Without a login only the login itself works.</summary>
    public static void HandleRawCmd(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0)
        {
            Util.Log("Empty Cmd", LogLevel.Error);
            Util.showToast("Empty Cmd");
            return;
        }
        var name = words[0];
        var known = cmds.LastOrDefault(cmd => Is(cmd.Name));
        var isQuiet = quietCmds.TryGetValue(name, out var quiet);
        var isLogin = Is(LoginCmd);
        // A login, also one with a slip in its name, must not leave the device.
        var told = !isLogin && (known is not null || isQuiet) ? text : name;
        AmplitudeManager.track("GM", [new("param", told)]);
        AmplitudeManager.trackThinkingData("GM", new() { ["param"] = told });

        if (!isLogin && !isTokenValid())
        {
            Util.Log("need login");
            SetTips("please login");
        }
        else if (known is not null)
        {
            var message = $"cmd {name} execute {(known.Cmd(words) ? "success" : "failed")}";
            Util.Log(message);
            Util.showToast(message);
        }
        else if (isQuiet)
        {
            quiet!(words);
        }
        else
        {
            Util.Log($"command {name} is not supported");
        }

        bool Is(string other) => other.Equals(name, StringComparison.OrdinalIgnoreCase);
    }

    private static void SetTips(string text)
    {
        if (_instance.Exists())
            _instance.textTips.Value = text.Replace("\t", "    "); // fonts have no tabs
    }
}
