using Corvane.Events;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>A block that shows one package of an offer with several packages.</summary>
public abstract class MultiPromoRenderer(int packageIndex) : PromoBlockRenderer
{
    protected int PackageIndex => packageIndex;

    protected sealed override void Show(PromoView.Data data)
    {
        if (data.promo is MultiOfferMultiPromoBehaviour promo && promo.Data.packages.At(packageIndex) is { } package)
            Show(promo, package, promo.Progress?.BoughtPackages.Contains(packageIndex) == true);
    }

    protected abstract void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought);
}

/// <summary>The button that buys a package. A check mark replaces it after the purchase.</summary>
public sealed class MultiPromoBuyButtonRenderer : MultiPromoRenderer
{
    readonly UIComponent _completeButton = Badge.Check(40);

    public MultiPromoBuyButtonRenderer(int packageIndex) : base(packageIndex)
    {
        Button = BankPackage.CreateBuyButton("", 46, () => Object.GetAbove<PromoView>()!.BuyMultiPromo(packageIndex));
        Children = [Button.In(Anchor.Fill), _completeButton];
    }

    public BlockButton Button { get; }

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        BankPackage.SetPackageCost(Button, package.productId);
        Button.Object.Active = !isBought;
        _completeButton.Object.Active = isBought;
    }
}

/// <summary>The package's original price, struck through. Hidden if the package isn't discounted or has been bought.</summary>
public sealed class MultiPromoPackageCostRenderer : MultiPromoRenderer
{
    readonly StruckText _baseCost = new("", 34);

    public MultiPromoPackageCostRenderer(int packageIndex) : base(packageIndex) => Children = [_baseCost];

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        _baseCost.Object.Active = !isBought && package.basePlatformPurchaseId != "";
        BankPackage.SetPackageCost(_baseCost, package.basePlatformPurchaseId);
    }
}

/// <summary>The contents of a package: a container with items sticking out of it, and their amounts below.</summary>
public sealed class MultiPromoPackageAwardRenderer : MultiPromoRenderer
{
    readonly float _size;
    readonly int _heap;
    readonly Panel _things = new(), _counts = new() { With = [new Row { Gap = 14, Align = new(.5f), FitsWidth = true }] };

    /// <param name="heap">The number of items that stick out of the container. At least 2.</param>
    public MultiPromoPackageAwardRenderer(int packageIndex, string holder, float size, int heap) : base(packageIndex)
    {
        _size = size;
        _heap = heap;
        Children =
        [
            new PlateShape(Color.Hex(0xEFF5D4), size * .5f).Drawn().Sized(size, size).On(Anchor.Center, y: size * .46f),
            _things,
            Icons.Image(holder, size).On(Anchor.Center, y: size * .4f),
            _counts.Sized(0, 56).On(Anchor.Center, y: -90)
        ];
    }

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        _things.Object.DestroyChildren();
        _counts.Object.DestroyChildren();
        for (int i = 0; i < _heap && package.awards.Length > 0; i++)
            _things.Add(CreateThing(package.awards[i % package.awards.Length].GetIcon(), i));
        foreach (var award in package.awards)
            _counts.Add(new Pill(54, new Amount(award.GetIcon(), $"{award.amount:N0}", 34)) { Color = Palette.Butter });
    }

    /// <summary>Creates an item that sticks out of the container. All lengths are shares of the container's size.</summary>
    Image CreateThing(string icon, int index)
    {
        float thingSize = _heap > 4 ? .34f : .4f;
        // Two items are closer together than the ends of a longer row.
        float spread = _heap == 2 ? .55f : 1;
        // The item's position in the container, from -1 on the left to 1 on the right.
        float at = (index / (_heap - 1f) * 2 - 1) * spread;
        // Every other item is a bit higher. The row is lower towards the ends.
        float height = .73f + index % 2 * .04f - MathF.Abs(at) * .05f;
        var thing = Icons.Image(icon, _size * thingSize).On(Anchor.Center, at * .29f * _size, height * _size);
        // The items lean outwards.
        thing.Object.Angles = new(0, 0, -at * 12);
        return thing;
    }
}

/// <inheritdoc cref="PromoTicket"/>
public sealed class MultiPromoTicketRenderer : MultiPromoRenderer
{
    readonly PromoTicket _ticket = new();

    public MultiPromoTicketRenderer(int packageIndex) : base(packageIndex) => Children = [_ticket];

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        var ticket = promo.Tickets[PackageIndex];
        _ticket.SetTicket(ticket.ticketType, ticket.ticketDiscount);
    }
}
