/*
 * Picks the gifts whose required streak the player has reached and adds their showing to the
 * sequence passed in. The first combo gift sets RewardMinCombo while that show is being built, and
 * tryPlayStreakMaxAnim hands this value to the combo object, so tryRewardStreak has to run first.
 * Both give the sights a callback that ends the animation early.
 */
using System.Numerics;
using static LanternTiles.Player;

namespace LanternTiles;

// Wins in a row bring gifts: they show themselves when the level begins. One of them lifts the combo for the whole level.
public partial class GameScene2D
{
    private const float GiftTime = 2.5f;

    public Template streakRewardPsPb = null!, streakMaxRewardPsPb = null!;

    /// <summary>The combo never falls below this in this level; 0 without that gift.</summary>
    private int RewardMinCombo;

    /// <summary>
    /// The level type is tested before levelInfo.Normal is read, so keep this order.
    /// </summary>
    private bool hasStreakGifts => !hasBoss && levelInfo.LevelType == LevelType.Normal
        && game.player.isStreakAvailable(levelInfo.Normal.Chapter, levelInfo.Normal.Mission, false) && game.player.streakInfo.streak > 0;

    private void tryRewardStreak(Sequence seq)
    {
        addPetButton();
        if (!hasStreakGifts)
            return;
        var streak = game.player.streakInfo.streak;
        Util.LogF("streak info: {0}", streak);
        PetStreakReward[] gifts = [.. game.player.PetStreakRewards.Where(gift => gift.streak <= streak)];
        if (gifts.Length == 0)
            return;
        updateTargetNum();
        var signs = new List<Node>();
        var show = new Sequence().AppendInterval(1); // the pet comes
        for (var i = 0; i < gifts.Length; i++)
        {
            // Centres the row on x = 0, from right to left: two gifts stand at 60 and -60, three
            // at 100, 0 and -100.
            var (gift, place) = (gifts[i], new Vector2((gifts.Length == 2 ? 120 : 100) * ((gifts.Length - 1) / 2f - i), 0));
            // Set while building, not when the sign appears, so ending the show early can't lose
            // it. Later combo gifts are shown but change nothing.
            if ((PROP_KEY)gift.propId == PROP_KEY.K_COMBO && RewardMinCombo == 0)
                RewardMinCombo = gift.count;
            // The pauses add up: three signs appear at 1, 1.1 and 1.3 seconds.
            show.AppendInterval(0.1f * i).AppendCallback(() => signs.Add(showGift(gift, place)));
        }
        seq.AppendCallback(() =>
        {
            playPetAnim();
            Play(show);
        });
        // The last sign appears as the show ends and stays for GiftTime, hence the sum.
        sights.Append(seq, show.Duration + GiftTime, () =>
        {
            show.Kill();
            signs.ForEach(sign => sign.Destroy());
        });
    }

    private Node showGift(PetStreakReward gift, Vector2 place)
    {
        var effect = streakRewardPsPb.Make(mjScaleRoot);
        effect.Position = place;
        effect.FindBelow("picture")!.Get<Image>()!.Picture = game.getRewardItemSprite((int)missionInfo.getUsefulItem((PROP_KEY)gift.propId));
        var number = effect.FindBelow("num")!.Get<Text>()!;
        number.Node.IsActive = (PROP_KEY)gift.propId == PROP_KEY.K_COMBO;
        number.Value = $"{gift.count}x";
        effect.Destroy(GiftTime);
        return effect;
    }

    /// <summary>The star of the longest row flies to the lantern, which it holds up.</summary>
    private void tryPlayStreakMaxAnim(Action finishCb)
    {
        if (RewardMinCombo == 0)
        {
            finishCb();
            return;
        }
        var star = streakMaxRewardPsPb.Make(mjScaleRoot);
        star.FindBelow("num")!.Get<Text>()!.Value = $"{RewardMinCombo}x";
        star.Destroy(2);
        var flight = Play(new Sequence()
            .AppendInterval(4 / 3f)
            .Append(star.MoveInWorldTo(comboObject.Node.WorldPosition, 13 / 30f))
            .AppendCallback(() =>
            {
                comboObject.SetMinCombo(RewardMinCombo);
                finishCb();
            }));
        sights.Watch(() =>
        {
            star.Destroy();
            // Completed, not killed, because the minimum combo and finishCb hang on its last step.
            flight.Complete();
        });
    }
}
