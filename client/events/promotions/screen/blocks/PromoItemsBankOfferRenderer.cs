namespace Corvane.Gui.Events;

/// <summary>The contents of a bank offer: a picture, the amounts of currencies, and the other items below them.</summary>
public sealed class PromoItemsBankOfferRenderer : PromoBlockRenderer
{
    const float PictureSize = 210;

    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>The round plate behind the picture.</summary>
    readonly ShapeImage _ground = new PlateShape(Color.Hex(0xEFF5D4), PictureSize / 2).Drawn().Sized(PictureSize, PictureSize);

    readonly Label _header = Lettering.Plain("", 32, Palette.Mocha).Centred();
    readonly Row _currencies = new() { Gap = 40, Align = new(.5f) };
    readonly ItemStackList _itemsList = new(() => new ItemStackView(132, below: true))
    {
        container = new Row
        {
            Gap = 36,
            Padding = new(44, 14),
            Align = new(.5f),
            FitsWidth = true,
            FitsHeight = true,
            With = [(WellShape.Butter with { Radius = 28 }).Drawn()]
        }
    };

    public PromoItemsBankOfferRenderer()
    {
        _ground.Add(_image.In(Anchor.Fill));
        Children = [new Column { Gap = 22, Align = new(.5f), Children = [_ground, _header, _currencies, _itemsList.container] }.In(Anchor.Fill)];
    }

    protected override void Show(PromoView.Data data)
    {
        // Only bank offers have a page with this block.
        if (data.promo?.Data is not BankOfferPromoData offer)
            return;
        // Offers without a picture of their contents show their own icon, if they have one.
        _image.Sprite = offer.itemsIcon.GetSprite() ?? offer.icon.GetSprite();
        _ground.Object.Active = _image.Sprite != null;
        _header.Object.Active = !offer.itemsHeader.EmptyKey;
        _header.Localized(offer.itemsHeader);
        var parts = offer.Items.Where(part => part.Exists).ToLookup(part => part.item.stackType is StackType.Currency or StackType.EventCostItem);
        IEnumerable<ItemStackPromo> currencies = parts[true], items = parts[false];
        _currencies.Refill(currencies.SelectMany(CreateAmount));
        _itemsList.SetData(items.Select(part => part.item));
        _itemsList.container.Object.Active = items.Any();
    }

    /// <summary>Creates the amount of a currency. If players usually get less for the same price, the usual amount follows, struck through.</summary>
    static IEnumerable<UIComponent> CreateAmount(ItemStackPromo currency)
    {
        yield return new Amount(currency.item.GetIcon(), $"{currency.Amount:N0}", 60);
        if (currency.oldAmount > 0)
            yield return new StruckText($"{currency.oldAmount:N0}", 40);
    }
}
