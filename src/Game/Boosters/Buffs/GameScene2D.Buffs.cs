namespace LanternTiles;

public partial class GameScene2D
{
    public enum BuffTrigger { Attr, GameStart, UseItem, UsePetSkill, CreateItem, NegativeDispose, FailGames, NegativeDispose1 }

    public enum Buff { TipsNumAdd = 4, HammerNumAdd = 5 } // TODO: the others

    /// <summary>Applies the buffs that work on an occasion, then calls one of the two.</summary>
    public void TriggerBuff(BuffTrigger trigger, bool isLock, Action? buffCb, Action? noBuffCb) => noBuffCb?.Invoke(); // TODO

    /// <summary>What a lasting buff of that kind adds in this level.</summary>
    private int getBuffNum(Buff buff) => 0; // TODO

    private void InitBuffPool(LevelInfo levelInfo) { } // TODO: the buffs of this level

    /// <summary>Whether buffs work on an occasion, and which, as text.</summary>
    private bool checkTriggerBuff(BuffTrigger trigger, out string ids)
    {
        ids = "";
        return false; // TODO
    }

    private void showBuffGameStartAnim(string ids, Action closeCb) => closeCb(); // TODO: the view buffGameStartAnim
    private void tryShowBuffChooseView(Action cb) => cb(); // TODO
}
