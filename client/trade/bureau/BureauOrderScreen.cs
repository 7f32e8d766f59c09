using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the bureau's desk. The player completes a series of orders within a time limit, and gets a chest for it.</summary>
/// <remarks>Then there is a pause until the next series, which the player can skip for diamonds.</remarks>
public sealed class BureauOrderScreen : PurseScreen, IScreenSetup
{
    // The card shows these texts. They stay here, because the name of the class is part of their keys.
    internal static readonly Lkey<LString> TimerText = "[0] needs your help. Time left:";
    internal static readonly Lkey DrawingPlans = "William is drawing new plans. Next orders in:";

    static readonly Lkey Header = "William's Desk";
    static readonly Lkey HandOver = "Hand over";
    static readonly Lkey Now = "Now";

    readonly BureauOrderScenery _scenery = new();
    readonly BureauOrderCard _card;
    readonly BureauOrderDelivery _delivery;
    readonly MessageTooltip _rewardTooltip = new() { position = TooltipPosition.Left };

    public BureauOrderScreen()
    {
        CompleteButton = CreateButton(Tone.Leaf, HandOver, OnClickComplete);
        SpeedupButton = CreateButton(Tone.Plum, Now, OnClickSpeedup);
        SpeedupButton.Icon = "cash";
        _card = new(CompleteButton, SpeedupButton);
        _delivery = new(this, _card, _scenery);
        var tip = new RoundButton(Tone.Sky, "info") { Clicked = () => ScreenController.Screen<BureauOrderTipScreen>().Show().Forget() };
        ProgressView.Add(CreateChestButton().Sized(200, 220).On(Anchor.Top, y: -80));
        const float cardWidth = 592, cardRight = 40;
        Body.Add(
            _scenery.In(Anchor.Fill),
            // The progress bar is narrower than its view, so the view may overlap the card.
            ProgressView.In(Anchor.TopRight, new(0, 330, cardRight + cardWidth - 8, 0)),
            _card.Sized(cardWidth, 760).In(Anchor.TopRight, new(0, 150, cardRight, 0)),
            new PierShape(44).Drawn().Sized(height: 120).In(Anchor.FillBottom),
            new TitleBoard("", minWidth: 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            new StorageCount().In(Anchor.TopRight, new(0, PurseTop, PurseRight + PurseWidth, 0)),
            CreateCompassCounters().Sized(390, 64).In(Anchor.TopRight, new(0, 104, PurseRight, 0)),
            CreateCloseButton(),
            new Row { Gap = 16, Children = [tip, ShowButton] }.In(Anchor.BottomLeft, new(32, 0, 0, 26)),
            _rewardTooltip);
        SubscribeWhenActive(() => _card.UpdateItems(Module.order)).To<Perks>().To<Inventory>();
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameSceneBureau.TimerComplete>(_ => OnTimerComplete().Forget()));
        FollowWhileEnabled(() => VornSchedule.EachSecond(_card.UpdateTime));
    }

    public override ScreenType screenType => ScreenType.BureauOrder;

    /// <summary>Whether there is a series of orders that the player hasn't seen yet. Each series ends later than the one before.</summary>
    public static bool HasNewOrder => Module.endTime > Storage.Player().lastEndTime;

    public BlockButton CompleteButton { get; }

    /// <summary>The button with which the player pays diamonds to start the next series of orders immediately.</summary>
    public BlockButton SpeedupButton { get; }

    /// <summary>The button that leads the player to the building of the architecture bureau, where chests are sold.</summary>
    public RoundButton ShowButton { get; } =
        new(Tone.Sky, "map") { Clicked = () => GameScenePlayerCity.Get()?.ShowRandomSlot<ArchitectureBureauEntityBehaviour>() };

    public BureauOrderProgressView ProgressView { get; } = new(height: 542);

    public SimpleList RequiredList => _card.RequiredList;

    static ArchitectureBureau Module => ArchitectureBureau.InstanceReadonly;

    /// <summary>The order that the player can complete now. Null in the pause between two series, and before the first one.</summary>
    static ArchitectureBureau.Order? CurrentOrder => Module.IsCooldown ? null : Module.order;

    public async Task Setup()
    {
        // The tutorial needs an order, so the next series of orders starts immediately.
        if (Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau) && CurrentOrder == null)
            await new ArchitectureBureau.Update();
        await UpdateView();
    }

    protected override void OnOpening() => AnalyticsEvent.Create(DetailType.OpenBureauOrderWindow, LocationType.Main).ClientTrack();

    protected internal override Task OnActivate(bool push)
    {
        var done = base.OnActivate(push);
        SoundConfig.C.bureauOrderCooldownTimer.PlayWhileInUI(() => active && Module.IsCooldown);
        return done;
    }

    protected override void Arrange() => _scenery.Arrange(ScreenWidth);

    static BlockButton CreateButton(Tone tone, Lkey text, Func<Task> clicked) =>
        new BlockButton(tone, radius: 30) { FontSize = 44, IgnoresDoubleClicks = true, Clicked = () => clicked().Forget() }.Localized(text);

    /// <summary>Creates an invisible button for the chest above the progress bar. It opens the tooltip about the chest.</summary>
    Panel CreateChestButton()
    {
        var chest = new Panel { With = [new TouchArea()] };
        chest.Object.Add(new Button { Clicked = () => _rewardTooltip.Show(chest.Rect, ArchitectureBureauData.Instance.ordersReward.description) });
        return chest;
    }

    /// <summary>Creates the counters for compasses. They appear only when the player gets some.</summary>
    static Row CreateCompassCounters()
    {
        // Other counters must not use this space, even while it is empty.
        var counters = new Row { Gap = 46, With = [new KeptClear()] };
        foreach (var compass in ArchitectureBureauData.Instance.Compasses)
            counters.Add(new TemporaryCount(ItemStack.SpecialItem(compass, 1), width: 170));
        return counters;
    }

    /// <summary>Shows the current order, or the countdown to the next series of orders.</summary>
    async Task UpdateView()
    {
        Storage.Player().lastEndTime = Module.endTime;
        ProgressView.Setup();
        var order = CurrentOrder;
        _card.Show(order);
        await _scenery.Show(order);
    }

    /// <summary>Updates the screen when a series of orders, or the pause after it, has ended. If an order is being completed, waits for that first.</summary>
    async Task OnTimerComplete()
    {
        await Wait.Until(() => !Locked || IsDestroyed);
        if (IsDestroyed || !opened)
            return;
        // The new button appears in the place of the old one, so a late click on the old one would hit it.
        this.IgnoreSecondClick().Forget();
        await UpdateView();
    }

    async Task OnClickComplete()
    {
        if (Locked || CurrentOrder is not { } order)
            return;
        using var busy = Lock();
        bool hasItems = await UserGlobal.EnsureEnough(order.required, LocationType.BureauOrder, timeout: Module.endTime);
        // The series may have ended while the player was buying missing items.
        if (!hasItems || CurrentOrder != order)
            return;
        await _delivery.Complete(order);
        await UpdateView();
    }

    /// <summary>Lets the player pay diamonds to start the next series of orders.</summary>
    /// <remarks>A double click pays only once, and doesn't hit the button that replaces this one.</remarks>
    Task OnClickSpeedup() => this.PayOnce(async () =>
    {
        if (!Module.IsCooldown)
            return false;
        var end = Module.CooldownTime;
        int cash = SharedUtils.GetSpeedupCashCost(end);
        bool isPaid = await UserGlobal.SendRequestIfEnough(cash, new ArchitectureBureau.SpeedupCooldown { cash = cash }, LocationType.BureauOrder, end);
        if (!isPaid)
            return false;
        await UpdateView();
        return true;
    });

    sealed class Storage : LocalStorage.LocalStorageData<BureauOrderScreen, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The end time of the last series of orders that the player has seen.</summary>
        public Timestamp lastEndTime;
    }
}
