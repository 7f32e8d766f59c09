namespace Corvane.Gui.Farm;

/// <summary>Explains a tool of a panel: its name, its experience points, its price, and how to use it.</summary>
public sealed class ProductionItemTooltip : UIComponent
{
    public static readonly Lkey<int> LevelIsRequired = "Reach level [level] first";

    /// <summary>The minimum distance to the sides of the window, and how far the close button extends into the panel from the right, in UI units.</summary>
    const float Margin = 18, Cross = 52;

    readonly Label _name = Lettering.Plain("", 32), _experience = Lettering.Plain("", 28), _hint = Lettering.Sentence("", 26, Palette.Mocha);
    readonly Row _worth;
    readonly Bubble _bubble;
    readonly ItemStackList _price =
        new(() => new ItemStackView { defaultMode = ItemStackView.ViewMode.Price }) { container = new Row { Gap = 12, Align = new(0, .5f) } };

    public ProductionItemTooltip()
    {
        _hint.Wraps = false;
        _worth = new Row { Gap = 4, Align = new(.5f), Children = [Icons.Inline("exp", 52), _experience] };
        var head = new Row { Gap = 36, Align = new(0, .5f), Children = [_name, _worth, _price] };
        Rect.Size = default;
        // Ignores the pointer, so that the player can use a tool on buildings behind the tooltip.
        With = [new CanvasGroup { TakesPointers = false }];
        _bubble = new(head, _hint) { TailLength = 26, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };
        Children = [_bubble];
    }

    /// <summary>Shows the tooltip above the panel, pointing at the tile of a tool.</summary>
    public void ShowOver(ProductionItemView view, BottomPanel panel)
    {
        Show(view.Tool!);
        // The width depends on the tool's texts.
        Rect.LayoutNow();
        float half = _bubble.Rect.Width / 2;
        // All positions are distances from the middle of the panel.
        float tool = view.Rect.In(panel.Rect).Center.X;
        float farthest = KitCanvas.Width / 2 / panel.Object.Scale.X - half - Margin;
        float middle = Math.Clamp(tool, -farthest, farthest);
        _bubble.PointAt(tool - middle);
        bool coversTitle = middle - half < panel.Board.Rect.In(panel.Rect).Max.X;
        bool coversCross = middle + half > panel.Rect.Width / 2 - Cross;
        // The title and the close button extend above the panel.
        float gap = coversTitle || coversCross ? 66 : 22;
        Rect.Position = new(middle, panel.Rect.Height / 2 + gap);
    }

    public void Show(IFarmProductionTool tool)
    {
        bool isLocked = tool.RequiredLevel > 0;
        _bubble.PointAt(0);
        _name.Localized(tool.Name);
        _hint.Localized(isLocked ? LevelIsRequired[tool.RequiredLevel] : tool.Hint);
        _hint.Object.Active = _hint.Text != "";
        int experience = tool.Data?.rewards.Sum(stack => stack.item?.expCount ?? 0) ?? 0;
        _experience.Text = $"+{experience}";
        _worth.Object.Active = !isLocked && experience > 0 && !Inventory.InstanceReadonly.MaxLevelReached;
        _price.SetData(tool.Cost);
        _price.container.Object.Active = !isLocked && tool.Cost.Length > 0;
    }
}
