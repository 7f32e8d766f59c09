namespace Corvane.Gui.Farm;

/// <summary>Explains a tool of a panel: its name, its experience points, its price, and how to use it.</summary>
public sealed class ProductionItemTooltip : UIComponent
{
    public static readonly Lkey<int> LevelIsRequired = "Reach level [level] first";

    /// <summary>The minimum distance to the sides of the window, in UI units.</summary>
    const float Margin = 18;

    /// <summary>The width that the close button covers at the right end of the panel, in UI units.</summary>
    const float Cross = 52;

    readonly Label _name = Lettering.Plain("", 32), _experience = Lettering.Plain("", 28), _hint = Lettering.Sentence("", 26, Palette.Mocha);
    readonly Panel _worth;
    readonly Bubble _bubble;
    readonly ItemStackList _price = new(() => new ItemStackView { defaultMode = ItemStackView.ViewMode.Price })
    {
        container = new Panel { With = [new Row { Gap = 12, Align = new(0, .5f) }] }
    };

    public ProductionItemTooltip()
    {
        _hint.Wraps = false;
        _worth = new Panel { With = [new Row { Gap = 4, Align = new(.5f) }], Children = [Icons.Inline("exp", 52), _experience] };
        var head = new Panel { With = [new Row { Gap = 36, Align = new(0, .5f) }], Children = [_name, _worth, _price] };
        Rect.Size = default;
        // Ignores the pointer, so that the player can use a tool on buildings behind the tooltip.
        With = [new CanvasGroup { TakesPointers = false }];
        _bubble = new(head, _hint) { TailLength = 26, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };
        Children = [_bubble];
    }

    /// <summary>The width of the tooltip. Only correct after the tooltip has been shown and its layout has been computed.</summary>
    float Width => _bubble.Rect.Width;

    /// <summary>Shows the tooltip above the panel, pointing at the tile of a tool.</summary>
    public void ShowOver(ProductionItemView view, BottomPanel panel)
    {
        Show(view.Tool!);
        Rect.LayoutNow();
        float half = Width / 2, reach = KitCanvas.Width / 2 / panel.Object.Scale.X - half - Margin, tool = view.Rect.In(panel.Rect).Center.X;
        float x = Math.Clamp(tool, -reach, reach);
        PointAt(tool - x);
        // The tooltip must be higher above the left end of the panel, where the title is, and above the close button at the right end.
        bool isOverCorner = x - half < panel.Board.Rect.In(panel.Rect).Max.X || x + half > panel.Rect.Width / 2 - Cross;
        Rect.Position = new(x, panel.Rect.Height / 2 + (isOverCorner ? 66 : 22));
    }

    public void Show(IFarmProductionTool tool)
    {
        bool isLocked = tool.RequiredLevel > 0;
        PointAt(0);
        _name.Localized(tool.Name);
        _hint.Localized(isLocked ? LevelIsRequired[tool.RequiredLevel] : tool.Hint);
        _hint.Object.Active = _hint.Text != "";
        int experience = tool.Data?.rewards.Sum(stack => stack.item?.expCount ?? 0) ?? 0;
        _experience.Text = $"+{experience}";
        _worth.Object.Active = !isLocked && experience > 0 && !Inventory.InstanceReadonly.MaxLevelReached;
        _price.SetData(tool.Cost);
        _price.container.Object.Active = !isLocked && tool.Cost.Length > 0;
    }

    /// <summary>Points the tooltip's tail at the tool.</summary>
    /// <param name="side">The distance from the tooltip's centre to the tool, in UI units. Positive if the tool is to the right.</param>
    void PointAt(float side) => _bubble.TailFrom = new(Math.Clamp(.5f + side / MathF.Max(Width, 1), .12f, .88f), 0);
}
