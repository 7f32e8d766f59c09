namespace Corvane.Gui.Trade;

/// <summary>A slot of the order board: the note of an order, or an empty place with the time until its next order.</summary>
/// <remarks>Only this time and the price for skipping it are updated. After any other change, <see cref="OrderSlotView"/> creates a new view.</remarks>
public sealed class OrderItemView : UIComponent
{
    public const float Width = 312, Height = 222;

    /// <summary>The size of the icons of required items, the gap between them, and the margin at both ends, in UI units.</summary>
    const float GoodSize = 94, GoodsGap = 6, GoodsMargin = 10;

    readonly string _look;

    /// <summary>The button with which the player pays for the next order. Null unless the slot is waiting for an <see cref="Order"/>.</summary>
    readonly BlockButton? _speedup;

    /// <param name="clicked">Called when the player clicks the order, or the button for the next order. Null if the view is about to disappear.</param>
    public OrderItemView(OrderSlotView.Data data, Action? clicked)
    {
        Order = data.Order;
        _look = GetLook(data);
        Rect.Size = new(Width, Height);
        if (Order is { IsCooldown: false })
        {
            ShowNote(Order, data.IsChosen, clicked);
            // Tilts the notes by up to one degree, as if they were pinned up by hand.
            Object.Angles = new(0, 0, data.IsChosen ? 0 : (data.Index * 7 % 5 - 2) * .5f);
            return;
        }
        Object.Add(new ShapeImage { Shape = new PlateShape(Color.Clear, 16) { Line = (Palette.White.Fade(.7f), 4), IsDashed = true } });
        if (Order == null)
            return;
        ShowWaitingTime(Order.activeTime);
        if (clicked != null)
            _speedup = AddSpeedupButton(clicked);
        UpdateSpeedupCost();
    }

    /// <summary>The order, even if the slot is still waiting for it. Null if there is none.</summary>
    public Order? Order { get; }

    /// <summary>Whether the slot was waiting for its next order, which is now available.</summary>
    public bool IsOutdated => _speedup != null && !Order!.IsCooldown;

    /// <summary>Returns whether the view already shows this state, so that no new view is needed.</summary>
    public bool Shows(OrderSlotView.Data data) => _look == GetLook(data);

    /// <summary>Updates the price for skipping the waiting time. It decreases while the player waits.</summary>
    public void UpdateSpeedupCost() => _speedup?.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(Order!.activeTime));

    /// <summary>Returns a text that is different whenever the view must look different. It must contain everything that the methods below show.</summary>
    static string GetLook(OrderSlotView.Data data)
    {
        if (data.Order is not { } order)
            return "";
        var owned = order.required.Select(Inventory.InstanceReadonly.Enough);
        var rewards = order.AwardWithPerks.Select(stack => stack.amount);
        return $"{data.IsChosen} {order.i} {order.activeTime.value} {order.IsCooldown} {string.Join(' ', owned)} {string.Join(' ', rewards)}";
    }

    void ShowNote(Order order, bool isChosen, Action? clicked)
    {
        // Four items at full size would be too wide.
        float goodSize = Math.Min(GoodSize, (Width - 2 * GoodsMargin + GoodsGap) / order.required.Length - GoodsGap);
        var goods = new Row { Gap = GoodsGap, Align = new(.5f), Children = [.. order.required.Select(stack => CreateGoodIcon(stack, goodSize))] };
        var pin = new PlateShape(Tone.Berry.Face, 12) { HasShadow = true }.Drawn();
        Object.Add(new Button { Clicked = clicked });
        Object.Add(new ShapeImage { Shape = new BlockShape(Palette.Card, 14, 7) { Ring = isChosen ? Tone.Honey.Face : null } });
        this.Add(
            goods.Sized(height: 120).In(Anchor.FillTop, new(0, 24, 0, 0)),
            CreateReward(order).Sized(height: 46).In(Anchor.FillBottom, new(16, 0, 16, 20)),
            pin.Sized(24, 26).On(Anchor.Top, y: 4));
        if (order.CanComplete)
            this.Add(Badge.Check(24).On(Anchor.TopRight, 8, 8));
    }

    /// <summary>Creates the icon of a required item. It has a check mark if the player has enough of the item.</summary>
    static Image CreateGoodIcon(ItemStack stack, float size)
    {
        var icon = Icons.Image(stack.GetIcon(), size);
        if (Inventory.InstanceReadonly.Enough(stack))
            icon.Add(Badge.Check(15).On(Anchor.BottomRight, 12, 14));
        return icon;
    }

    static Row CreateReward(Order order)
    {
        var amounts = order.AwardWithPerks.WithoutUselessExperience().Select(stack =>
            new Row { Gap = 10, Align = new(.5f), Children = [Icons.Inline(stack.GetIcon(), 50), Lettering.Plain($"{stack.amount:N0}", 28)] });
        return new() { Gap = 40, Align = new(.5f), With = [new PlateShape(Palette.Butter, 20).Drawn()], Children = [.. amounts] };
    }

    void ShowWaitingTime(Timestamp end) => this.Add(
        Icons.Image("hourglass", 84).On(Anchor.Center, y: 52),
        Lettering.Outlined("", 30).Localized(new LTimeLeft(end, isShort: true)).On(Anchor.Center, y: -18));

    BlockButton AddSpeedupButton(Action clicked)
    {
        var button = new BlockButton(Tone.Plum, radius: 18) { Glyph = "speedUp", Icon = "cash", FontSize = 28, IgnoresDoubleClicks = true, Clicked = clicked };
        this.Add(button.Sized(170, 58).On(Anchor.Bottom, y: 42));
        return button;
    }
}
