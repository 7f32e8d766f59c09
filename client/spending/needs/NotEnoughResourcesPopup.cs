using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Lists the items that the player lacks. Sells all of them together, or takes the player to their source.</summary>
/// <remarks>
/// The result is true if nothing is missing any more: <c>if (await NotEnoughResourcesPopup.Show(new(cost, withInventory: true))) …</c>
/// This part contains the purchase. The other part chooses the texts and the source for each kind of items.
/// </remarks>
public sealed partial class NotEnoughResourcesPopup : NeedsPopup, IScreenSetup<NotEnoughResourcesPopup.Data>
{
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

    public BlockButton BuyButton { get; }

    /// <summary>Takes the player to the source of the missing items.</summary>
    public BlockButton ShowButton { get; }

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

    /// <summary>The items that the player needs.</summary>
    public sealed class Data
    {
        /// <summary>How long before the timeout the popup closes.</summary>
        static readonly Duration LastMoment = new(2);

        readonly List<INeedItemResource> _resources;

        /// <param name="withInventory">Whether to subtract what the player already has. If false, the whole amounts are missing.</param>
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

        /// <summary>The first item that the player needs, even if it isn't missing.</summary>
        public ItemStack FirstStack => _resources.Count > 0 ? _resources[0].Stack : ItemStack.None;

        /// <summary>Returns whether the player needs only one kind of item, and this item has the given type.</summary>
        public bool IsOnce(StackType type) => _resources.Count == 1 && FirstStack.stackType == type;

        /// <summary>Sets whether all items count as bought, and so aren't missing any more.</summary>
        public void MarkAllBought(bool bought) => _resources.ForEach(resource => resource.Bought = bought);
    }
}
