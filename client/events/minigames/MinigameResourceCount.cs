using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>Shows how much of an event's currency the player has. If the currency refills over time, its limit is shown, too, as in "3/5".</summary>
public sealed class MinigameResourceCount : CounterWidget<Inventory>
{
    readonly Label _count = Lettering.Plain("", 34);
    ItemStack _resource;

    public MinigameResourceCount(params ReadOnlySpan<UIComponent> below)
    {
        var texts = new Panel { With = [new Column { Gap = -4, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = new(84, 0, 72, 6) } };
        texts.Add(_count);
        texts.Add(below);
        Rect.Size = new(200, 80);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7) }];
        Children = [texts, Picture.On(Anchor.Left, 46, 6)];
    }

    public string Text => _count.Text;

    protected override Image Picture { get; } = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(96) } };

    public override bool IsTarget(ItemStack stack) => _resource.exists && _resource.EqualsType(stack);

    public void SetResource(EventCostItem item)
    {
        _resource = ItemStack.EventCostItem(item, 1);
        Picture.Show(_resource.GetIconSprite());
        UpdateData();
    }

    /// <summary>Shows the current amount, including what has been refilled in the meantime.</summary>
    protected override void UpdateData()
    {
        if (!_resource.exists)
            return;
        var item = _resource.eventCostItem!;
        int amount = Math.Max(0, FakeInventory.Item(_resource));
        _count.Text = Inventory.InstanceReadonly.eventCostItems[item] is { Accumulatable: true }
            ? $"{amount:N0}/{EventCostItemAmount.GetLimit(item):N0}"
            : $"{amount:N0}";
    }
}
