using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A bank offer's contents, with currencies above items. If an amount is higher than usual for the price, the usual one is struck through.</summary>
public sealed class PromoItemsBankOfferRenderer : PromoBlockRenderer
{
    const float PictureSize = 210;

    readonly Label _header = Lettering.Plain("", 32, Palette.Mocha).Centred();
    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ShapeImage _ground = new()
    {
        Shape = new PlateShape(Color.Hex(0xEFF5D4), PictureSize / 2),
        TakesPointers = false,
        Rect = { Size = new(PictureSize) }
    };
    readonly Panel _currencies = new() { With = [new Row { Gap = 40, Align = new(.5f) }] };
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
        _ground.Object.AddChild(_image);
        Children =
        [
            new Panel
            {
                With = [new Column { Gap = 22, Align = new(.5f) }],
                Rect = { Anchor = Anchor.Fill, Margins = 0 },
                Children = [_ground, _header, _currencies, _itemsList]
            }
        ];
    }

    public override Task Setup(PromoView.Data data)
    {
        if (data.promo?.Data is not BankOfferPromoData offer)
            return base.Setup(data);
        _header.Object.Active = !offer.itemsHeader.EmptyKey;
        _header.Localized(offer.itemsHeader);
        _image.Sprite = offer.itemsIcon.GetSprite() ?? offer.icon.GetSprite();
        _ground.Object.Active = _image.Sprite != null;
        _currencies.Object.DestroyChildren();
        foreach (var part in offer.Items.Items([StackType.Currency, StackType.EventCostItem]))
        {
            _currencies.Add(new Amount(part.item.GetIcon(), $"{part.Amount:N0}", 60));
            if (part.oldAmount > 0)
                _currencies.Add(new StruckText($"{part.oldAmount:N0}", 40));
        }
        ItemStack[] things = [.. offer.Items.Select(part => part.item)
            .Where(stack => stack.exists && stack.stackType is not (StackType.Currency or StackType.EventCostItem))];
        _itemsList.SetData(things);
        _itemsList.container.Object.Active = things.Length > 0;
        return base.Setup(data);
    }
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
        With = [new ShapeImage { Shape = new WellShape(Palette.Butter, Palette.Biscuit, 28), TakesPointers = false }, new Row { Gap = 18, Align = new(.5f) }];
        Children = [Icons.Inline(stack.GetIcon(), 170), _count];
    }

    public override Task Setup(PromoView.Data data)
    {
        var part = (data.promo?.Data as BankOfferPromoData)?.Items.Get(_stack.itemId) ?? default;
        Object.Active = part.Exists;
        _count.Localized(GlobalKeys.XValueMerged[part.Amount]);
        return base.Setup(data);
    }
}

/// <summary>Shows one component while the offer is on sale, and another one during the pause until it is on sale again.</summary>
public sealed class PromoCooldownRenderer(UIComponent activeContainer, UIComponent cooldownContainer) : PromoBlockRenderer
{
    public override Task Setup(PromoView.Data data)
    {
        bool isCooldown = data.promo?.Progress is { IsCooldown: true };
        activeContainer.Object.Active = !isCooldown;
        cooldownContainer.Object.Active = isCooldown;
        return base.Setup(data);
    }
}
