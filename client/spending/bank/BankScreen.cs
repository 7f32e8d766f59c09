using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Corvane.Gui.Spending;

/// <summary>Sells diamonds or coins for real money. Special offers come before the packages. If not everything fits, a button shows the rest.</summary>
/// <remarks>This part chooses what to show. The part Cards creates the <see cref="_cards"/>, and tells analytics which were <see cref="_viewed"/>.</remarks>
public sealed partial class BankScreen : StallScreen<PurchaseResult?>, IScreenSetup<BankScreen.Data>, IScreenSetup<BankType>
{
    static readonly Lkey Diamonds = "Diamonds";
    static readonly Lkey Coins = "Coins";

    readonly ScrollView _scroll = new() { Horizontal = true, With = [new TouchArea()] };
    Data _data = new(BankType.Cash);
    BankOfferPromoBehaviour[] _offers = [];

    /// <summary>Whether the player has clicked the button that shows the rest.</summary>
    bool _isExpanded;

    public BankScreen() : base(Diamonds, StallWindow.Premium)
    {
        _scroll.Content = _cards.Rect;
        Content.Add(_scroll.In(Anchor.Fill));
        // A purchase on the offer's own screen also closes the bank.
        Sale = new() { PurchaseEnded = Close };
        Window.Add(Sale.On(Anchor.TopLeft, 70, -10));
        foreach (var counter in Purse)
            counter.Bank = BankType.None;
        this.SubscribeToOffers(RemoveEndedOffers);
    }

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
            counter.Object.Active = counter is CashCount ? isCash : !isCash;
        UpdateView(isExpanded: false);
        Sale.FindSale(data.bankType);
        return Task.CompletedTask;
    }

    protected override void OnOpening() => AnalyticsEvent.OpenBankWindow(_data.location, _data.bankType).ClientTrack();

    /// <summary>Called when offers may have changed. Replaces the cards only if the offer of one of them has ended.</summary>
    void RemoveEndedOffers()
    {
        if (_offers.Any(offer => !offer.IsVisible))
            UpdateView(_isExpanded);
        Sale.FindSale(_data.bankType);
    }

    /// <param name="isExpanded">Whether to show all offers and packages, so that the player may have to scroll. Otherwise only as many as fit.</param>
    void UpdateView(bool isExpanded)
    {
        _isExpanded = isExpanded;
        BankPackageData[] packages = [.. BankData.Instance.GetPackages(_data.bankType)];
        var offers = PromoSystem.GetActiveBankPromos(_data.bankType);
        _offers = isExpanded ? BankOfferChoice.Sort(offers) : BankOfferChoice.Choose(offers, _data.bankType, Payments.InstanceReadonly.ltv);
        // Eight packages fit on the screen, or fewer beside offers: each offer takes the place of two, and Choose returns at most two offers.
        int fitting = 8 - 2 * _offers.Length;
        bool hasMore = !isExpanded && packages.Length > fitting;
        // The button for the rest takes the place of the last package.
        Show(_offers, hasMore ? packages[..(fitting - 1)] : packages, hasMore);
        _scroll.Value = default;
        ViewedOffers.SetViewed(_data.bankType);
    }

    /// <summary>Opens the details of an offer. If the player buys it there, closes the bank without a result.</summary>
    async Task ShowInfo(BankOfferPromoBehaviour offer)
    {
        var purchase = await ScreenController.Screen<BankOfferInfoPopUp>().Show(offer.Data).WaitForResult<BankOfferInfoPopUp, PurchaseResult?>();
        if (purchase == null)
            return;
        await purchase.Presented;
        Close();
    }
}
