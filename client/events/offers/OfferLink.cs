using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>A small link with a price, shown in the bank and where the player lacks items. It opens a suitable offer. Hidden if none is running.</summary>
public sealed class OfferLink : UIComponent
{
    const float Size = 132;

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _cost = Lettering.Plain("", 26);
    Func<Task<PurchaseResult?>>? _openOffer;

    public OfferLink()
    {
        With = [new TouchArea(), new Button { Clicked = () => Open().Forget() }];
        Rect.Size = new(Size);
        this.Add(_icon.At(0, 0, Size, Size), new Pill(44, _cost).Around(Size / 2, Size - 6));
    }

    /// <summary>Called when the player has seen the result of a purchase, even if that is an error.</summary>
    public Action? PurchaseEnded { get; init; }

    /// <summary>Links to a discount for the currency that the bank sells. Hides the link if the currency isn't discounted.</summary>
    public void FindSale(BankType bank) => Show<CurrencyOfferPromoScreen, CurrencyOfferPromoBehaviour>(
        Find<CurrencyOfferPromoBehaviour>(sale => ((CurrencyOfferPromoData)sale.Data).bankType == bank));

    /// <summary>Links to an offer of materials that contains some of the missing items. Hides the link if no offer contains any.</summary>
    public void FindMaterials(IEnumerable<ItemStack> missing) => Show<BankOfferPromoScreen, BankOfferPromoBehaviour>(
        Find<DailyOfferMaterialsPromoBehaviour>(load => missing.Any(stack => stack.stackType == StackType.Item && load.Data.Items.Get(stack.itemId).Exists)));

    static T? Find<T>(Func<T, bool> isWanted) where T : PromoBehaviour =>
        PromoSystem.GetActivePromos(PromoLocationType.Home).OfType<T>().FirstOrDefault(promo => promo.IsVisible && isWanted(promo));

    /// <summary>Links to an offer. A click shows it on a <typeparamref name="TScreen"/>. Null hides the link.</summary>
    void Show<TScreen, TPromo>(TPromo? promo) where TScreen : OfferPromoScreen<TPromo> where TPromo : PromoBehaviour
    {
        Object.Active = promo != null;
        if (promo == null)
            return;
        _openOffer = () => ScreenController.Screen<TScreen>().Show(promo).WaitForResult<TScreen, PurchaseResult?>();
        _icon.Show(promo.Data.icon.GetSprite());
        Object.GetOrAdd<PackageCostUpdater>().SetPackage(promo.Purchase!.platformPurchaseId, price => _cost.Text = price);
    }

    async Task Open()
    {
        var answer = await _openOffer!();
        if (answer == null)
            return;
        await answer.Presented;
        PurchaseEnded?.Invoke();
    }
}
