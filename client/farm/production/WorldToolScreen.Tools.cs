namespace Corvane.Gui.Farm;

// The tiles of the tools. One of them is chosen. The player can drag any tool over the buildings, but a press on a building uses the chosen one.
public abstract partial class WorldToolScreen<T>
{
    const float Height = 266, StripMargin = 4;

    readonly ToolStrip _strip;

    /// <summary>Returns the tool that is chosen until the player chooses another one, or null.</summary>
    protected virtual IFarmProductionTool? GetDefaultTool(IReadOnlyList<IFarmProductionTool> tools) => tools.FirstOrDefault(tool => tool.CanUse);

    /// <summary>Called when the player has chosen a tool with a click, and when the use of a tool begins.</summary>
    protected virtual void OnChosen(IFarmProductionTool tool) { }

    /// <summary>Shows the tools. If the chosen one is among them, it stays chosen. Equal tools have the same icon.</summary>
    protected void SetTools(IReadOnlyList<IFarmProductionTool> tools)
    {
        ItemsList.SetData(tools);
        UpdateContainerSize(tools.Count);
        if (_strip.ChosenView == null)
        {
            _strip.Chosen = GetDefaultTool(tools)?.Icon;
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
        {
            StartTool(tool);
            _sweep!.Touch(Entity);
            EndDrag();
        }
    }

    void UpdateContainerSize(int count)
    {
        panel.Rect.Size = new(_strip.Fit(count) + 2 * (StripMargin + WoodPanelShape.Frame), Height);
        // Doesn't place the tooltip yet, because SetTools may still choose another tile.
        base.Arrange();
    }

    void ShowChosen()
    {
        _strip.ShowChosen();
        UpdateTip();
        // While the player uses a tool, the outlines already show where it is still needed.
        if (!DragActive)
            Outline(_strip.ChosenView?.Tool);
    }
}
