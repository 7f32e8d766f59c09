using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Farm;

/// <summary>Explains a tool: what it is worth, what it takes, and how to use it. Its tail points at the tool.</summary>
public sealed class ProductionItemTooltip : UIComponent
{
    public static readonly Lkey<int> LevelIsRequired = "Reach level [level] first";

    readonly Label _name = Lettering.Plain("", 32), _experience = Lettering.Plain("", 28), _hint = Lettering.Sentence("", 26, Palette.Mocha);
    readonly Panel _worth;
    readonly Bubble _bubble;
    readonly ItemStackList _price = new(() => new ItemStackView { defaultMode = ItemStackView.ViewMode.Price }) { container = new Panel { With = [new Row { Gap = 12, Align = new(0, .5f) }] } };

    public ProductionItemTooltip()
    {
        _hint.Wraps = false;
        _worth = new Panel { With = [new Row { Gap = 4, Align = new(.5f) }], Children = [Icons.Inline("exp", 52), _experience] };
        var head = new Panel { With = [new Row { Gap = 36, Align = new(0, .5f) }], Children = [_name, _worth, _price] };
        Rect.Size = default;
        // Buildings behind it are still swept over.
        With = [new CanvasGroup { TakesPointers = false }];
        _bubble = new(head, _hint) { TailLength = 26, Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) } } };
        Children = [_bubble];
    }

    /// <summary>Known when it was shown and laid out.</summary>
    public float Width => _bubble.Rect.Width;

    /// <summary>Turns the tail to the tool where the tooltip stands aside.</summary>
    /// <param name="side">From its middle to the tool.</param>
    public void PointAt(float side) => _bubble.TailFrom = new(Math.Clamp(.5f + side / MathF.Max(Width, 1), .12f, .88f), 0);

    public void Show(IFarmProductionTool tool)
    {
        PointAt(0);
        _name.Localized(tool.Name);
        _hint.Localized(tool.RequiredLevel > 0 ? LevelIsRequired[tool.RequiredLevel] : tool.Hint);
        int experience = tool.Data?.rewards.Sum(stack => stack.item?.expCount ?? 0) ?? 0;
        _experience.Text = $"+{experience}";
        _worth.Object.Active = experience > 0 && !Inventory.InstanceReadonly.MaxLevelReached;
        _price.SetData(tool.Data?.cost ?? []);
        _price.container.Object.Active = tool.Data is { cost.Length: > 0 };
    }
}
