namespace Corvane.Gui.Trade;

/// <summary>An order on the order board, with the required items and the reward.</summary>
public sealed class OrderItemView : UIComponent
{
    public const float Width = 312, Height = 222;

    /// <summary>The time in which the view of a completed or removed order disappears, in seconds.</summary>
    const float LeaveTime = .2f;

    const float GoodSize = 94, GoodsGap = 6, GoodsMargin = 10;

    readonly BlockButton? _speedup;

    /// <param name="order">The order, or null for an empty slot.</param>
    /// <param name="index">The index on the board, which also determines the slight rotation of the view.</param>
    /// <param name="clicked">Called when the player clicks the order. Null for an old order that is about to disappear.</param>
    /// <param name="speedup">Called when the player wants to pay for the next order instead of waiting for it.</param>
    public OrderItemView(Order? order, int index, bool isChosen, Action? clicked = null, Action? speedup = null)
    {
        Order = order;
        Rect.Size = new(Width, Height);
        if (order == null || order.IsCooldown)
        {
            _speedup = AddEmptySlot(order, speedup);
            UpdateSpeedupCost();
            return;
        }
        // Tilts the notes by up to one degree, as if they were pinned up by hand.
        Object.Angles = new(0, 0, isChosen ? 0 : (index * 7 % 5 - 2) * .5f);
        // Four items at full size would be too wide.
        float goodSize = Math.Min(GoodSize, (Width - 2 * GoodsMargin + GoodsGap) / order.required.Length - GoodsGap);
        With = [new Button { Clicked = clicked }, new ShapeImage { Shape = new BlockShape(Palette.Card, 14, 7) { Ring = isChosen ? Tone.Honey.Face : null } }];
        Children =
        [
            new Row { Gap = GoodsGap, Align = new(.5f), Children = [.. order.required.Select(stack => Good(stack, goodSize))] }
                .Sized(height: 120).In(Anchor.FillTop, new(0, 24, 0, 0)),
            CreateReward(order).Sized(height: 46).In(Anchor.FillBottom, new(16, 0, 16, 20)),
            Pin()
        ];
        if (order.CanComplete)
            this.Add(Badge.Check(24).On(Anchor.TopRight, 8, 8));
    }

    /// <summary>Everything that the view of an order shows. While it stays the same, the view can be kept.</summary>
    /// <param name="Id">The id of the order, or null for an empty slot.</param>
    /// <param name="IsWaiting">Whether the order isn't available yet.</param>
    /// <param name="Goods">The rewards, and which required items the player has. A text, because arrays don't compare their elements.</param>
    public readonly record struct Look(int? Id, Timestamp ActiveTime, bool IsWaiting, bool IsChosen, string Goods)
    {
        public static Look Of(Order? order, bool isChosen) => order == null
            ? new(null, default, false, isChosen, "")
            : new(
                order.i, order.activeTime, order.IsCooldown, isChosen,
                string.Join(' ', [
                    .. order.required.Select(stack => $"{Inventory.InstanceReadonly.Enough(stack)}"),
                    .. order.AwardWithPerks.Select(stack => $"{stack.amount}")
                ]));
    }

    /// <summary>The order, or null for an empty slot.</summary>
    public Order? Order { get; }

    /// <summary>Updates the price for skipping the waiting time. It decreases while the player waits.</summary>
    public void UpdateSpeedupCost() => _speedup?.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(Order!.activeTime));

    /// <summary>Shows this view when the old one in the same place has disappeared.</summary>
    public void Replace(OrderItemView old)
    {
        old.Object.ScaleTo(0, LeaveTime, Ease.InQuad).InRealTime().OnEnd(_ => old.DestroyObject());
        this.Pop().After(LeaveTime);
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
        foreach (var stack in order.AwardWithPerks.Take(2).WithoutUselessExperience())
            pill.Add(new Row { Gap = 10, Align = new(.5f), Children = [Icons.Inline(stack.GetIcon(), 50), Lettering.Plain($"{stack.amount:N0}", 28)] });
        return pill;
    }

    static ShapeImage Pin() => new PlateShape(Tone.Berry.Face, 12) { HasShadow = true }.Drawn().Sized(24, 26).On(Anchor.Top, y: 4);

    /// <summary>Shows an empty slot, with the time until its next order.</summary>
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
        var button = new BlockButton(Tone.Plum, radius: 18)
        {
            Glyph = "speedUp",
            Icon = "cash",
            FontSize = 28,
            IgnoresDoubleClicks = true,
            Clicked = speedup
        };
        this.Add(button.Sized(170, 58).On(Anchor.Bottom, y: 42));
        return button;
    }
}
