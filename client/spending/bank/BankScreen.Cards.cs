using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Spending;

// Creates the cards of the offers and packages, and tells analytics which of them the player sees.
public sealed partial class BankScreen
{
    const float Gap = 22, Left = 24, Width = 1632, Widest = 400, Narrowest = 306;

    static readonly Lkey More = "More";

    /// <summary>The packages and offers that analytics have counted as viewed since the bank was opened.</summary>
    readonly HashSet<IPurchasable> _viewed = [];

    /// <summary>Shows the offers and packages that didn't fit. Null if all of them are visible.</summary>
    public BlockButton? MoreOffers { get; private set; }

    /// <summary>Creates the cards. Packages form two rows, and an offer is as high as both rows.</summary>
    void Show(BankOfferPromoBehaviour[] offers, BankPackageData[] packages, bool hasMore)
    {
        _cards.Object.DestroyChildren();
        int cells = hasMore ? packages.Length + 1 : packages.Length;
        int columns = (cells + 1) / 2;
        float offersWidth = offers.Length * (BankOfferPackage.Width + Gap);
        // The packages share the rest of the window. If they don't fit even when they are narrow, the player can scroll.
        float width = Math.Clamp((Width - 2 * Left - offersWidth + Gap) / columns - Gap, Narrowest, Widest);
        float total = offersWidth + columns * (width + Gap) - Gap;
        _cards.Rect.PreferredWidth = MathF.Max(Width, total + 2 * Left);
        float firstOffer = MathF.Max(Left, (Width - total) / 2);
        float firstPackage = firstOffer + offersWidth;
        void Place(UIComponent card, int index)
        {
            var (row, column) = Math.DivRem(index, columns);
            _cards.Add(card.At(firstPackage + column * (width + Gap), 4 + row * (BankPackage.Height + Gap), width, BankPackage.Height));
        }

        // After a purchase, the bank closes, unless the player has cancelled it.
        for (int i = 0; i < packages.Length; i++)
            Place(new BankPackage(packages[i], i, package => IAPManager.Instance.BuyProductId(package.itemId, this, _data.bankType)), i);
        MoreOffers = null;
        if (hasMore)
            Place(CreateMore(), packages.Length);
        // Offers are added last, because their labels stick out over the neighbouring cards.
        for (int i = 0; i < offers.Length; i++)
            _cards.Add(new BankOfferPackage(offers[i], offer => offer.BuyProduct(this), ShowInfo).At(firstOffer + i * (BankOfferPackage.Width + Gap), 4));
        TrackViews([.. offers.Select(offer => offer.Data)], packages, columns);
    }

    /// <summary>Tells analytics where each offer and package is, counted from the upper left card. The offers are to the left of the packages.</summary>
    void TrackViews(BankOfferPromoData[] offers, BankPackageData[] packages, int columns)
    {
        for (int i = 0; i < offers.Length; i++)
            Track(offers[i], i + 1, 1);
        for (int i = 0; i < packages.Length; i++)
            Track(packages[i], offers.Length + i % columns + 1, i / columns + 1);
    }

    void Track(IPurchasable package, int column, int row)
    {
        // When an offer ends or the player opens the rest, all cards are created again.
        if (!_viewed.Add(package))
            return;
        var product = IAPManager.Instance.GetProduct(package);
        AnalyticsEvent.ViewPackage(package.platformPurchaseId, product?.Currency, product?.Price ?? 0, column, row, _data.bankType).ClientTrack();
    }

    Panel CreateMore()
    {
        MoreOffers = new BlockButton(Tone.Sky, radius: 22) { FontSize = 34, Clicked = () => UpdateView(isExpanded: true) }.Localized(More);
        return new()
        {
            With = [new PlateShape(Palette.Butter, 26) { Line = (Palette.Crust, 4), IsDashed = true }.Drawn()],
            Children = [Icons.Image("moneyChest", 150).On(Anchor.Center, y: 62), MoreOffers.Sized(height: 78).In(Anchor.FillBottom, new(20, 0, 20, 21))]
        };
    }
}
