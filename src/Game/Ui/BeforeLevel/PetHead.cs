namespace LanternTiles;

/// <summary>The head of the player's pet with the wins in a row, as the scripts draw it.</summary>
public static class PetHead
{
    /// <param name="parent">Where it stands. Nothing comes when that has gone before the pictures are there.</param>
    /// <param name="streak">The wins.</param>
    /// <param name="shown">Called with the head, whose function "setStreakNum" changes the wins.</param>
    public static void Show(Node parent, int streak, Action<LuaBehaviour>? shown = null) => Game.loadAssetBundleAsync("petcommon", _ =>
    {
        if (!parent.Exists())
            return;
        var template = Game.loadAssetS<Template>("Assets/Update/Game/Pet/Common/Prefabs/headNode.prefab", "petcommon");
        if (Util.showView(template, parent: parent)?.Get<LuaBehaviour>() is not { } head)
            return;
        var pet = Game.getInstance().player.selectPetId;
        head.doLuaFunction("streakUpdate", Json.Write(new StreakHead { petID = pet, showStreak = true, streakNum = streak }));
        shown?.Invoke(head);
    });
}
