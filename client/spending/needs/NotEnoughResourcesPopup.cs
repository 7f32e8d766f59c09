using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Lists the items that the player lacks. Sells all of them together, or takes the player to their source.</summary>
/// <remarks>The result is true if nothing is missing any more: <c>if (await NotEnoughResourcesPopup.Show(new(cost, withInventory: true))) …</c></remarks>
public sealed class NotEnoughResourcesPopup : NeedsPopup, IScreenSetup<NotEnoughResourcesPopup.Data>
{
    /// <summary>How long before the timeout the popup closes.</summary>
    static readonly Duration LastMoment = new(2);

    static readonly Lkey NotEnough = "Almost there!";
    static readonly Lkey NotEnoughCash = "Not enough diamonds";
    static readonly Lkey NotEnoughMoney = "Not enough coins";
    static readonly Lkey NotEnoughStars = "Not enough lamp oil";
    static readonly Lkey NotEnoughRuby = "Not enough rubies";
    static readonly Lkey NotEnoughCompasses = "Not enough compasses";
    static readonly Lkey NotEnoughGoldenFeed = "Not enough golden feed";
    static readonly Lkey BuyTip = "Something is still missing. Find it yourself, or buy it with diamonds.";
    static readonly Lkey BuyCashTip = "Every new level brings some.";
    static readonly Lkey BuyMoneyTip = "Deliver a few orders: each one brings coins.";
    static readonly Lkey BuyRecycleTip = "The sorting yard makes them from old things. You can also buy them with diamonds.";
    static readonly Lkey GotoOrderboard = "Every order that you deliver brings some.";
    static readonly Lkey GetRuby = "Rubies turn up in the sorting yard.";
    static readonly Lkey GetSilverCompass = "Complete all bureau orders in time: William's chest holds compasses.";
    static readonly Lkey GetGoldCompass = "One lies in William's chest. The rarest decorations, found twice, bring more.";
    public static readonly Lkey GetGoldenFeed = "Golden feed comes as a reward now and then.";
    static readonly Lkey BlastButtonText = "To the yard";
    static readonly Lkey Buy = "Buy the rest";
    static readonly Lkey Bank = "To the bank";

    readonly BlockButton _bankButton;
    Data _data = new([], withInventory: true);
    Shortage _shortage;

    /// <summary>The price of all missing items, in diamonds.</summary>
    int _cash;

    Timer? _timeoutTimer;

    public NotEnoughResourcesPopup() : base(rowsHaveButtons: false)
    {
        BuyButton = AddButton(Tone.Plum, BuyAll).Localized(Buy);
        ShowButton = AddButton(Tone.Sky, GoToSource);
        _bankButton = AddButton(Tone.Honey, GoToSource).Localized(Bank);
        BuyButton.Icon = "cash";
        SubscribeWhenActive(UpdateData).To<Inventory>();
    }

    /// <summary>Buys all missing items for diamonds.</summary>
    public BlockButton BuyButton { get; }

    /// <summary>Takes the player to the source of the missing items.</summary>
    public BlockButton ShowButton { get; }

    /// <summary>The kinds of missing items. The texts and buttons of the popup depend on them.</summary>
    public enum ScreenType
    {
        /// <summary>Items that the player can buy for diamonds.</summary>
        Default = 0,
        NotEnoughCash = 1,
        NotEnoughMoney = 2,

        /// <summary>Lamp oil, which the actions of tales cost.</summary>
        NotEnoughStars = 3,
        NotEnoughRuby = 4,
        NotEnoughCompasses = 5,
        NotEnoughGoldenFeed = 6,
        NotEnoughEventShopCurrency = 7,
    }

    public ScreenType NotEnoughScreenType => _shortage.Type;

    public override LocationType? Location => _data.location;

    /// <summary>Opens the popup and returns its result. Doesn't open it if nothing is missing or the timeout is almost reached.</summary>
    public static async Task<bool> Show(Data data)
    {
        if (!data.Resources.Any())
            return true;
        if (data.ClosingTime is { IsNull: false, Passed: true })
            return false;
        return await ScreenController.Screen<NotEnoughResourcesPopup>().Show(data).WaitForResult<NotEnoughResourcesPopup, bool>();
    }

    public Task Setup(Data data)
    {
        _data = data;
        _shortage = Classify(data);
        SetTexts(_shortage.Header, _shortage.Tip);
        ShowButton.Localized(_shortage.Type == ScreenType.NotEnoughRuby ? BlastButtonText : GlobalKeys.ShowCaps);
        _bankButton.Object.Active = _shortage.IsBank;
        ShowButton.Object.Active = _shortage is { IsBank: false, Source: not null };
        UpdateData();
        Timer.SetTimeout(ref _timeoutTimer, Close, data.ClosingTime.IsNull ? null : data.ClosingTime);
        Track();
        return Task.CompletedTask;
    }

    protected internal override Task OnClose()
    {
        _timeoutTimer?.Stop();
        _timeoutTimer = null;
        return base.OnClose();
    }

    /// <summary>Determines the texts and the source by the first item in the list, since the others usually come from the same source.</summary>
    static Shortage Classify(Data data)
    {
        var first = data.FirstStack;
        Func<Task> ShowBank(BankType bank) => () => ScreenController.Screen<BankScreen>().Show(new BankScreen.Data(bank, data.location));
        if (data.IsOnce(StackType.Currency) && first.IsCurrency(CurrencyType.Money))
            return new(ScreenType.NotEnoughMoney, NotEnoughMoney, BuyMoneyTip, ShowBank(BankType.Money), IsBank: true);
        if (data.IsOnce(StackType.Currency) && first.IsCurrency(CurrencyType.Cash))
            return new(ScreenType.NotEnoughCash, NotEnoughCash, BuyCashTip, ShowBank(BankType.Cash), IsBank: true);
        if (first.specialItem is { } feed && feed.Equals(GlobalConfigs.Instance.items.goldenFeed))
            return new(ScreenType.NotEnoughGoldenFeed, NotEnoughGoldenFeed, GetGoldenFeed, ShowBank(BankType.Cash), IsBank: true);
        if (Origins.Of(first) is not { Shortage: not ScreenType.Default } origin)
            return new(ScreenType.Default, NotEnough, first.item?.category == ItemData.Category.RecycleMaterials ? BuyRecycleTip : BuyTip);
        var (header, tip) = GetTexts(origin.Shortage, first);
        return new(origin.Shortage, header, tip, origin.IsOpen ? () => origin.Show(first, needTap: true) : null);
    }

    static (LString Header, LString Tip) GetTexts(ScreenType type, ItemStack missing) => type switch
    {
        ScreenType.NotEnoughStars => (NotEnoughStars, GotoOrderboard),
        ScreenType.NotEnoughRuby => (NotEnoughRuby, GetRuby),
        ScreenType.NotEnoughCompasses =>
            (NotEnoughCompasses, missing.itemId == ArchitectureBureauData.Instance.silverCompass.itemId ? GetSilverCompass : GetGoldCompass),
        ScreenType.NotEnoughEventShopCurrency when missing.specialItem is { } item => (item.notEnoghResourcesHeader, item.notEnoughResourcesDesc),
        _ => (NotEnough, BuyTip),
    };

    void UpdateData()
    {
        bool isForSale = NotEnoughScreenType == ScreenType.Default;
        _cash = SharedUtils.GetCashCost(_data.Resources.Select(resource => resource.MissingStack));
        // The popup can't return a result during its setup. When it has opened, this method is called again.
        if (isForSale && active && _cash < 1)
        {
            CloseWithResult(true);
            return;
        }
        // The timer can't close the popup while another screen is above it, so check the time again. The rows stay visible while the popup closes.
        if (active && _data.ClosingTime is { IsNull: false, Passed: true })
            Close();
        SetRows(_data.Resources);
        BuyButton.Price = $"{_cash:N0}";
        BuyButton.Object.Active = isForSale && _cash != SharedUtils.NotForSale;
        Offer.FindMaterials(_data.Resources.Select(resource => resource.MissingStack));
        FitHeight();
    }

    async Task BuyAll()
    {
        var data = _data;
        if (!await UserGlobal.EnsureEnoughCash(_cash, withInventory: true, Location, data.ClosingTime, isSpeedup: false))
            return;
        using var busy = Lock();
        var request = new Inventory.Buy { stacks = [.. data.Resources.Select(resource => resource.MissingStack)], location = Location ?? LocationType.Main };
        // The request changes the wallet, which calls UpdateData. If all items are marked as bought by then, UpdateData closes the popup.
        data.MarkAllBought(true);
        bool isBought = false;
        try
        {
            isBought = await UserGlobal.SendRequestIfEnough(_cash, request, Location, needConfirm: false);
        }
        finally
        {
            if (!isBought)
                data.MarkAllBought(false);
        }
        if (!isBought)
            CloseWithResult(false);
    }

    async Task GoToSource()
    {
        var source = _shortage.Source!;
        CloseWithResult(false);
        await source();
    }

    void Track()
    {
        var missing = NotEnoughScreenType switch
        {
            ScreenType.NotEnoughCash => AnalyticsEvent.OpenCurrencyBuy(CurrencyType.Cash, Location),
            ScreenType.NotEnoughMoney => AnalyticsEvent.OpenCurrencyBuy(CurrencyType.Money, Location),
            _ => AnalyticsEvent.OpenResourceBuy(_data.Resources.Select(resource => resource.Stack), Location),
        };
        missing.ClientTrack();
    }

    /// <summary>What the popup shows for a kind of missing items.</summary>
    /// <param name="Type">The kind of items. Only those of the default kind can be bought here.</param>
    /// <param name="Source">Takes the player to the source of the items. Null if there is none to show.</param>
    readonly record struct Shortage(ScreenType Type, LString Header, LString Tip, Func<Task>? Source = null, bool IsBank = false);

    /// <summary>The items that the player needs.</summary>
    public sealed class Data
    {
        readonly List<INeedItemResource> _resources;

        /// <param name="stacks">The items with the amounts that are needed.</param>
        /// <param name="withInventory">Whether to subtract what the player already has. If false, the whole amounts are missing.</param>
        /// <param name="location">Where the player is, for analytics.</param>
        /// <param name="timeout">The time from which the player no longer needs the items. <see cref="Timestamp.Null"/> if there is none.</param>
        public Data(IEnumerable<ItemStack> stacks, bool withInventory, LocationType? location = null, Timestamp timeout = default)
        {
            _resources = [.. stacks.Where(stack => stack.exists)
                .Select(stack => withInventory ? new NeedItemWithInventoryResource(stack) : new DefaultNeedItemResource(stack))];
            this.location = location;
            this.timeout = timeout;
        }

        public LocationType? location { get; }

        public Timestamp timeout { get; }

        /// <summary>The time at which the popup closes: shortly before <see cref="timeout"/>, or null if there is none.</summary>
        public Timestamp ClosingTime => timeout.IsNull ? timeout : timeout - LastMoment;

        /// <summary>All items of which the player doesn't have enough yet.</summary>
        public IEnumerable<INeedItemResource> Resources => _resources.Where(resource => resource.Missing > 0);

        public ItemStack FirstStack => _resources.Count > 0 ? _resources[0].Stack : ItemStack.None;

        /// <summary>Returns whether the player needs only one kind of item, and this item has the given type.</summary>
        public bool IsOnce(StackType type) => _resources.Count == 1 && FirstStack.stackType == type;

        public void MarkAllBought(bool bought) => _resources.ForEach(resource => resource.Bought = bought);
    }
}
