using Corvane.Farm;
using Corvane.Story;

namespace Corvane.Gui.Farm;

/// <summary>A panel with tools for the selected building, such as seeds for a field. The player can select others of its kind above the panel.</summary>
/// <remarks>This part opens and closes the panel, and selects buildings. Others show the tools, follow their use, and outline the buildings.</remarks>
public abstract partial class WorldToolScreen<T> : FarmProductionScreen<T> where T : ProductionEntityBehaviour
{
    readonly ToolStrip _strip;

    protected WorldToolScreen()
        : base(tileSize: new(ToolStrip.TileWidth, ToolStrip.TileHeight), layout: new Row { Gap = ToolStrip.Gap, FitsWidth = true, Align = new(0, 1) })
    {
        _strip = new(ItemsList) { OnAreaChanged = UpdateTip };
        ListenTo(_strip);
        panel.Content.Add(_strip.In(Anchor.Fill, ToolStrip.Margins));
    }

    public override async Task Setup(T entity)
    {
        await base.Setup(entity);
        _strip.Chosen = null;
        KeepInSight();
    }

    /// <summary>Selects another building, and shows the tools for its state.</summary>
    public virtual void ChangeEntity(T entity)
    {
        DeselectEntity();
        Entity = entity;
        SelectEntity();
        OnRefresh();
    }

    /// <param name="push">True when the panel opens. False when the player returns to it, for example from a question about missing items.</param>
    protected internal override Task OnActivate(bool push)
    {
        // When the player returns, the same tools stay if they work with a press and any building still needs them.
        bool keepsTools = !push && WorksOnPress && HasWork;
        if (keepsTools)
            ShowChosen();
        else
            SelectEntity();
        var done = base.OnActivate(push);
        // The base method has refreshed the list of tools, so HasWork may have changed.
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

    /// <summary>Chooses the tools that the next refresh shows for the selected building. Can also show a tooltip above it.</summary>
    protected virtual void SelectEntity() { }

    /// <summary>Closes the hint above the building. Called before another is selected or a tool is used, and when the panel closes or is covered.</summary>
    protected virtual void DeselectEntity() => _hint.DestroyObject();

    /// <summary>Closes the panel if the player is done with it, except during tutorials. Called after each use of a tool and when the player returns.</summary>
    /// <param name="isDone">Whether no building needs a tool any more, or the player has dragged one out of the panel and used it.</param>
    protected virtual void ContinueOrClose(bool isDone)
    {
        if (isDone && !TutorialSystem.active)
            Close();
    }
}
