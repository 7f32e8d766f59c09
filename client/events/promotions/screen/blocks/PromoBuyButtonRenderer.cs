using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The button that buys the promotion from the <see cref="IPromoShop"/> around it. Shows the price and, after a discount, the original one.</summary>
public sealed class PromoBuyButtonRenderer : PromoBlockRenderer
{
    readonly StruckText _baseCost = new("", 42);

    public PromoBuyButtonRenderer()
    {
        Button = PackageCostUpdater.CreateButton(productId: "", fontSize: 50, buy: () => Object.GetAbove<IPromoShop>()!.BuyPromo());
        // The original price ends just to the left of the button.
        Children = [Button.In(Anchor.Fill), _baseCost.In(Anchor.Left with { Pivot = new(1, .5f) }, new(0, 0, 28, 0))];
    }

    public BlockButton Button { get; }

    protected override void Show(PromoView.Data data)
    {
        var purchase = data.promo!.Purchase;
        BankPackage.SetPackageCost(Button, purchase?.platformPurchaseId ?? "");
        string fullPriceProductId = (purchase as IDiscountPurchasable)?.basePlatformPurchaseId ?? "";
        _baseCost.Object.Active = fullPriceProductId != "";
        BankPackage.SetPackageCost(_baseCost, fullPriceProductId);
    }
}
