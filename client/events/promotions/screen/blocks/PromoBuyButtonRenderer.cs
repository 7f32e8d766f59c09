using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The button that buys the promotion, with its price. If it is discounted, the original price is shown beside it, struck through.</summary>
public sealed class PromoBuyButtonRenderer : PromoBlockRenderer
{
    readonly StruckText _baseCost = new("", 42) { Rect = { Anchor = Anchor.Left with { Pivot = new(1, .5f) }, Position = new(-28, 0) } };

    public PromoBuyButtonRenderer()
    {
        Button = PackageCostUpdater.CreateButton("", 50, () => Object.GetAbove<IPromoShop>()!.BuyPromo());
        Children = [Button.In(Anchor.Fill), _baseCost];
    }

    public BlockButton Button { get; }

    protected override void Show(PromoView.Data data)
    {
        var purchase = data.promo!.Purchase;
        BankPackage.SetPackageCost(Button, purchase?.platformPurchaseId ?? "");
        string before = (purchase as IDiscountPurchasable)?.basePlatformPurchaseId ?? "";
        _baseCost.Object.Active = before != "";
        BankPackage.SetPackageCost(_baseCost, before);
    }
}
