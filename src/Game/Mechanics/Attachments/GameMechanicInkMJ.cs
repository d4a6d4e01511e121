namespace LanternTiles;

/// <summary>Covers tiles with ink for some turns.</summary>
public sealed class GameMechanicInkMJ : GameMechanics.AttachManager, GameMechanics.IMJUnitOperator, GameMechanics.IMJUnitFilter
{
    private int m_turn = 3;

    /// <param name="param">Its first field tells how many turns a blot lasts.</param>
    public GameMechanicInkMJ(Template ink, Node defaultRoot, string param) : base(ink, defaultRoot)
    {
        RecycleDelay = 2; // as long as a blot takes to fade
        SetParam(param);
    }

    public void SetParam(string param) => m_turn = StringParser.CreateParser(param).GetInt(0, m_turn);

    /// <summary>The tile has ink already.</summary>
    public bool Filter(MahjongUnit2D mj) => Find(mj) is not null;

    public void OperateMJ(List<MahjongUnit2D>? mjs) => AddAttachs(mjs ?? [], skipDisplay: true);

    public void PlayEffect(List<MahjongUnit2D>? mjs)
    {
        var blots = (mjs ?? []).Select(Find).OfType<AttachInfo>().ToList();
        blots.ForEach(blot => blot.goAttach.IsActive = true);
        if (blots.Count > 0)
            Game.getInstance().audioManager.PlayEffect("ink_splash");
    }

    protected override void OnReuseAttach(Node attach)
    {
        base.OnReuseAttach(attach);
        var blot = attach.Get<InkEffect>()!;
        blot.SetMaxCountDown(m_turn);
        blot.Reset();
    }

    protected override void OnUnAttach(AttachInfo info) => info.Counter?.Unattach();
}
