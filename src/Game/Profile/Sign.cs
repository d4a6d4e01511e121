namespace LanternTiles;

public partial class Player
{
    private void initSign() { } // TODO: read the cycle and begin it anew when a day was missed
}

/// <summary>One day of the player's sign-in cycle.</summary>
public class SignInfo
{
    public int id;

    /// <summary>The day of signing, "0" before.</summary>
    public string signDate = "";
    public int isSign;
}

/// <summary>"SignConfig.json.txt": the rewards of the sign-in cycle.</summary>
public class SignConfig : IInitable
{
    public SignDataUnit[] data = [];

    /// <summary>Day to its rewards, item to count.</summary>
    public OrderedDictionary<int, OrderedDictionary<int, int>> dic { get; } = [];

    public void init()
    {
        foreach (var unit in data)
            dic[unit.Id] = getSignDataById(unit.Id);
    }

    public OrderedDictionary<int, int> getSignDataById(int id)
    {
        var rewards = new OrderedDictionary<int, int>();
        foreach (var reward in getSignDataListById(id))
            rewards[reward.propId] = reward.value;
        return rewards;
    }

    public List<PropValue> getSignDataListById(int id) =>
        [.. data.FirstOrDefault(unit => unit.Id == id)?.reward.Select(reward => PropValue.Parse(reward, '|')) ?? []];
}

public class SignDataUnit
{
    /// <summary>The day, from 1.</summary>
    public int Id;

    /// <summary>Item and count, such as "2|100".</summary>
    public string[] reward = [];

    /// <summary>For the scripts: the look of the box, and whether a video doubles it.</summary>
    public int box;
    public string isDouble = "";
}
