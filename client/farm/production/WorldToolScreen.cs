using Corvane.Farm;
using Corvane.Story;

namespace Corvane.Gui.Farm;

/// <summary>A panel with tools for the selected building, such as seeds for a field. The player can select others of its kind above the panel.</summary>
/// <remarks>This part opens and closes the panel. Presses selects buildings, Tools shows the tools, Guidance outlines the buildings that need them.</remarks>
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

    protected internal override Task OnActivate(bool push)
    {
        if (push)
        {
            SelectEntity();
            // Lists the tools for the selected building.
            return base.OnActivate(push);
        }
        // The player returns, for example from a question about missing items. Tools that work with a press stay while any building needs them.
        if (WorksOnPress && HasWork)
            ShowChosen();
        else
            SelectEntity();
        var done = base.OnActivate(push);
        // Meanwhile, the tool may have been used on the last building that needed it.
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

    /// <summary>Closes the panel if the player is done with it, except during tutorials. Overrides can keep it open. Called after each use of a tool.</summary>
    protected virtual void ContinueOrClose(bool isDone)
    {
        if (isDone && !TutorialSystem.active)
            Close();
    }
}
