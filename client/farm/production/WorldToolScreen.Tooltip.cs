using Corvane.Story;

namespace Corvane.Gui.Farm;

// Explains a tool in a tooltip above the panel. The tooltip can follow the pointer while the player drags the tool, and returns when the tool is released.
public abstract partial class WorldToolScreen<T>
{
    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // Hides the tooltip until OnActivate has chosen a tool.
        UpdateTip();
        return opening;
    }

    protected override void Arrange()
    {
        base.Arrange();
        UpdateTip();
    }

    /// <summary>Shows the tooltip of the tool under the pointer if it needs one, otherwise that of the chosen tool.</summary>
    protected override void UpdateTip()
    {
        var tile = TipTarget ?? _strip.ChosenView;
        // Before the panel is open, the tiles have no positions. During a drag, the tooltip can be at the pointer.
        bool canMove = IsRunning && !DragActive;
        Tip.Object.Active = tile != null && (!canMove || _strip.IsInSight(tile));
        if (tile != null && canMove)
            Tip.ShowOver(tile, panel);
    }

    void HideTip()
    {
        if (Tip.Object.Active)
            SoundConfig.C.productionTooltipHide.PlayOnceInUI();
        Tip.Object.Active = false;
    }

    /// <summary>Moves the tooltip to the picture of the dragged tool, if the tool wants that. Tutorials show their own hints there.</summary>
    void ShowTipAtPointer(IFarmProductionTool tool)
    {
        if (TutorialSystem.active || !tool.ShowTooltipOnDrag)
            return;
        Tip.Show(tool);
        dragItem.Object.AddChild(Tip);
        Tip.Rect.Position = new(0, dragItem.Rect.Height / 2);
    }
}
