using Corvane.Services;
using Corvane.Town;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the market, with one offer in each stall. All offers are replaced after some time.</summary>
public sealed class MarketScreen : GoodsScreen, IScreenSetup
{
    static readonly Lkey Header = "Market";

    // The desk shows these texts. They stay here, because the name of the class is part of their keys.
    internal static readonly Lkey NewGoodsIn = "New goods in";
    internal static readonly Lkey Now = "Now";

    /// <summary>The width of the column at the left with the shopkeeper, in UI units.</summary>
    const float KeeperWidth = 506;

    readonly Figure _keeper = new(App.Assets.Get<Sprite>("jeff"), 880);
    readonly MarketDesk _desk;
    readonly MarketList _slotsList = new();

    /// <summary>The number of stalls at the last update.</summary>
    int _slotCount;

    /// <summary>The indices of the offers that were already reported to analytics.</summary>
    readonly HashSet<int> _trackedSlots = [];

    public MarketScreen()
    {
        _desk = new(this);
        // The shopkeeper stands behind the desk. The lower part of the picture is outside the screen.
        _keeper.OnFloor(244, -96);
        // Stalls that are scrolled to the left disappear behind this post. Both of its ends are outside the screen.
        var post = new BlockShape(Palette.Wood, 12, 8).Drawn();
        var leftEdge = new Anchor(Vector2.Zero, new(0, 1), Vector2.Zero);
        Body.Add(
            _slotsList.In(Anchor.Fill, new(KeeperWidth, 100, 0, 14)),
            post.Sized(26).In(leftEdge, new(KeeperWidth - 22, -20, 0, -20)),
            _keeper,
            _desk.Sized(436, 278).In(Anchor.BottomLeft, new(34, 0, 0, 26)),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            Barn,
            CreateCloseButton());
        _slotsList.Clicked = (card, index) => OnSlotClick(card, index).Forget();
        _slotsList.scroll.OnAreaChanged += () =>
        {
            // While the screen opens, the stalls can still have the offers of the last visit.
            if (active)
                TrackOffers();
        };
        SubscribeWhenActive(UpdateView).To<Market>();
    }

    public override ScreenType screenType => ScreenType.Market;

    /// <summary>Whether there are offers that the player hasn't seen yet.</summary>
    public static bool HasNewOffers => Module.updated > GameTime.CorrectPastTime(Storage.Player().updated);

    public static int SpeedupCashCost => SharedUtils.GetSpeedupCashCost(Module.UpdateTime, SpeedupType.Market);

    /// <summary>The button with which the player pays diamonds to replace all offers immediately.</summary>
    public BlockButton SpeedupButton => _desk.SpeedupButton;

    /// <summary>The label with the time until the offers are replaced.</summary>
    public UIComponent TimeLeft => _desk.TimeLeft;

    public IEnumerable<MarketSlotView> Stalls => _slotsList.GetVisibleViews();

    static Market Module => Market.InstanceReadonly;

    public async Task Setup()
    {
        _keeper.Person = await App.Assets.LoadAsync<Sprite>("jeffFigure");
        await MarketEntityBehaviour.RefreshOffers();
    }

    protected override void OnOpening()
    {
        GameScenePlayerCity.Get()?.GetSlot<MarketEntityBehaviour>()?.slotData.sounds?.dialogEvent?.PlayOnceInDefault();
        _slotCount = Module.slots?.Length ?? 0;
        BeginWithFirstOffer();
    }

    protected internal override async Task OnActivate(bool push)
    {
        if (push)
            AnalyticsEvent.Create(DetailType.OpenMarketWindow).ClientTrack();
        await base.OnActivate(push);
        if (push)
            MarketTutorial.Start().Forget();
    }

    /// <summary>Shows the current offers, which then count as seen. Called when the screen becomes the top one, and when the market changes.</summary>
    void UpdateView()
    {
        var slots = Module.slots ?? [];
        bool hasNewOffers = HasNewOffers, hasBoughtStall = slots.Length > _slotCount;
        _slotsList.SetData([.. slots.Select((offer, index) => new MarketSlotView.Data(offer, index)), new(null, slots.Length, addSlot: true)]);
        _desk.UpdateView();
        _slotCount = slots.Length;
        if (hasNewOffers)
            BeginWithFirstOffer();
        else if (hasBoughtStall)
            // The new stall is at the right end.
            _slotsList.scroll.Value = new(1, 0);
        TrackOffers();
        Storage.Player().updated = Timestamp.Now;
    }

    /// <summary>Scrolls to the first stall. From now on, all offers can be reported to analytics again.</summary>
    void BeginWithFirstOffer()
    {
        _trackedSlots.Clear();
        _slotsList.scroll.Value = default;
    }

    /// <summary>Reports the visible offers to analytics, each of them only once.</summary>
    void TrackOffers()
    {
        int lines = _slotsList.lineCount;
        foreach (var (card, index) in _slotsList.GetVisibleViewIndex())
            if (card.data.offer is { } offer && _trackedSlots.Add(index))
                // The index runs down each column. Analytics count columns from the left and rows from the bottom, both from 1.
                AnalyticsEvent.ViewMarketItem(offer, 1 + index / lines, lines - index % lines).ClientTrack();
    }

    /// <summary>Buys what the player has clicked: an offer or, in the place after the last stall, another stall.</summary>
    async Task OnSlotClick(MarketSlotView card, int index)
    {
        if (Locked || card.data is { offer: null, addSlot: false })
            return;
        SoundConfig.C.defaultButtonClick.PlayOnceInUI();
        var purchase = new MarketPurchase(this, card.Rect.ScreenAt(.5f, .5f));
        if (card.data.offer is { } offer)
            await purchase.BuyOffer(offer, index);
        else
            await purchase.BuyStall();
    }

    sealed class Storage : LocalStorage.LocalStorageData<MarketScreen, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The time at which the player last looked at the offers.</summary>
        public Timestamp updated;
    }
}
