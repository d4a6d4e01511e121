namespace LanternTiles;

/// <summary>The tile sets that can be collected, filled by the scripts.</summary>
public class TilesetConfig
{
    public TilesetConfigUnit[] data = [];

    public void init(string jsonStr)
    {
        data = [];
        Json.Overlay(jsonStr, this);
    }

    public TilesetConfigUnit? GetUnit(int id) => data.FirstOrDefault(unit => unit.ID == id);
}

public class TilesetConfigUnit
{
    public int ID;
    public string Name = "";
    public string DisplayNameKey = "";

    /// <summary>Pieces that complete the set.</summary>
    public int number;

    /// <summary>The icon's file name.</summary>
    public string ImgPath = "";
}

/// <summary>The tile sets of the player.</summary>
public class TilesetInfo
{
    public List<TilesetUnit> data = [];

    private Func<int, int>? numGetter;

    /// <param name="numGetter">Tells how many pieces of a set the player has.</param>
    public void init(Func<int, int> numGetter) => this.numGetter = numGetter;

    public TilesetUnit GetInfo(int id)
    {
        var unit = data.Find(unit => unit.ID == id);
        if (unit is null)
            data.Add(unit = new TilesetUnit { ID = id });
        unit.Num = numGetter?.Invoke(id) ?? unit.Num;
        return unit;
    }
}

public class TilesetUnit
{
    public int ID;
    public int Num;
    public bool IsNew, IsReadNew, IsBuy;

    /// <summary>The tile ids found so far.</summary>
    public List<int> CollectedPiece = [];
    public int DupPackNum, StarPackNum, SpecialPackNum;

    public int PackNum => DupPackNum + StarPackNum + SpecialPackNum;
}

/// <summary>The player's chosen tile set as it is stored.</summary>
public class TileSetProgress
{
    public int selectedId;
}
