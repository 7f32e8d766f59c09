using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Spending;

// Creates the cards of the offers and packages, and tells analytics which of them the player sees.
public sealed partial class BankScreen
{
    /// <summary>The width of the area for the cards, and the smallest and largest width of a package, in UI units.</summary>
    const float Width = 1632, Narrowest = 306, Widest = 400;

    const float Margin = 24;

    /// <summary>The space between two cards, in UI units.</summary>
    internal const float Gap = 22;

    static readonly Lkey More = "More";

    /// <summary>The packages and offers that analytics have counted as viewed since the bank was opened.</summary>
    readonly HashSet<IPurchasable> _viewed = [];

    /// <summary>Shows the offers and packages that didn't fit. Null if all of them are visible.</summary>
    public BlockButton? MoreOffers { get; private set; }

    /// <summary>Creates the cards. Packages form two rows, and an offer is as high as both rows.</summary>
    void Show(BankOfferPromoBehaviour[] offers, BankPackageData[] packages, bool hasMore)
    {
        _cards.Object.DestroyChildren();
        List<UIComponent> cells = [.. packages.Select((package, i) => new BankPackage(package, i, Buy))];
        MoreOffers = null;
        if (hasMore)
            cells.Add(CreateMore());
        int columns = (cells.Count + 1) / 2;
        // The packages share the space beside the offers. If they don't fit even when they are narrow, the player can scroll.
        float space = Width - 2 * Margin - offers.Length * (BankOfferPackage.Width + Gap);
        float width = Math.Clamp((space + Gap) / columns - Gap, Narrowest, Widest);
        _cards.Add(new Grid { Columns = columns, CellSize = new(width, BankPackage.Height), Gap = new(Gap), Children = [.. cells] });
        if (offers.Length > 0)
            _cards.Add(new Row { Gap = Gap, Children = [.. offers.Select(data => new BankOfferPackage(data, offer => offer.BuyProduct(this), ShowInfo))] });
        TrackViews([.. offers.Select(offer => offer.Data)], packages, columns);
    }

    /// <summary>Sells a package. The bank closes afterwards, unless the player has cancelled the purchase.</summary>
    Task Buy(BankPackageData package) => IAPManager.Instance.BuyProductId(package.itemId, this, _data.bankType);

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
