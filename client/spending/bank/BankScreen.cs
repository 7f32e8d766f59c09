using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>Sells diamonds or coins for real money. Special offers come before the packages. If not everything fits, a button shows the rest.</summary>
/// <remarks>This part chooses the offers and packages. The other part creates their cards.</remarks>
public sealed partial class BankScreen : StallScreen<PurchaseResult?>, IScreenSetup<BankScreen.Data>, IScreenSetup<BankType>
{
    /// <summary>The number of package cards that fit on the screen, indexed by the number of offers beside them. <see cref="Choose"/> allows two.</summary>
    static readonly int[] MaxProducts = [8, 6, 4];

    /// <summary>The total amount that players must have spent to be shown larger offers, and the price above which an offer is large, in dollars.</summary>
    const float GenerousLtv = 10, LargeOfferPrice = 10;

    static readonly Lkey Diamonds = "Diamonds";
    static readonly Lkey Coins = "Coins";

    readonly ScrollView _scroll = new() { Horizontal = true, With = [new TouchArea()], Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    Data _data = new(BankType.Cash);
    BankOfferPromoBehaviour[] _offers = [];
    bool _isExpanded;

    public BankScreen() : base(Diamonds, StallWindow.Premium)
    {
        _scroll.Content = _cards.Rect;
        Content.Add(_scroll);
        // A purchase on the offer's own screen also closes the bank.
        Sale = new() { PurchaseEnded = Close, Rect = { Anchor = Anchor.TopLeft with { Pivot = new(.5f) }, Position = new(70, 10) } };
        Window.Add(Sale);
        // Both counters have the same position, because only that of the currency on sale is visible.
        foreach (var counter in Purse)
        {
            counter.Bank = BankType.None;
            counter.Rect.Position = new(-32, -12);
        }
        this.SubscribeToOffers(DropEnded);
    }

    /// <summary>Determines what the bank sells.</summary>
    public sealed record Data(BankType bankType, LocationType? location = null);

    public override ScreenType screenType => ScreenType.Bank;

    public BankType BankType => _data.bankType;

    /// <summary>Opens a discounted offer for the currency that the bank is selling. Hidden if the currency isn't discounted.</summary>
    public OfferLink Sale { get; }

    public Task Setup(BankType bankType) => Setup(new Data(bankType));

    public Task Setup(Data data)
    {
        _data = data;
        _viewed.Clear();
        bool isCash = data.bankType == BankType.Cash;
        Title.Localized(isCash ? Diamonds : Coins);
        Window.Awning = isCash ? StallWindow.Premium : StallWindow.Events;
        foreach (var counter in Purse)
            counter.Object.Active = counter is CashCount == isCash;
        UpdateView(isExpanded: false);
        Sale.FindSale(data.bankType);
        return Task.CompletedTask;
    }

    protected override void OnOpening() => AnalyticsEvent.OpenBankWindow(_data.location, _data.bankType).ClientTrack();

    /// <summary>Returns the offers that the bank shows at first, at most two.</summary>
    /// <param name="offers">All offers, sorted by <see cref="InOrder"/>.</param>
    /// <param name="ltv">The total amount that the player has spent so far, in dollars.</param>
    internal static T[] Choose<T>(IEnumerable<T> offers, Func<T, BankOfferPromoData> getData, BankType bank, float ltv)
    {
        // An offer for the barn always gets the second place, but only beside diamonds.
        T[] barn = [.. offers.Where(offer => getData(offer) is BankBarnOfferPromoData).Take(bank == BankType.Cash ? 1 : 0)];
        T[] regular = [.. offers.Where(offer => getData(offer) is not BankBarnOfferPromoData)];
        // Players who have spent more see the large offers, or the two most expensive ones.
        if (ltv >= GenerousLtv && regular.Length > 2)
        {
            T[] large = [.. regular.Where(offer => getData(offer) is SeasonPassBankOfferPromoData or { costInUSD: > LargeOfferPrice })];
            regular = large.Length > 1 ? large : regular[^2..];
        }
        return [.. regular.Take(2 - barn.Length), .. barn];
    }

    /// <summary>Sorts offers by price, the cheapest first. Offers of the season come before all others.</summary>
    internal static IEnumerable<T> InOrder<T>(IEnumerable<T> offers, Func<T, BankOfferPromoData> getData) =>
        offers.OrderByDescending(offer => getData(offer) is SeasonPassBankOfferPromoData).ThenBy(offer => getData(offer).costInUSD);

    void DropEnded()
    {
        if (_offers.Any(offer => !offer.IsVisible))
            UpdateView(_isExpanded);
        Sale.FindSale(_data.bankType);
    }

    void UpdateView(bool isExpanded)
    {
        _isExpanded = isExpanded;
        BankPackageData[] packages = [.. BankData.Instance.GetPackages(_data.bankType)];
        BankOfferPromoBehaviour[] offers = [.. InOrder(PromoSystem.GetActiveBankPromos(_data.bankType), offer => offer.Data)];
        if (!isExpanded)
            offers = Choose(offers, offer => offer.Data, _data.bankType, Payments.InstanceReadonly.ltv);
        int fitting = isExpanded ? packages.Length : MaxProducts[offers.Length];
        bool hasMore = packages.Length > fitting;
        _offers = offers;
        Show(offers, hasMore ? packages[..(fitting - 1)] : packages, hasMore);
        _scroll.Value = default;
        ViewedOffers.SetViewed(_data.bankType);
    }

    /// <summary>Opens the details of an offer. If the player buys it there, closes the bank.</summary>
    async Task ShowInfo(BankOfferPromoBehaviour offer)
    {
        if (await ScreenController.Screen<BankOfferInfoPopUp>().Show(offer.Data).WaitForResult<BankOfferInfoPopUp, PurchaseResult?>() is not { } answer)
            return;
        await answer.Presented;
        Close();
    }
}
