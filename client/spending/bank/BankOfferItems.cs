namespace Corvane.Gui.Spending;

/// <summary>Creates the part of a <see cref="BankOfferPackage"/> that shows what the offer contains.</summary>
static class BankOfferItems
{
    /// <summary>The height of the fields for items, and the width of the small ones, in UI units.</summary>
    const float Height = 128, SmallWidth = 126;

    public static Column Create(ItemStackPromo[] items)
    {
        var column = new Column { Gap = 10, Stretches = true };
        if (items is [var first, .. var others])
            column.Add(CreateLarge(first), new Row { Gap = 8, Children = [.. others.Take(3).Select(CreateSmall)] });
        return column;
    }

    /// <summary>Shows an item with its amount. If the offer contains more than usual for the price, the usual amount is crossed out beside it.</summary>
    static Panel CreateLarge(ItemStackPromo part)
    {
        var row = new Row { Gap = 16, Align = new(.5f), Children = [Icons.Inline(part.item.GetIcon(), 118), Lettering.Plain($"{part.Amount:N0}", 52)] };
        if (part.oldAmount > 0)
            row.Add(new StruckText($"{part.oldAmount:N0}"));
        return CreateField(row.In(Anchor.Fill)).Sized(height: Height);
    }

    static Panel CreateSmall(ItemStackPromo part)
    {
        var amount = Lettering.Plain($"{part.Amount:N0}", 28);
        var amounts = new Row { Gap = 4, Align = new(.5f), Children = [amount] };
        if (part.oldAmount > 0)
        {
            var old = new StruckText($"{part.oldAmount:N0}", 24);
            amounts.Add(old);
            // Long numbers are smaller, so that both fit into the field.
            amounts.Object.Scale = new(MathF.Min(1, (SmallWidth - 14) / (amount.Measure().X + old.Label.Measure().X)));
        }
        var icon = Icons.Image(part.item.GetIcon(), 92);
        return CreateField(icon.On(Anchor.Top, y: 52), amounts.Sized(SmallWidth, 36).On(Anchor.Top, y: 108)).Sized(SmallWidth, Height);
    }

    static Panel CreateField(params ReadOnlySpan<UIComponent> content) =>
        new() { With = [new WellShape(Palette.Butter, Palette.Biscuit, 20).Drawn()], Children = [.. content] };
}
