using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

// The boxes after a won level. The first one is free, whichever the player takes; the others cost coins or a video.
public partial class WinView
{
    /// <summary>Seconds in which the prices have come up and can be read.</summary>
    private const float PriceReadTime = 0.7f;

    /// <summary>The panel's width between its seams.</summary>
    private const float PanelRoom = 536;

    /// <summary>Unrolls for the boxes.</summary>
    public Node goPanel = null!;
    public List<BoxFrame> lstBoxFrame = [];

    /// <summary>Asks the player to choose a box; to open another one.</summary>
    public Node selectGiftImg = null!, goAnother = null!;

    /// <summary>Flies out of a box.</summary>
    public Template rewardIcon = null!;

    private WinBoxes boxes = null!;

    /// <summary>The box that each frame holds.</summary>
    private BoxData[] boxDatas = [];

    /// <summary>The boxes behind the first one have been dealt to their frames.</summary>
    private bool hasInitedBoxData;
    private readonly List<int> openBoxIdList = [];

    /// <summary>The time from which on a tap buys another box. An earlier one is a hasty tap, which must not cost anything.</summary>
    private double sellsFrom;

    private static Player player => game.player;
    private static EventManager Bus => EventManager.GetInstance();
    private int opened => openBoxIdList.Count;
    private bool isAdventure => levelInfo.LevelType == LevelType.Adventure;

    /// <param name="coin">Its price, 0 for a video.</param>
    /// <param name="boxID">Its number in the configuration; 0 is the free one.</param>
    private readonly record struct BoxData(int coin, int boxID);

    private bool isOpen(int index) => openBoxIdList.Contains(index);

    private void addBoxEvents()
    {
        foreach (var (index, frame) in lstBoxFrame.Index())
            frame.AddClickListener(() => handleBoxClicked(index));
        foreach (var evt in new[] { GAME.VIDEO_LOADED_FINISHED, GAME.VIDEO_LOADED_EXPIRED, GAME.VIDEO_CLOSED, GAME.VIDEO_IS_SHOWING })
            Bus.AddEventListener(evt, this, _ => updateBoxBtn());
    }

    /// <summary>The score makes room, and the boxes fall into their places.</summary>
    private void playBox()
    {
        const float time = 0.35f;
        Play(goSkipHint.FadeTo(0, time / 2));
        Play(goFacts.FadeTo(0, time / 2));
        Play(textScore.Node.MoveYTo(-128, time));
        Play(textScore.Node.ScaleTo(0.5f, time));
        unroll(560, time);
        selectGiftImg.IsActive = true;
        selectGiftImg.Alpha = 0;
        Play(new Sequence().AppendInterval(time).Append(selectGiftImg.FadeTo(1, 0.2f)));
        lstBoxFrame.ForEach(frame => frame.playBoxAppear());
        AudioManager.getInstance().PlayEffect("boxcome");
    }

    private void unroll(float height, float time) => Play(goPanel.SizeTo(new(goPanel.Size.X, height), time).With(Ease.OutBack));

    /// <summary>The panel makes room for the way on.</summary>
    private void showContinue()
    {
        const float time = 0.25f;
        unroll(740, time);
        var popUp = TweenHelper.DOElastic(btnContinue.Node, 0.3f);
        btnContinue.Node.Scale = default;
        Play(new Sequence().AppendInterval(time / 2).Append(popUp));
    }

    // --- Prices

    private void updateBoxBtn()
    {
        if (isAdventure)
            boxDatas = [.. lstBoxFrame.Select(_ => new BoxData(boxes.GetPrice(opened), opened))];
        else if (opened == 0)
            boxDatas = [.. lstBoxFrame.Select(_ => new BoxData(boxes.GetPrice(0), 0))];
        else if (!hasInitedBoxData)
            dealBoxes();
        foreach (var (index, frame) in lstBoxFrame.Index())
        {
            var isForSale = opened > 0 && !isOpen(index) && !(isAdventure && boxDatas[index].coin == 0);
            frame.updateBoxBtn(isForSale, boxDatas[index].coin);
        }
        goAnother.IsActive = opened > 0 && opened < lstBoxFrame.Count;
        btnContinue.Node.IsActive = opened > 0;
    }

    private void dealBoxes()
    {
        hasInitedBoxData = true;
        var ids = Enumerable.Range(opened, lstBoxFrame.Count - opened).ToList();
        CollectHelper.Shuffle(ids);
        foreach (var (index, id) in Enumerable.Range(0, lstBoxFrame.Count).Where(index => !isOpen(index)).Zip(ids))
            boxDatas[index] = new BoxData(boxes.GetPrice(id), id);
    }

    // --- Opening one

    private void handleBoxClicked(int index)
    {
        selectGiftImg.IsActive = false;
        if (isOpen(index) || Time.Now < sellsFrom)
            return;
        AudioManager.getInstance().PlayEffect("button");
        var (price, boxId) = boxDatas[index];
        if (!player.tryPay(price, boxes.GetReason(boxId), "Win"))
            return;
        if (isAdventure || price > 0 || boxId == 0)
            openBox(index);
        else
            game.adManager.showVideo(videoOf(boxId), () => openBox(index));
    }

    private EventVideoParam videoOf(int boxId)
    {
        var (chapter, mission) = boxes.RewardLevel;
        return boxes.IsStage
            ? new(boxId == 1 ? EventVideoType.STAGE_WINBOX1 : EventVideoType.STAGE_WINBOX2, [levelInfo.Stage.Issue, levelInfo.Stage.Level])
            : new(boxId == 1 ? EventVideoType.WINBOX1 : EventVideoType.WINBOX2, [chapter, mission]);
    }

    private void openBox(int index)
    {
        if (!this.Exists() || isOpen(index))
            return;
        var boxId = boxDatas[index].boxID;
        var items = boxes.Open(boxId, opened);
        show(index, items);
        if (boxId != 0 && !isAdventure)
            reportPaid(boxId, items);
    }

    private void show(int index, OrderedDictionary<int, int> items)
    {
        openBoxIdList.Add(index);
        if (opened == 1)
        {
            sellsFrom = Time.Now + PriceReadTime;
            showContinue();
        }
        lstBoxFrame[index].playBoxOpen();
        playReward(items, lstBoxFrame[index].Node);
        AudioManager.getInstance().PlayEffect("boxopen");
        updateBoxBtn();
    }

    /// <summary>The rewards fly out of the box and stay above it, side by side and all on the panel.</summary>
    private void playReward(OrderedDictionary<int, int> items, Node box)
    {
        const float gap = 8, height = 110, middleHeight = height * 4 / 3, lidOpens = 0.28f;
        var icons = items.Select(item =>
        {
            var icon = rewardIcon.Make<RewardItem>(box);
            icon.init((PROP_KEY)item.Key, item.Value);
            return icon.Node;
        }).ToArray();
        var half = (icons.Sum(icon => icon.Size.X + gap) - gap) / 2;
        var room = Math.Max(PanelRoom / 2 - half, 0);
        var x = Math.Clamp(box.Position.X, -room, room) - box.Position.X - half;
        foreach (var icon in icons)
        {
            var end = x + icon.Size.X / 2;
            x += icon.Size.X + gap;
            icon.Scale = default;
            Play(new Sequence()
                .AppendInterval(lidOpens)
                .Append(icon.MoveAlong(Curve.Through(new(end * 2 / 3, middleHeight), new(end, height)), 0.3f))
                .Join(icon.ScaleTo(1, 0.2f)));
        }
    }

    private void reportPaid(int boxId, OrderedDictionary<int, int> items)
    {
        var coins = items.GetValueOrDefault((int)PROP_KEY.K_COIN);
        var others = items.Where(item => item.Key != (int)PROP_KEY.K_COIN).Select(item => $"{item.Key},{item.Value}|");
        FirebaseManager.LogAdsDoneEvent(videoOf(boxId), $"{coins}", string.Concat(others));
    }
}
