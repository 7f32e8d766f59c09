using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A block that shows one package of an offer with several packages.</summary>
/// <param name="packageIndex">The index of the package.</param>
public abstract class MultiPromoRenderer(int packageIndex) : PromoBlockRenderer
{
    public sealed override Task Setup(PromoView.Data data)
    {
        if (data.promo is MultiOfferMultiPromoBehaviour promo && promo.Data.packages.At(packageIndex) is { } package)
            Show(promo, package, promo.Progress?.BoughtPackages.Contains(packageIndex) == true);
        return base.Setup(data);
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
        (Button.Rect.Anchor, Button.Rect.Margins) = (Anchor.Fill, 0);
        Children = [Button, _completeButton];
    }

    public BlockButton Button { get; }

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        BankPackage.SetPackageCost(Button, package.productId);
        (Button.Object.Active, _completeButton.Object.Active) = (!isBought, isBought);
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

    /// <param name="packageIndex">The index of the package.</param>
    /// <param name="holder">The icon of the container, such as a crate.</param>
    /// <param name="size">The size of the container's picture.</param>
    /// <param name="heap">The number of items that stick out of the container.</param>
    public MultiPromoPackageAwardRenderer(int packageIndex, string holder, float size, int heap) : base(packageIndex)
    {
        (_size, _heap) = (size, heap);
        var ground = new ShapeImage
        {
            Shape = new PlateShape(Color.Hex(0xEFF5D4), size * .5f),
            TakesPointers = false,
            Rect = { Size = new(size), Position = new(0, size * .46f) }
        };
        var picture = Icons.Image(holder, size);
        picture.Rect.Position = new(0, size * .4f);
        (_counts.Rect.Size, _counts.Rect.Position) = (new(0, 56), new(0, -90));
        Children = [ground, _things, picture, _counts];
    }

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        _things.Object.DestroyChildren();
        _counts.Object.DestroyChildren();
        for (int i = 0; i < _heap && package.awards.Length > 0; i++)
        {
            // The item's position in the container, from -1 on the left to 1 on the right.
            float at = (i / (_heap - 1f) * 2 - 1) * (_heap == 2 ? .55f : 1);
            var thing = Icons.Image(package.awards[i % package.awards.Length].GetIcon(), _size * (_heap > 4 ? .34f : .4f));
            thing.Rect.Position = new Vector2(at * .29f, .73f + i % 2 * .04f - MathF.Abs(at) * .05f) * _size;
            thing.Object.Angles = new(0, 0, -at * 12);
            _things.Add(thing);
        }
        foreach (var award in package.awards)
            _counts.Add(new Pill(54, new Amount(award.GetIcon(), $"{award.amount:N0}", 34)) { Color = Palette.Butter });
    }
}

/// <inheritdoc cref="PromoTicket"/>
public sealed class MultiPromoTicketRenderer : MultiPromoRenderer
{
    readonly int _packageIndex;
    readonly PromoTicket _ticket = new();

    public MultiPromoTicketRenderer(int packageIndex) : base(packageIndex)
    {
        _packageIndex = packageIndex;
        Children = [_ticket];
    }

    protected override void Show(MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
    {
        var ticket = promo.Tickets[_packageIndex];
        _ticket.SetTicket(ticket.ticketType, ticket.ticketDiscount);
    }
}
