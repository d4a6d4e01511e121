using System.Runtime.CompilerServices;

namespace LanternTiles.Tests;

/// <summary>A test that plays the whole game without a window. Those run one after the other, each in a new program.</summary>
[CollectionDefinition("Whole game", DisableParallelization = true)]
[Collection("Whole game")]
public abstract class GameTest : IDisposable
{
    protected static GameScene2D Board => Game.getInstance().mahjong.scene2D!;

    private bool isAsShipped;

    protected GameTest() => Host = Begin(null);

    protected HeadlessHost Host { get; private set; }

    public virtual void Dispose()
    {
        Host.Dispose();
        Servers.SetStorage("");
    }

    /// <summary>
    /// For tests of the game as players get it. All others have the configuration of the folder "Config". To be called before the
    /// game starts.
    /// </summary>
    protected void PlayAsShipped()
    {
        isAsShipped = true;
        OwnConfig.Close();
    }

    private HeadlessHost Begin(string? folder)
    {
        var host = new HeadlessHost(folder: folder);
        if (!isAsShipped)
            OwnConfig.Open();
        return host;
    }

    /// <summary>The player quits and starts the program again. What he did is kept in a folder.</summary>
    protected void Restart(string folder)
    {
        Host.Dispose();
        Host = Begin(folder);
    }

    /// <summary>Starts the game with the map, for a player who has accepted the terms.</summary>
    /// <param name="hasGifts">The day and the path bring gifts, which open by themselves, and pets introduce themselves.</param>
    protected void StartMap(bool hasGifts = false)
    {
        Store.Set(LWConsent.TOS_Agreed, 1);
        GameStart.enterGame();
        Host.WaitForScene("Map");
        if (!hasGifts)
        {
            Game.getInstance().player.lstSignInfo.Clear();
            Game.getInstance().fountainConfig.data = [];
            foreach (var lesson in Game.getInstance().guideConfig.specialData)
            {
                Game.getInstance().player.guideInfo.markGuideFinish(lesson.guideID, (int)GuideMap.GUIDE_VIEW_INDEX.MAP_SCENE);
                Game.getInstance().player.guideInfo.markGuideFinish(lesson.guideID, (int)GuideMap.GUIDE_VIEW_INDEX.PRE_GAME_VIEW);
            }
        }
        Host.Run(1); // the leaves are gone
    }

    /// <summary>Starts the game and opens a normal level, which is then dealt.</summary>
    protected void StartLevel(int levelId)
    {
        QuickStart.Run(levelId, skipTutorial: true);
        Host.WaitForScene("Game");
    }

    /// <summary>Waits until the level that is opened can be played.</summary>
    /// <param name="after">The board that is left.</param>
    protected void WaitForPlay(GameScene2D? after = null) =>
        Host.WaitFor(() => Game.instance?.mahjong.scene2D is { isGameStarted: true } board && board != after);

    /// <summary>Wins the board at once, and waits for the next one of its level or for the end of that.</summary>
    protected void PassBoard()
    {
        Board.testers.IsActive = true;
        Host.Tap("btnPass");
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { isGameOver: false } || Scenes.Root.FindBelow("WinView") is not null);
    }

    /// <summary>Waits for servers, which take their own time.</summary>
    protected void WaitForNetwork(Func<bool> condition) => Host.WaitFor(() =>
    {
        Thread.Sleep(1);
        return condition();
    }, 60);

    /// <summary>Of two saved games the player keeps one, "here" or "cloud", and agrees that the other one will be gone.</summary>
    protected void KeepGame(string name)
    {
        Host.Tap(Host.Find(name).Find("button")!);
        Host.Run(1);
        SavePicture("save-lose-" + name);
        Host.Tap("btnRight");
        Host.WaitFor(() => Scenes.Root.FindBelow("infoView") is null);
    }

    /// <summary>Opens items from the first level on.</summary>
    protected static void Unlock(params ReadOnlySpan<Player.PROP_KEY> keys)
    {
        foreach (var key in keys)
        {
            Game.getInstance().pregameConfig.dicUnits.Remove(key); // which names a later level
            Game.getInstance().unlockItem(key, 0, 0);
        }
    }

    /// <summary>A pet goes along that does this, with all the strength that it can need unless a test says how much.</summary>
    protected static void TakePet(PetSkills.SkillID skill = PetSkills.SkillID.HorizontalDispose, float energy = 1000) => ScriptHost.Run(
        FormattableString.Invariant($"local Pets = require('ui.pet.Pets') Pets.get(1).skill = {(int)skill} Pets.choose(1) Pets.strengthen({energy})"), "test");

    /// <summary>Does what the tutorial asks for, until it waits for nothing more.</summary>
    /// <param name="first">What the player does before that, each time he is asked for something new.</param>
    protected void FollowTutorial(Action? first = null)
    {
        var guide = Game.getInstance().guide;
        GuideUnit? before = null;
        for (var steps = 0; guide.currentTrigger is { } wanted; steps++)
        {
            Assert.True(steps < 100, $"The tutorial waits for {(Guide.GUIDE_TRIGGER_TYPE)wanted.id} {wanted.param}");
            if (first is not null && wanted != before)
            {
                before = wanted;
                first();
                continue;
            }
            switch ((Guide.GUIDE_TRIGGER_TYPE)wanted.id)
            {
                case Guide.GUIDE_TRIGGER_TYPE.SELECT_MJ:
                    var at = Util.parseInts(wanted.param, '|');
                    Host.Tap(Board.mjList.Single(mj => mj.Pos == new Int3(at[0], at[1], at[2])).Node);
                    break;
                case Guide.GUIDE_TRIGGER_TYPE.MJ_DISPEL:
                    var pair = Board.getFreePairMJ();
                    if (Board.selectedMJ is null && !Board.isGameOver && pair.Count > 0)
                    {
                        Host.Tap(pair[0].Node);
                        Host.Tap(pair[1].Node);
                    }
                    break;
                case Guide.GUIDE_TRIGGER_TYPE.CLICK_UI when wanted.param == "6":
                    Host.Run(0.5f);
                    Host.Tap("btnOK");
                    break;
                case Guide.GUIDE_TRIGGER_TYPE.CLICK_UI when wanted.param == "9":
                    Host.Tap("btnThrow");
                    break;
                case Guide.GUIDE_TRIGGER_TYPE.CLICK_UI or Guide.GUIDE_TRIGGER_TYPE.CLICK_ANYWHERE:
                    Host.Tap(Scenes.Root.GetBelow<GuideMaskView>()?.highlight.WorldPosition ?? Screen.Size / 2);
                    break;
            }
            Host.Run(0.5f);
        }
    }

    /// <summary>For people to look at, into the folder that PICTURES names.</summary>
    protected void SavePicture(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            Host.SavePicture(Path.Combine(folder, name + ".png"));
    }

    /// <summary>Lets the cloud answer with a value. Without services it makes that one alone.</summary>
    protected void SetRemote(FirebaseManager.REMOTE_CONFIG_KEY key, string value)
    {
        var firebase = FirebaseManager.GetInstance() ?? new Node().Add<FirebaseManager>();
        Host.WaitFor(() => firebase.bRemoteFinished);
        ((LocalCloud)FirebaseManager.Cloud).RemoteValues[key.ToString()] = value;
    }

    [ModuleInitializer]
    internal static void PrepareGames() => Servers.PrepareGames();
}
