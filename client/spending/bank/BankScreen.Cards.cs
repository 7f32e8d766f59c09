using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Spending;

// Creates the cards of the offers and packages, and counts them as viewed for analytics.
public sealed partial class BankScreen
{
    /// <summary>The space at the left and right of all cards, and the space between two cards, in UI units.</summary>
    internal const float Margin = 24, Gap = 22;

    static readonly Lkey More = "More";

    /// <summary>The packages, and the offers on their left. The offers are added last, and so in front, because their labels stick out.</summary>
    readonly Row _cards = new() { Reversed = true, Gap = Gap, Align = new(.5f, 1), Padding = new(Margin, 4) };

    readonly HashSet<IPurchasable> _viewed = [];

    public IEnumerable<BankPackage> Packages { get; private set; } = [];

    public IEnumerable<BankOfferPackage> Offers { get; private set; } = [];

    /// <summary>Shows the offers and packages that didn't fit. Null if all of them are visible.</summary>
    public BlockButton? MoreOffers { get; private set; }

    /// <summary>Replaces all cards. Packages form two rows, and an offer is as high as both rows.</summary>
    /// <param name="hasMore">Whether the last card is a button that shows the remaining offers and packages.</param>
    void Show(BankOfferPromoBehaviour[] offers, BankPackageData[] packages, bool hasMore)
    {
        _cards.Object.DestroyChildren();
        Packages = [.. packages.Select((package, rank) => new BankPackage(package, rank, Buy))];
        Offers = [.. offers.Select(data => new BankOfferPackage(data, offer => offer.BuyProduct(this), ShowInfo))];
        MoreOffers = hasMore ? new BlockButton(Tone.Sky, radius: 22) { FontSize = 34, Clicked = () => UpdateView(isExpanded: true) }.Localized(More) : null;
        UIComponent[] cells = MoreOffers == null ? [.. Packages] : [.. Packages, CreateLastCard(MoreOffers)];
        int columns = (cells.Length + 1) / 2;
        var size = new Vector2(GetPackageWidth(columns, offers.Length), BankPackage.Height);
        _cards.Add(new Grid { Columns = columns, CellSize = size, Gap = new(Gap), Children = [.. cells] });
        if (offers.Length > 0)
            _cards.Add(new Row { Gap = Gap, Children = [.. Offers] });
        TrackViews(offers, packages, columns);
    }

    /// <summary>Returns the width at which the packages fill the space beside the offers. If even narrow packages don't fit, the player can scroll.</summary>
    static float GetPackageWidth(int packageColumns, int offerCount)
    {
        const float contentWidth = 1632, minPackageWidth = 306, maxPackageWidth = 400;
        float space = contentWidth - 2 * Margin - offerCount * (BankOfferPackage.Width + Gap);
        return Math.Clamp((space + Gap) / packageColumns - Gap, minPackageWidth, maxPackageWidth);
    }

    static Panel CreateLastCard(BlockButton more) => new()
    {
        With = [new PlateShape(Palette.Butter, 26) { Line = (Palette.Crust, 4), IsDashed = true }.Drawn()],
        Children = [Icons.Image("moneyChest", 150).On(Anchor.Center, y: 62), BankPackage.AtLowerEdge(more)]
    };

    /// <summary>Sells a package. The bank closes after the payment.</summary>
    Task Buy(BankPackageData package) => IAPManager.Instance.BuyProductId(package.itemId, this, _data.bankType);

    /// <summary>Counts all cards as viewed, and tells analytics their positions. Each offer is a column. The packages fill the others, row by row.</summary>
    void TrackViews(BankOfferPromoBehaviour[] offers, BankPackageData[] packages, int packageColumns)
    {
        for (int i = 0; i < offers.Length; i++)
            Track(offers[i].Data, column: 1 + i, row: 1);
        for (int i = 0; i < packages.Length; i++)
            Track(packages[i], column: 1 + offers.Length + i % packageColumns, row: 1 + i / packageColumns);
    }

    /// <summary>Counts a card as viewed, once per visit: the cards are created again when an offer ends or the player opens the rest.</summary>
    /// <param name="column">The column from the left, starting with 1. The rows start with 1, too.</param>
    void Track(IPurchasable package, int column, int row)
    {
        if (!_viewed.Add(package))
            return;
        var product = IAPManager.Instance.GetProduct(package);
        AnalyticsEvent.ViewPackage(package.platformPurchaseId, product?.Currency, product?.Price ?? 0, column, row, _data.bankType).ClientTrack();
    }
}
