namespace Corvane.Gui.Farm;

// Shows the tools: ItemsList of the base class creates a tile for each, and _strip arranges the tiles and knows which tool is chosen.
// The player can drag any tool to buildings. If WorksOnPress is true, a press on a building also uses the chosen tool.
public abstract partial class WorldToolScreen<T>
{
    /// <summary>Returns the tool that is chosen until the player chooses another one, or null.</summary>
    protected virtual IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) => tools.FirstOrDefault(tool => tool.CanUse);

    /// <summary>Called when the player has chosen a tool with a click, and when the use of a tool begins.</summary>
    protected virtual void OnChosen(IFarmProductionTool tool) { }

    /// <summary>Shows these tools instead of the previous ones. If the chosen one isn't among them, chooses the default one and scrolls to it.</summary>
    protected void SetTools(IReadOnlyList<IFarmProductionTool> tools)
    {
        ItemsList.SetData(tools);
        UpdateContainerSize(tools.Count);
        if (_strip.ChosenView == null)
        {
            _strip.Chosen = GetDefaultTool(tools)?.Icon;
            // The panel must already have its size.
            if (_strip.ChosenView is { } chosen)
                _strip.ScrollTo(chosen.Rect, seconds: 0);
        }
        ShowChosen();
    }

    /// <summary>Chooses a tool. A click on the tool that is already chosen uses it on the selected building.</summary>
    protected override void ClickTool(ProductionItemView view)
    {
        if (view.Tool is not { CanUse: true } tool)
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
            UseOnSelected(tool);
    }

    /// <summary>Uses a tool like a drag that touches only the selected building.</summary>
    void UseOnSelected(IFarmProductionTool tool)
    {
        StartTool(tool);
        _sweep?.Touch(Entity);
        EndDrag();
    }

    /// <summary>Makes the panel as wide as this number of tools needs. Its height always has room for one row.</summary>
    void UpdateContainerSize(int count)
    {
        const float height = 266;
        panel.Rect.Size = new(_strip.Fit(count) + ToolStrip.Margins.Width + 2 * WoodPanelShape.Frame, height);
        ShrinkToWindow();
    }

    /// <summary>Marks the chosen tool in the panel, shows its tooltip, and outlines where the player can begin to use it.</summary>
    void ShowChosen()
    {
        _strip.ShowChosen();
        UpdateTip();
        // While the player uses a tool, the outlines already show where it is still needed.
        if (!DragActive)
            Outline(_strip.ChosenView?.Tool, first: Entity);
    }
}
