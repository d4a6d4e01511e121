namespace LanternTiles;

/// <summary>The player's profile.</summary>
public partial class Player
{
    public const int MISSION_MAX_STAR_NUM = 3;
    public const int MAX_HEART = 5;

    /// <summary>Hearts more for a subscriber, and with the road privilege.</summary>
    public const int VIP_ADD_HEART = 1, ROAD_PRIVILEGE = 2;
    public const int FREE_ITEM_NUM = 2;

    /// <summary>What a subscriber pays of a price.</summary>
    public const double VIP_DISCOUNT = 0.8;

    /// <summary>The subscription runs. Set by the scripts.</summary>
    public bool isVip;

    public AdventureInfo adventureInfo = new(); // TODO: read from the store

    /// <summary>The next level to play.</summary>
    public int getMaxLevel() => 1; // TODO: from the chapter progress
}
