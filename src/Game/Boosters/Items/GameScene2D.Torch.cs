using static LanternTiles.GameBuffSys;
using static LanternTiles.Player;

namespace LanternTiles;

// The torch leaves blocked tiles in the dark for the rest of the level.
public partial class GameScene2D
{
    /// <summary>Seconds until the light of the torch has passed over the board.</summary>
    private const float Torch_Delay = 2;

    public PuppetData torchAnimPb = null!;

    /// <summary>The very first level always has its blocked tiles in the dark.</summary>
    public bool isForceUseTorch() =>
        levelInfo is { LevelType: LevelType.Normal, Normal: { Chapter: 0, Mission: 1 } };

    public bool isUseTorch() => lstItem.Contains(PROP_KEY.K_ITEM_TORCH);

    /// <summary>The torch was lit on an earlier map of this level, and burns on.</summary>
    private void keepTorchLit()
    {
        hasUseTorchItem = true;
        lstItem = [PROP_KEY.K_ITEM_TORCH];
        setTorchEnable(false);
    }

    private void setTorch() => mjList.ForEach(mj => mj.updateFix(true));

    /// <summary>Lights the torch, if none burns yet.</summary>
    public void handleTorch(Action? finishCB)
    {
        if (hasUseTorchItem)
        {
            finishCB?.Invoke();
            return;
        }
        hasUseTorchItem = true;
        lockTouch("handleTorch");
        StopClocks("handleTorch");
        playEffect(torchAnimPb, mjScaleRoot.WorldPosition, Node);
        game.audioManager.PlayEffect("saoba");
        foreach (var mj in mjList.Where(mj => !GameConfig.isRock(mj.id)))
            mj.fix();
        setTorchEnable(false);
        After(Torch_Delay, () =>
        {
            game.audioManager.PlayEffect("flashlight");
            if (!isUseTorch())
                lstItem.Add(PROP_KEY.K_ITEM_TORCH);
            playMJTorchAnim(() => charms.TriggerBuff(BuffTrigger.UseItem, true, finishCB, finishCB));
        });
    }

    /// <summary>The free tiles come out of the dark.</summary>
    private void playMJTorchAnim(Action cb)
    {
        const float time = 0.8f;
        foreach (var mj in mjList.Where(mj => !mj.isFixed()))
            mj.Play(mj.mask.FadeTo(0, time));
        After(time, () =>
        {
            mjList.ForEach(mj => mj.mask.Alpha = 1);
            setTorch();
            unlockTouch("handleTorch");
            RunClocks("handleTorch");
            game.guide.dealUseItem((int)PROP_KEY.K_ITEM_TORCH, GuideView, guideRoot);
            cb();
        });
    }
}
