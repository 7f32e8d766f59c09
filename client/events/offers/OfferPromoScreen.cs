using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Shows a single offer, opened by an <see cref="OfferLink"/>. The screen's result is the outcome of a purchase, or null.</summary>
public abstract class OfferPromoScreen<T> : UIScreen<PurchaseResult?>, IScreenSetup<T>, IPromoShop where T : PromoBehaviour
{
    const float ButtonHeight = 108;

    readonly PromoBlockRenderer[] _blocks;
    T? _promo;

    protected OfferPromoScreen(Vector2 size, PromoBlockRenderer content)
    {
        var popup = new Popup("", size.X, size.Y) { Closing = Close };
        _blocks =
        [
            new PromoHeaderRenderer(popup.Board),
            // Leaves room for the badge and the time above the content, and for the button below it.
            content.In(Anchor.Fill, new(40, 110, 40, ButtonHeight + 90)),
            new PromoDurationRenderer().On(Anchor.TopRight, 120, 86),
            new PromoTicketRenderer().In(Anchor.TopLeft, new(96, 80, 0, 0)),
            BuyButton.Sized(460, ButtonHeight).In(Anchor.Bottom, new(0, 0, 0, 28))
        ];
        popup.Content.Add(_blocks);
        Children = [popup];
        this.SubscribeToOffers(CloseWithOffer);
    }

    public PromoBuyButtonRenderer BuyButton { get; } = new();

    public async Task Setup(T promo)
    {
        _promo = promo;
        var page = new PromoView.Data { promo = promo };
        await page.Preload();
        await Task.WhenAll(_blocks.Select(block => block.Setup(page)));
    }

    /// <summary>Starts the purchase. After a payment, its result closes this screen.</summary>
    public Task BuyPromo() => _promo!.Buy(_promo.Purchase, this);

    /// <summary>Reports to analytics that the player has seen the offer.</summary>
    protected override void OnOpening()
    {
        _promo!.ClearViewed();
        _promo.OnPromoWindowShow(autoshow: false);
    }

    void CloseWithOffer()
    {
        if (_promo is not { IsActivePromo: true })
            Close();
    }
}

/// <summary>Shows a single offer of the bank.</summary>
public sealed class BankOfferPromoScreen() : OfferPromoScreen<BankOfferPromoBehaviour>(new(1300, 780), new PromoItemsBankOfferRenderer());

/// <summary>Shows a single offer that sells diamonds or coins at a discount.</summary>
public sealed class CurrencyOfferPromoScreen() : OfferPromoScreen<CurrencyOfferPromoBehaviour>(new(900, 860), new PromoCurrencyOfferRenderer());
