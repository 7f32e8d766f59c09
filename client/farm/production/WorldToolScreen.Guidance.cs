using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.Gui.Farm;

// Shows the player what a tool is for and where it can be used: with outlines, a hint above the selected building, and a tooltip.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>How long the hint above the selected building remains after the tool was released, in seconds.</summary>
    const float ReadingTime = 2;

    /// <summary>The latest hint above the selected building, or null. It may already be destroyed.</summary>
    UIComponent? _beginHere;

    /// <summary>Outlines the buildings on which a tool can be used: only the selected one if it is suitable, otherwise all suitable ones.</summary>
    /// <param name="tool">The tool. Null removes all outlines.</param>
    /// <param name="all">Whether to outline all suitable buildings even if the selected one is suitable.</param>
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
        if (!CanBeginAnywhere && !isHarvest)
            _beginHere = SimpleBubble.KeepOver(Entity, BeginHere);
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
        _beginHere.DestroyObject();
        Outline(tool, all: true);
    }

    /// <summary>Shows the player where a tool can be used, because it was released unused. The hint above the building disappears after a moment.</summary>
    async Task RemindOfUse(IFarmProductionTool tool)
    {
        Outline(tool);
        // The next use of a tool can already show a new hint, which must stay.
        var words = _beginHere;
        await Wait.RealSeconds(ReadingTime);
        words.DestroyObject();
    }

    /// <summary>Shows the tooltip of the tool under the pointer if it needs one, otherwise that of the chosen tool.</summary>
    protected override void PlaceTip()
    {
        if ((Pointed ?? _strip.ChosenView) is not { } view)
        {
            Tip.Object.Active = false;
            return;
        }
        // During a drag, the tooltip stays at the pointer. Before the panel is open, the tiles have no positions.
        bool isOverTile = IsRunning && !DragActive;
        Tip.Object.Active = !isOverTile || _strip.IsInSight(view);
        if (isOverTile)
            Tip.ShowOver(view, panel);
    }

    void HideTip()
    {
        if (Tip.Object.Active)
            SoundConfig.C.productionTooltipHide.PlayOnceInUI();
        Tip.Object.Active = false;
    }
}
