using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.Gui.Farm;

// Shows the player what a tool is for and where it can be used: with outlines, a hint above the selected building, and a tooltip.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>How long the hint above the selected building remains after the tool was released, in seconds.</summary>
    const float ReadingTime = 2;

    /// <summary>The latest hint above the selected building, or null. It may already be destroyed.</summary>
    UIComponent? _hint;

    /// <summary>Outlines the buildings on which a tool can be used. Null removes all outlines.</summary>
    /// <param name="all">Whether to outline all of them. Otherwise, if the selected building is one of them, only that one is outlined.</param>
    void Outline(IFarmProductionTool? tool, bool all = false)
    {
        bool onlySelected = !all && tool?.Suits(Entity) == true;
        foreach (var entity in AllOfKind)
            entity.SetOutline(onlySelected ? entity == Entity : tool?.Suits(entity) == true);
    }

    /// <summary>Shows where the player can use the tool that they have just dragged from its tile. A harvest can begin with any building.</summary>
    void ShowUse(IFarmProductionTool tool)
    {
        bool isHarvest = tool is IHarvestTool;
        Outline(tool, all: isHarvest);
        // Tutorials show their own hints.
        if (TutorialSystem.active)
            return;
        if (!isHarvest && !CanBeginAnywhere)
            _hint = SimpleBubble.KeepOver(Entity, BeginHere);
        if (!tool.ShowTooltipOnDrag)
            return;
        // Shows the tooltip above the picture of the tool at the pointer. It returns to the panel when the tool is released.
        Tip.Show(tool);
        dragItem.Object.AddChild(Tip);
        Tip.Rect.Position = new(0, dragItem.Rect.Height / 2);
    }

    /// <summary>Outlines all buildings that still need the tool. Called when the player begins to use it.</summary>
    void ShowWorkLeft(IFarmProductionTool tool)
    {
        _hint.DestroyObject();
        Outline(tool, all: true);
    }

    /// <summary>Outlines the buildings again after a tool was released unused. The hint above the selected one disappears after a moment.</summary>
    async Task RemindOfUse(IFarmProductionTool tool)
    {
        Outline(tool);
        // The next use of a tool can already show a new hint, which must stay.
        var hint = _hint;
        await Wait.RealSeconds(ReadingTime);
        hint.DestroyObject();
    }

    /// <summary>Shows the tooltip of the tool under the pointer if it needs one, otherwise that of the chosen tool.</summary>
    protected override void UpdateTip()
    {
        if ((TipTarget ?? _strip.ChosenView) is not { } tile)
            Tip.Object.Active = false;
        // During a drag, the tooltip stays at the pointer. Before the panel is open, the tiles have no positions.
        else if (DragActive || !IsRunning)
            Tip.Object.Active = true;
        else
        {
            Tip.Object.Active = _strip.IsInSight(tile);
            Tip.ShowOver(tile, panel);
        }
    }

    void HideTip()
    {
        if (Tip.Object.Active)
            SoundConfig.C.productionTooltipHide.PlayOnceInUI();
        Tip.Object.Active = false;
    }
}
