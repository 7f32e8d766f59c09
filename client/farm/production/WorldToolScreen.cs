using Corvane.Farm;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>A panel with tools for one kind of building, such as seeds for fields. The player can still click the buildings above the panel.</summary>
/// <remarks>One building is always selected, and the panel shows the tools for its state. This part opens and closes the panel.</remarks>
public abstract partial class WorldToolScreen<T> : FarmProductionScreen<T> where T : ProductionEntityBehaviour
{
    const float Height = 266, StripMargin = 4;

    /// <summary>The tools in one row. One of them is chosen.</summary>
    readonly ToolStrip _strip;

    protected WorldToolScreen()
        : base(new(ToolStrip.TileWidth, ToolStrip.TileHeight), new Row { Gap = ToolStrip.Gap, FitsWidth = true, Align = new(0, 1) })
    {
        _strip = new(ItemsList) { OnAreaChanged = UpdateTip };
        ListenTo(_strip);
        panel.Content.Add(_strip.In(Anchor.Fill, new(StripMargin, -ToolStrip.SpaceAbove, StripMargin, 0)));
    }

    protected static HomeScene Scene => WorldController.Instance!.Home!;

    /// <summary>All buildings for which the panel can be used.</summary>
    IEnumerable<T> AllOfKind => Scene.PlayerMap.PlayerEntities.OfType<T>();

    /// <summary>Whether any building needs one of the tools in the panel.</summary>
    bool HasWork => AllOfKind.Any(HasToolFor);

    bool HasToolFor(T entity) => ItemsList.Elements.Any(view => view.Tool?.Suits(entity) == true);

    public override async Task Setup(T entity)
    {
        await base.Setup(entity);
        _strip.Chosen = null;
        KeepInSight();
    }

    protected internal override Task OnActivate(bool push)
    {
        // When the player returns, for example from a question about missing items, the panel keeps its tools while any building needs them.
        bool keepsTools = !push && WorksOnPress && HasWork;
        if (keepsTools)
            ShowChosen();
        else
            SelectEntity();
        // Refreshes the tools, so the panel must already be adapted to the selected building.
        var done = base.OnActivate(push);
        if (!push)
            ContinueOrClose(isDone: !HasWork);
        return done;
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        DeselectEntity();
        Outline(null);
        return done;
    }

    /// <summary>Closes the panel if the player is done with it, except during tutorials. Called after each use of a tool.</summary>
    protected virtual void ContinueOrClose(bool isDone)
    {
        if (isDone && !TutorialSystem.active)
            Close();
    }

    /// <summary>Makes the panel as wide as this number of tools needs.</summary>
    void UpdateContainerSize(int count)
    {
        panel.Rect.Size = new(_strip.Fit(count) + 2 * (StripMargin + WoodPanelShape.Frame), Height);
        // Calls the base method, because the override also places the tooltip. That is too early, because another tool may still be chosen.
        base.Arrange();
    }
}
