using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the market, with one offer in each stall. All offers are replaced after some time.</summary>
public sealed class MarketScreen : PurseScreen, IScreenSetup, IDropTargetProvider
{
    static readonly Lkey Header = "Market";
    static readonly Lkey NewGoodsIn = "New goods in";
    static readonly Lkey Now = "Now";

    /// <summary>The width of the column at the left with the shopkeeper, in UI units.</summary>
    const float KeeperWidth = 506;

    readonly StorageCount _storage = new();
    readonly Figure _keeper = new(App.Assets.Get<Sprite>("jeff"), 880);
    readonly MarketList _slotsList = new();
    readonly TimeLabel _time = new("", Palette.Cocoa, 46);

    /// <summary>The indices of the offers that were already reported to analytics.</summary>
    readonly HashSet<int> _trackedSlots = [];

    /// <summary>The number of stalls at the last update.</summary>
    int _slotCount;

    bool _onOpenAnalyticSended;

    public MarketScreen()
    {
        SpeedupButton = new BlockButton(Tone.Plum)
        {
            Icon = "cash",
            FontSize = 36,
            IgnoresDoubleClicks = true,
            Clicked = () => Speedup().Forget()
        }.Localized(Now);
        var desk = new Column
        {
            Gap = 10,
            Align = new(.5f),
            Padding = new(0, 0, 0, 12),
            With = [new ShapeImage { Shape = new WoodPanelShape() }],
            Children = [Lettering.Plain("", 30, Palette.Mocha).Localized(NewGoodsIn), _time, SpeedupButton.Sized(340, 84)]
        };
        _keeper.Rect.Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) };
        _keeper.Rect.Position = new(244, -96);
        _slotsList.Clicked = (card, index) => OnSlotClick(card, index).Forget();
        _slotsList.scroll.OnAreaChanged += () =>
        {
            if (active)
                TrackOffers();
        };
        // Stalls that are scrolled to the left disappear behind this post.
        var post = new BlockShape(Palette.Wood, 12, 8).Drawn();
        Body.Add(
            _slotsList.In(Anchor.Fill, new(KeeperWidth, 100, 0, 14)),
            post.Sized(26).In(new(Vector2.Zero, new(0, 1), Vector2.Zero), new(KeeperWidth - 22, -20, 0, -20)),
            _keeper,
            desk.Sized(436, 278).In(Anchor.BottomLeft, new(34, 0, 0, 26)),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _storage.In(Anchor.TopRight, new(0, PurseTop, PurseRight + PurseWidth, 0)),
            CreateCloseButton());
        SubscribeWhenActive(UpdateView).To<Market>();
        FollowWhileEnabled(() => VornSchedule.EachSecond(ShowTime));
    }

    public override ScreenType screenType => ScreenType.Market;

    /// <summary>Whether there are offers that the player hasn't seen yet.</summary>
    public static bool HasNewOffers => Market.InstanceReadonly.updated > GameTime.CorrectPastTime(Storage.Player().updated);

    public static int SpeedupCashCost => SharedUtils.GetSpeedupCashCost(Module.UpdateTime, SpeedupType.Market);

    /// <summary>The button with which the player pays diamonds to replace all offers immediately.</summary>
    public BlockButton SpeedupButton { get; }

    /// <summary>The label with the time until the offers are replaced.</summary>
    public UIComponent TimeLeft => _time;

    public IEnumerable<MarketSlotView> Stalls => _slotsList.GetVisibleViews();

    static Market Module => Market.InstanceReadonly;

    /// <summary>Returns the barn's counter on this screen for items, and null for other rewards.</summary>
    IDropTarget? IDropTargetProvider.GetDropTarget(ItemStack stack) => _storage.IsTarget(stack) ? _storage : null;

    public async Task Setup()
    {
        _keeper.Person = await App.Assets.LoadAsync<Sprite>("jeffFigure");
        await MarketEntityBehaviour.RefreshOffers();
    }

    protected override void OnOpening()
    {
        GameScenePlayerCity.Get()?.GetSlot<MarketEntityBehaviour>()?.slotData.sounds?.dialogEvent?.PlayOnceInDefault();
        _slotCount = Module.slots?.Length ?? 0;
        _trackedSlots.Clear();
        _onOpenAnalyticSended = false;
        _slotsList.scroll.Value = default;
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            MarketTutorial.Start().Forget();
    }

    void UpdateView()
    {
        var slots = Module.slots ?? [];
        bool isNew = HasNewOffers;
        // From now on, the player counts as having seen these offers, so HasNewOffers is false.
        Storage.Player().updated = Timestamp.Now;
        if (isNew)
            _trackedSlots.Clear();
        _slotsList.SetData([.. slots.Select((offer, index) => new MarketSlotView.Data(offer, index)), new(null, slots.Length, addSlot: true)]);
        ShowTime();
        // Scrolls to the first of the new offers, or to the stall that the player has just bought, which is the last one.
        if (isNew)
            _slotsList.scroll.Value = default;
        else if (slots.Length > _slotCount)
            _slotsList.scroll.Value = new(1, 0);
        _slotCount = slots.Length;
        TrackOffers();
    }

    void ShowTime()
    {
        bool isWaiting = !Module.UpdateTime.Passed;
        SpeedupButton.Interactable = isWaiting;
        if (isWaiting)
            SpeedupButton.ShowSpeedupCost(SpeedupCashCost);
        _time.Text = (isWaiting ? Module.UpdateTime.TimeLeft : Duration.Zero).GetFormatter().Countdown;
    }

    /// <summary>Reports to analytics that the player has opened the market, and which offers are visible. Reports each of them only once.</summary>
    void TrackOffers()
    {
        if (!_onOpenAnalyticSended)
            AnalyticsEvent.Create(DetailType.OpenMarketWindow).ClientTrack();
        _onOpenAnalyticSended = true;
        foreach (var (card, index) in _slotsList.GetVisibleViewIndex())
        {
            if (card.data.offer == null || !_trackedSlots.Add(index))
                continue;
            // The index runs down each column. Analytics count columns from the left and rows from the bottom, both from 1.
            int lines = _slotsList.lineCount;
            AnalyticsEvent.ViewMarketItem(card.data.offer, 1 + index / lines, lines - index % lines).ClientTrack();
        }
    }

    Task Speedup() => this.PayOnce(() =>
    {
        int cash = SpeedupCashCost;
        return UserGlobal.SendRequestIfEnough(
            cash, new Market.SpeedupUpdate { cash = cash }, LocationType.Market, Module.UpdateTime, speedupType: SpeedupType.Market);
    });

    async Task OnSlotClick(MarketSlotView card, int index)
    {
        if (Locked || card.data is { offer: null, addSlot: false })
            return;
        SoundConfig.C.defaultButtonClick.PlayOnceInUI();
        var position = card.Rect.ScreenAt(.5f, .5f);
        if (card.data.offer is not { } offer)
        {
            await this.PayOnce(() => AddStall(position));
            return;
        }
        using var busy = Lock();
        await Buy(offer, index, position);
    }

    async Task<bool> AddStall(Vector2 position)
    {
        int cash = Module.NextSlotCost;
        if (!await UserGlobal.SendRequestIfEnough(cash, new Market.PurchaseSlot(), LocationType.Market))
            return false;
        DropSystem.FlyPayment([ItemStack.Cash(cash)], position, this);
        return true;
    }

    async Task Buy(MarketOffer offer, int index, Vector2 position)
    {
        // The player confirms special offers in a screen of their own. Their items fit into the barn even if it is full.
        bool isSpecial = offer.type == MarketGeneratorType.Special;
        var renewed = Module.updated;
        bool isAgreed = isSpecial ? await Confirm(offer) : await UserGlobal.EnsureEnoughStorageSpace(offer.reward, LocationType.Market);
        if (!isAgreed)
            return;
        bool canPay = await UserGlobal.EnsureEnough(offer.cost, LocationType.Market, needConfirm: !isSpecial);
        // The offers may have been replaced while the player was deciding.
        if (!canPay || Module.updated != renewed)
            return;
        offer.cost.PlaySpendResources();
        DropSystem.FlyPayment(offer.cost, position, this);
        var response = await new Market.BuyOffer { index = index };
        DropSystem.Drop(response.rewards ?? [], position, this);
    }

    static async Task<bool> Confirm(MarketOffer offer) =>
        await ScreenController.Screen<MarketSpecialOfferScreen>().Show(offer).WaitForResult<MarketSpecialOfferScreen, bool>();

    sealed class Storage : LocalStorage.LocalStorageData<MarketScreen, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The time at which the player last looked at the offers.</summary>
        public Timestamp updated;
    }
}
