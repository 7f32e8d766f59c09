using Corvane.Events;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>A block that shows one package of an offer with several packages, which are sold separately.</summary>
public abstract class MultiPromoRenderer(int packageIndex) : PromoBlockRenderer
{
    protected int PackageIndex => packageIndex;

    protected sealed override void Show(PromoView.Data data)
    {
        // Always true: only offers that have all of these packages use a layout with these blocks.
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
        Button = PackageCostUpdater.CreateButton("", 46, () => Object.GetAbove<PromoView>()!.BuyMultiPromo(packageIndex));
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
