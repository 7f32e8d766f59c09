namespace Corvane.Gui.Trade;

/// <summary>The note of an order on the order board, with the required items and the rewards.</summary>
sealed class OrderNote : UIComponent
{
    /// <param name="clicked">Called when the player clicks the note. Null does nothing.</param>
    public OrderNote(Order order, bool isChosen, Action? clicked)
    {
        With = [new Button { Clicked = clicked }, new ShapeImage { Shape = new BlockShape(Palette.Card, 14, 7) { Ring = isChosen ? Tone.Honey.Face : null } }];
        var pin = new PlateShape(Tone.Berry.Face, 12) { HasShadow = true }.Drawn();
        this.Add(
            CreateGoods(order.required).Sized(height: 120).In(Anchor.FillTop, new(0, 24, 0, 0)),
            CreateReward(order).Sized(height: 46).In(Anchor.FillBottom, new(16, 0, 16, 20)),
            pin.Sized(24, 26).On(Anchor.Top, y: 4));
        if (order.CanComplete)
            this.Add(Badge.Check(24).On(Anchor.TopRight, 8, 8));
    }

    /// <summary>Returns what can change in the note of an order. <see cref="OrderSlotView"/> replaces the note when one of these values is different.</summary>
    public static IEnumerable<object> GetChangingValues(Order order) =>
        [.. order.required.Select(Inventory.InstanceReadonly.Enough), .. order.AwardWithPerks.Select(stack => stack.amount)];

    /// <summary>Creates a row with the icons of the required items. Four of them at full size would be too wide for the note.</summary>
    static Row CreateGoods(ItemStack[] required)
    {
        const float largest = 94, gap = 6, width = OrderItemView.Width - 20;
        float size = Math.Min(largest, (width + gap) / required.Length - gap);
        return new() { Gap = gap, Align = new(.5f), Children = [.. required.Select(stack => CreateGoodIcon(stack, size))] };
    }

    static Image CreateGoodIcon(ItemStack stack, float size)
    {
        var icon = Icons.Image(stack.GetIcon(), size);
        if (Inventory.InstanceReadonly.Enough(stack))
            icon.Add(Badge.Check(15).On(Anchor.BottomRight, 12, 14));
        return icon;
    }

    /// <summary>Creates a row with the rewards. It has space for two.</summary>
    static Row CreateReward(Order order)
    {
        var amounts = order.AwardWithPerks.WithoutUselessExperience().Select(stack =>
            new Row { Gap = 10, Align = new(.5f), Children = [Icons.Inline(stack.GetIcon(), 50), Lettering.Plain($"{stack.amount:N0}", 28)] });
        return new() { Gap = 40, Align = new(.5f), With = [new PlateShape(Palette.Butter, 20).Drawn()], Children = [.. amounts] };
    }
}
