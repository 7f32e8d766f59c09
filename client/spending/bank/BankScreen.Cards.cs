using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Spending;

// Creates the cards of the offers and packages, and tells analytics which of them the player sees.
public sealed partial class BankScreen
{
    /// <summary>The space at the left and right of all cards, in UI units.</summary>
    const float Margin = 24;

    /// <summary>The space between two cards, in UI units.</summary>
    internal const float Gap = 22;

    static readonly Lkey More = "More";

    /// <summary>The cards, from right to left: first the packages, then the offers, because the labels of these stick out over the packages.</summary>
    readonly Row _cards = new() { Reversed = true, Gap = Gap, Align = new(.5f, 1), Padding = new(Margin, 4) };

    /// <summary>The packages and offers that analytics have counted as viewed since the bank was opened.</summary>
    readonly HashSet<IPurchasable> _viewed = [];

    public IEnumerable<BankPackage> Packages => [.. _cards.Object.AllBelow<BankPackage>()];

    public IEnumerable<BankOfferPackage> Offers => [.. _cards.Object.AllBelow<BankOfferPackage>()];

    /// <summary>Shows the offers and packages that didn't fit. Null if all of them are visible.</summary>
    public BlockButton? MoreOffers { get; private set; }

    /// <summary>Replaces all cards. Packages form two rows, and an offer is as high as both rows.</summary>
    /// <param name="hasMore">Whether the last card is a button that shows the remaining offers and packages.</param>
    void Show(BankOfferPromoBehaviour[] offers, BankPackageData[] packages, bool hasMore)
    {
        _cards.Object.DestroyChildren();
        List<UIComponent> cells = [.. packages.Select((package, i) => new BankPackage(package, i, Buy))];
        MoreOffers = hasMore ? new BlockButton(Tone.Sky, radius: 22) { FontSize = 34, Clicked = () => UpdateView(isExpanded: true) }.Localized(More) : null;
        if (MoreOffers != null)
            cells.Add(CreateLastCard(MoreOffers));
        int columns = (cells.Count + 1) / 2;
        var size = new Vector2(GetPackageWidth(columns, offers.Length), BankPackage.Height);
        _cards.Add(new Grid { Columns = columns, CellSize = size, Gap = new(Gap), Children = [.. cells] });
        if (offers.Length > 0)
            _cards.Add(new Row { Gap = Gap, Children = [.. offers.Select(data => new BankOfferPackage(data, offer => offer.BuyProduct(this), ShowInfo))] });
        TrackViews(offers, packages, columns);
    }

    /// <summary>Returns the width at which the packages fill the space beside the offers. If even narrow packages don't fit, the player can scroll.</summary>
    static float GetPackageWidth(int packageColumns, int offerCount)
    {
        const float areaWidth = 1632, minPackageWidth = 306, maxPackageWidth = 400;
        float space = areaWidth - 2 * Margin - offerCount * (BankOfferPackage.Width + Gap);
        return Math.Clamp((space + Gap) / packageColumns - Gap, minPackageWidth, maxPackageWidth);
    }

    static Panel CreateLastCard(BlockButton more) => new()
    {
        With = [new PlateShape(Palette.Butter, 26) { Line = (Palette.Crust, 4), IsDashed = true }.Drawn()],
        Children = [Icons.Image("moneyChest", 150).On(Anchor.Center, y: 62), more.Sized(height: 78).In(Anchor.FillBottom, new(20, 0, 20, 21))]
    };

    /// <summary>Sells a package. The bank closes afterwards, unless the player has cancelled the purchase.</summary>
    Task Buy(BankPackageData package) => IAPManager.Instance.BuyProductId(package.itemId, this, _data.bankType);

    /// <summary>Tells analytics where each card is: its column from the left, beginning with the offers, and its row from the top. Both start at 1.</summary>
    void TrackViews(BankOfferPromoBehaviour[] offers, BankPackageData[] packages, int columns)
    {
        for (int i = 0; i < offers.Length; i++)
            Track(offers[i].Data, 1 + i, 1);
        // The grid fills its rows one after another, from left to right.
        for (int i = 0; i < packages.Length; i++)
            Track(packages[i], 1 + offers.Length + i % columns, 1 + i / columns);
    }

    /// <summary>Counts a card as viewed, once per visit: the cards are created again when an offer ends or the player opens the rest.</summary>
    void Track(IPurchasable package, int column, int row)
    {
        if (!_viewed.Add(package))
            return;
        var product = IAPManager.Instance.GetProduct(package);
        AnalyticsEvent.ViewPackage(package.platformPurchaseId, product?.Currency, product?.Price ?? 0, column, row, _data.bankType).ClientTrack();
    }
}
