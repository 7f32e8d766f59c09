using Corvane.Story;

namespace Corvane.Gui.Farm;

// Follows the use of a tool, from its start to its release. It starts when the player drags a tool out of the panel, clicks the chosen tool again or presses
// a building (StartPress). Each use is a WorldSweep, which finds the buildings under the pointer and applies the tool to them.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>The current use of a tool, or the last one. Null until the player takes the first tool.</summary>
    WorldSweep? _sweep;

    protected override bool HasUsedTool => _sweep is { HasUsedTool: true };

    /// <summary>Whether the selected building no longer needs the current tool.</summary>
    protected abstract bool IsSelectedDone { get; }

    /// <summary>Returns whether the tool may be used on a building. Called once before each use, so that overrides can note the building.</summary>
    protected virtual bool CanUseToolOn(T entity) => true;

    /// <summary>Closes the panel if the player is done with it, except during tutorials. Never called while the player holds a tool.</summary>
    protected virtual void ContinueOrClose(bool isDone)
    {
        if (isDone && !TutorialSystem.active)
            Close();
    }

    /// <summary>Chooses a tool. A click on the tool that is already chosen uses it on the selected building.</summary>
    protected override void ClickTool(ProductionItemView view)
    {
        if (view.Tool is not { } tool)
            return;
        if (!tool.CanUse)
        {
            view.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            return;
        }
        bool wasChosen = view.IsChosen;
        _strip.Chosen = tool.Icon;
        OnChosen(tool);
        ShowChosen();
        if (!wasChosen)
            SoundConfig.C.productionTooltipShow.PlayOnceInUI();
        else if (tool.Suits(Entity))
        {
            StartTool(tool);
            _sweep!.Touch(Entity);
            EndDrag();
        }
    }

    protected override void OnStartDragInternal()
    {
        _beginHere.DestroyObject();
        _sweep = new(this, currentTool, Entity, before: _sweep);
        // Hides the tooltips above the building, because they would cover other buildings while the player uses the tool.
        DeselectEntity();
        OnChosen(currentTool);
        if (!IsDraggedOut)
            return;
        // The path starts where the player pressed the tool's tile.
        _sweep.SkipTo(ToolPosition);
        ShowUse(currentTool);
    }

    protected override void OnDragInternal(Vector2 point)
    {
        bool isInPanel = IsDraggedOut && panel.Rect.ContainsScreen(point);
        if (!isInPanel)
            _sweep!.MoveTo(point);
        // A visible panel covers the buildings behind it.
        else if (!currentTool.HideOnDrag)
            _sweep!.SkipTo(point);
        // If the panel is hidden, the player can reach them, too, but not before the pointer has left the panel's area for the first time.
        else if (_sweep!.HasLeftPanel)
            _sweep.MoveTo(point);
    }

    protected override void OnToolReleased() => _sweep!.UsePassed();

    protected override Task OnEndDragInternal()
    {
        bool isUsed = HasUsedTool;
        if (!isUsed)
        {
            // The player still sees where the tool can be used. The hint disappears after a moment.
            Outline(currentTool);
            HideBeginHere().Forget();
        }
        // During a drag, the tooltip was attached to the picture of the tool.
        panel.Object.AddChild(Tip);
        var sending = base.OnEndDragInternal();
        _isAllDone = !HasWork;
        // When no building needs the tool any more, its tooltip isn't needed either, and it would cover the flying items.
        if (_isAllDone)
            HideTip();
        else
            PlaceTip();
        // A drag is a complete use of the tool. After a press, the player can continue while any building needs the tool, unless the selected tree was felled.
        bool isDone = IsDraggedOut ? isUsed : _isAllDone || Entity.IsDestroyed;
        ContinueOrClose(isDone);
        return sending;
    }

    /// <summary>Called after each attempt to use a tool on a building, with true if it was successful.</summary>
    void OnApplied(bool isSuccess)
    {
        HideTip();
        if (isSuccess)
            dragItem.Swing();
        // The player may have released the tool before answering a question about missing items. Only now is it known whether any work is left.
        if (!DragActive && active)
            ContinueOrClose(isDone: !HasWork);
    }
}
