namespace LanternTiles;

/// <summary>The head of the player's pet with the wins in a row, as the scripts draw it.</summary>
public static class PetHead
{
    /// <summary>Gives the head, whose function "setStreakNum" changes the wins.</summary>
    /// <param name="parent">Where it stands.</param>
    /// <param name="streak">The wins.</param>
    public static LuaBehaviour? Show(Node parent, int streak)
    {
        var head = Util.showView("Assets/Update/Game/Pet/Common/Prefabs/headNode.prefab", "petcommon", parent)?.Get<LuaBehaviour>();
        var pet = Game.getInstance().player.selectPetId;
        head?.doLuaFunction("streakUpdate", Json.Write(new StreakHead { petID = pet, showStreak = true, streakNum = streak }));
        return head;
    }
}
