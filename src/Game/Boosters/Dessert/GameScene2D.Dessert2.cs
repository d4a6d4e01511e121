namespace LanternTiles;

// On some levels one tile is golden. Taking it starts dessert time without a wand.
public partial class GameScene2D
{
    /// <summary>This level has a golden tile.</summary>
    public bool isTriggerDT2;

    /// <summary>Always, never, or by a chance; where the level says so, one that grows with plays and losses without it.</summary>
    private void checkDT2Trigger()
    {
        var probability = missionUnit?.dt2Probability ?? 0;
        isTriggerDT2 = probability > 0 && probability >= Util.DefaultRandom.NextSingle() || probability < 0 && IsDueByNow();
    }

    private static bool IsDueByNow()
    {
        if (game.dt2Config.info is not { } config)
            return false;
        var (plays, fails) = (game.player.dt2Info.PlayTimes, game.player.dt2Info.FailTimes);
        var (byPlays, byFails) = (At(config.timesProbability, plays), At(config.failProbability, fails));
        Util.LogF("dt2 trigger: times {0},{1}, fail {2},{3}", plays, byPlays, fails, byFails);
        return byPlays >= Util.DefaultRandom.NextSingle() || byFails >= Util.DefaultRandom.NextSingle();

        static float At(float[] chances, int times) => chances.Length == 0 ? 0 : chances[Math.Clamp(times, 0, chances.Length - 1)];
    }

    /// <summary>Dessert time is due: a golden tile has left one of these places.</summary>
    private bool checkDT2(IEnumerable<Int3> positions)
    {
        if (dessertTime.IsRequested || isGameWin || !positions.Any(pos => layoutInfo.TakeGolden(pos)))
            return false;
        return dessertTime.IsRequested = true;
    }

    /// <summary>During a hammer's blows it waits for their end.</summary>
    private void doDT2()
    {
        if (!hammer.isInHammer)
        {
            handleWand2();
            return;
        }
        hammer.addHammerCB(() =>
        {
            if (isStartBossTime)
            {
                dessertTime.IsRequested = false;
                Util.Log("cancel dt because boss time");
            }
            else if (getDessertShuffleResult())
            {
                handleWand2();
            }
            else
            {
                dessertTime.IsRequested = false;
                checkGameOver(false)?.Invoke();
            }
        });
    }

    private void handleWand2()
    {
        var seconds = getDessertTime();
        fadeTimer(0, 0);
        dessertTime.Begin(new(seconds,
            Started: () =>
            {
                Play(comboObject.Node.ScaleTo(0, 0.5f));
                After(0.5f, () => comboObject.hotCombo(seconds));
                countDessertTime(getDessertPairNum());
            },
            Ending: () =>
            {
                comboObject.fillCountDowm();
                Play(comboObject.Node.ScaleTo(1, 0.5f));
                fadeTimer(1, 0.5f);
            },
            Ended: () => goTimer?.startCountdown()));
    }

    /// <summary>The clock of the level stands and is hidden while the meter is there.</summary>
    private void fadeTimer(float alpha, float delay)
    {
        if (goTimer is not { } timer)
            return;
        if (alpha == 0)
            timer.pauseCountdown();
        Play(new Sequence().AppendInterval(delay).Append(timer.Node.FadeTo(alpha, 0.5f)));
    }
}
