using Corvane.Farm;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A panel with tools for one kind of building, such as seeds for fields. The player can still click the buildings above the panel.</summary>
/// <remarks>
/// One building is always selected, and the panel shows the tools for its state. The player drags a tool out and over the buildings, or chooses it with a
/// click and then presses the buildings. This part opens and closes the panel. The other parts show the tools, follow the use of a tool, handle presses on
/// buildings, show where a tool can be used, and keep the buildings in view.
/// </remarks>
public abstract partial class WorldToolScreen<T> : FarmProductionScreen<T> where T : ProductionEntityBehaviour
{
    /// <summary>Whether no building needed the tools any more when the player last released one. The panel then doesn't appear again.</summary>
    bool _isAllDone;

    protected WorldToolScreen()
        : base(new(ToolStrip.TileWidth, ToolStrip.TileHeight), new Row { Gap = ToolStrip.Gap, FitsWidth = true, Align = new(0, 1) })
    {
        _strip = new(ItemsList) { OnAreaChanged = UpdateTip };
        ListenTo(_strip);
        panel.Content.Add(_strip.In(Anchor.Fill, new(StripMargin, -ToolStrip.SpaceAbove, StripMargin, 0)));
    }

    protected static HomeScene Scene => WorldController.Instance!.Home!;

    protected override bool StaysHidden => _isAllDone || base.StaysHidden;

    /// <summary>All buildings for which the panel can be used.</summary>
    IEnumerable<T> AllOfKind => Scene.PlayerMap.PlayerEntities.OfType<T>();

    /// <summary>Whether any building needs one of the tools in the panel.</summary>
    bool HasWork => AllOfKind.Any(HasToolFor);

    bool HasToolFor(T entity) => ItemsList.Elements.Any(view => view.Tool?.Suits(entity) == true);

    public override async Task Setup(T entity)
    {
        await base.Setup(entity);
        _strip.Chosen = null;
        _isAllDone = false;
        KeepInSight();
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // Positions the tooltip only now, because the tiles had no positions before.
        UpdateTip();
        return opening;
    }

    protected internal override Task OnActivate(bool push)
    {
        // When the player returns, for example from a question about missing items, the panel keeps its tools while any building needs them.
        if (!push && WorksOnPress && HasWork)
            ShowChosen();
        else
            SelectEntity();
        var done = base.OnActivate(push);
        if (!push)
            ContinueOrClose(isDone: !HasWork);
        return done;
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        DeselectEntity();
        _hint.DestroyObject();
        Outline(null);
        return done;
    }

    protected override void Arrange()
    {
        base.Arrange();
        UpdateTip();
    }
}
