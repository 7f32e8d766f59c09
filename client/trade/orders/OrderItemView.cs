namespace Corvane.Gui.Trade;

/// <summary>An order on the order board, with the required items and the reward, or the empty slot of the next order.</summary>
/// <remarks>Only the waiting time and its price change. <see cref="OrderSlotView"/> replaces a view when the result of <see cref="GetLook"/> changes.</remarks>
public sealed class OrderItemView : UIComponent
{
    public const float Width = 312, Height = 222;

    /// <summary>The time in which the view of a completed or removed order disappears, in seconds.</summary>
    const float LeaveTime = .2f;

    const float GoodSize = 94, GoodsGap = 6, GoodsMargin = 10;

    /// <summary>The button with which the player pays for the next order. Null unless the slot is waiting for an <see cref="Order"/>.</summary>
    readonly BlockButton? _speedup;

    /// <param name="order">The order, or null for an empty slot.</param>
    /// <param name="index">The index on the board, which also determines the slight rotation of the view.</param>
    /// <param name="clicked">Called when the player clicks the order. Null for an old order that is about to disappear.</param>
    /// <param name="speedup">Called when the player wants to pay for the next order instead of waiting for it.</param>
    public OrderItemView(Order? order, int index, bool isChosen, Action? clicked = null, Action? speedup = null)
    {
        Order = order;
        Rect.Size = new(Width, Height);
        if (order is { IsCooldown: false })
        {
            // Tilts the notes by up to one degree, as if they were pinned up by hand.
            Object.Angles = new(0, 0, isChosen ? 0 : (index * 7 % 5 - 2) * .5f);
            AddOrder(order, isChosen, clicked);
            return;
        }
        _speedup = AddEmptySlot(order, speedup);
        UpdateSpeedupCost();
    }

    /// <summary>The order, even if the slot is still waiting for it. Null if there is none.</summary>
    public Order? Order { get; }

    /// <summary>Returns a text that is different whenever the view of an order must look different.</summary>
    public static string GetLook(Order? order, bool isChosen)
    {
        if (order == null)
            return $"{isChosen}";
        var owned = order.required.Select(Inventory.InstanceReadonly.Enough);
        var rewards = order.AwardWithPerks.Select(stack => stack.amount);
        return $"{isChosen} {order.i} {order.activeTime.value} {order.IsCooldown} {string.Join(' ', owned)} {string.Join(' ', rewards)}";
    }

    /// <summary>Updates the price for skipping the waiting time. It decreases while the player waits.</summary>
    public void UpdateSpeedupCost() => _speedup?.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(Order!.activeTime));

    /// <summary>Shows this view when the old one in the same place has disappeared.</summary>
    public void Replace(OrderItemView old)
    {
        old.Object.ScaleTo(0, LeaveTime, Ease.InQuad).InRealTime().OnEnd(_ => old.DestroyObject());
        this.Pop().After(LeaveTime);
    }

    void AddOrder(Order order, bool isChosen, Action? clicked)
    {
        // Four items at full size would be too wide.
        float goodSize = Math.Min(GoodSize, (Width - 2 * GoodsMargin + GoodsGap) / order.required.Length - GoodsGap);
        Object.Add(new Button { Clicked = clicked });
        Object.Add(new ShapeImage { Shape = new BlockShape(Palette.Card, 14, 7) { Ring = isChosen ? Tone.Honey.Face : null } });
        // The last part is the pin that holds the note.
        this.Add(
            new Row { Gap = GoodsGap, Align = new(.5f), Children = [.. order.required.Select(stack => Good(stack, goodSize))] }
                .Sized(height: 120).In(Anchor.FillTop, new(0, 24, 0, 0)),
            CreateReward(order).Sized(height: 46).In(Anchor.FillBottom, new(16, 0, 16, 20)),
            new PlateShape(Tone.Berry.Face, 12) { HasShadow = true }.Drawn().Sized(24, 26).On(Anchor.Top, y: 4));
        if (order.CanComplete)
            this.Add(Badge.Check(24).On(Anchor.TopRight, 8, 8));
    }

    /// <summary>Creates the icon of a required item. It has a check mark if the player has enough of the item.</summary>
    static SceneObject Good(ItemStack stack, float size)
    {
        var picture = Icons.Image(stack.GetIcon(), size);
        if (Inventory.InstanceReadonly.Enough(stack))
            picture.Add(Badge.Check(15).On(Anchor.BottomRight, 12, 14));
        return picture;
    }

    static Row CreateReward(Order order)
    {
        var pill = new Row { Gap = 40, Align = new(.5f), With = [new PlateShape(Palette.Butter, 20).Drawn()] };
        foreach (var stack in order.AwardWithPerks.WithoutUselessExperience())
            pill.Add(new Row { Gap = 10, Align = new(.5f), Children = [Icons.Inline(stack.GetIcon(), 50), Lettering.Plain($"{stack.amount:N0}", 28)] });
        return pill;
    }

    /// <summary>Shows an empty slot, with the time until its next order.</summary>
    /// <param name="order">The next order, or null if there is none.</param>
    /// <returns>The button with which the player pays for the next order, or null.</returns>
    BlockButton? AddEmptySlot(Order? order, Action? speedup)
    {
        Object.Add(new ShapeImage { Shape = new PlateShape(Color.Clear, 16) { Line = (Palette.White.Fade(.7f), 4), IsDashed = true } });
        if (order == null)
            return null;
        this.Add(
            Icons.Image("hourglass", 84).On(Anchor.Center, y: 52),
            Lettering.Outlined("", 30).Localized(new LTimeLeft(order.activeTime, isShort: true)).On(Anchor.Center, y: -18));
        if (speedup == null)
            return null;
        var button = new BlockButton(Tone.Plum, radius: 18) { Glyph = "speedUp", Icon = "cash", FontSize = 28, IgnoresDoubleClicks = true, Clicked = speedup };
        this.Add(button.Sized(170, 58).On(Anchor.Bottom, y: 42));
        return button;
    }
}
