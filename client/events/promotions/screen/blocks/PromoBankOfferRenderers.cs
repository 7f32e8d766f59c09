namespace Corvane.Gui.Events;

/// <summary>A bank offer's contents, with currencies above items. If an amount is higher than usual for the price, the usual one is struck through.</summary>
public sealed class PromoItemsBankOfferRenderer : PromoBlockRenderer
{
    const float PictureSize = 210;

    readonly Label _header = Lettering.Plain("", 32, Palette.Mocha).Centred();
    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false };
    readonly ShapeImage _ground = new PlateShape(Color.Hex(0xEFF5D4), PictureSize / 2).Drawn().Sized(PictureSize, PictureSize);
    readonly Row _currencies = new() { Gap = 40, Align = new(.5f) };
    readonly ItemStackList _itemsList = new(() => new ItemStackView(132, below: true))
    {
        container = new Panel
        {
            With =
            [
                new ShapeImage { Shape = WellShape.Butter with { Radius = 28 }, TakesPointers = false },
                new Row { Gap = 36, Padding = new(44, 14), Align = new(.5f), FitsWidth = true, FitsHeight = true }
            ]
        },
    };

    public PromoItemsBankOfferRenderer()
    {
        _ground.Add(_image.In(Anchor.Fill));
        Children = [new Column { Gap = 22, Align = new(.5f), Children = [_ground, _header, _currencies, _itemsList.container] }.In(Anchor.Fill)];
    }

    protected override void Show(PromoView.Data data)
    {
        // Only bank offers have a layout with this block.
        if (data.promo?.Data is not BankOfferPromoData offer)
            return;
        _header.Object.Active = !offer.itemsHeader.EmptyKey;
        _header.Localized(offer.itemsHeader);
        // Offers without a picture of their contents show their own icon, if they have one.
        _image.Sprite = offer.itemsIcon.GetSprite() ?? offer.icon.GetSprite();
        _ground.Object.Active = _image.Sprite != null;
        ItemStackPromo[] parts = [.. offer.Items.Where(part => part.Exists)];
        _currencies.Object.DestroyChildren();
        foreach (var part in parts.Where(IsCurrency))
        {
            _currencies.Add(new Amount(part.item.GetIcon(), $"{part.Amount:N0}", 60));
            if (part.oldAmount > 0)
                _currencies.Add(new StruckText($"{part.oldAmount:N0}", 40));
        }
        ItemStack[] things = [.. parts.Where(part => !IsCurrency(part)).Select(part => part.item)];
        _itemsList.SetData(things);
        _itemsList.container.Object.Active = things.Length > 0;
    }

    /// <summary>Returns whether a part of the offer is shown with a large number. Everything else is shown as an item.</summary>
    static bool IsCurrency(ItemStackPromo part) => part.item.stackType is StackType.Currency or StackType.EventCostItem;
}

/// <summary>The amount of one item in a bank offer. Hidden if the offer doesn't contain the item.</summary>
public sealed class PromoSpecificStackRenderer : PromoBlockRenderer
{
    readonly ItemStack _stack;
    readonly Label _count = Lettering.Plain("", 54);

    /// <param name="stack">The item to show. Its amount doesn't matter, because the view shows the amount in the offer.</param>
    public PromoSpecificStackRenderer(ItemStack stack)
    {
        _stack = stack;
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 }, TakesPointers = false }, new Row { Gap = 18, Align = new(.5f) }];
        Children = [Icons.Inline(stack.GetIcon(), 170), _count];
    }

    protected override void Show(PromoView.Data data)
    {
        var part = (data.promo?.Data as BankOfferPromoData)?.Items.Get(_stack.itemId) ?? default;
        Object.Active = part.Exists;
        _count.Localized(GlobalKeys.XValueMerged[part.Amount]);
    }
}
