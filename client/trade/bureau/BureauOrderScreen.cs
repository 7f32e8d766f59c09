using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the bureau's desk. The player completes a series of orders within a time limit, and gets a chest for it.</summary>
public sealed class BureauOrderScreen : PurseScreen, IScreenSetup
{
    const float CardWidth = 592, CardHeight = 760, SheetSize = 730;

    static readonly Lkey Header = "William's Desk";
    static readonly Lkey<LString> TimerText = "[0] needs your help. Time left:";
    static readonly Lkey HandOver = "Hand over";
    static readonly Lkey DrawingPlans = "William is drawing new plans. Next orders in:";
    static readonly Lkey Now = "Now";

    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("william"), 900);
    readonly ShapeImage _sheet = new() { TakesPointers = false, Object = { Angles = new(0, 0, 1.5f) } };

    // The card shows one of these: the current order, or the pause until the next series of orders.
    readonly Panel _orderPanel, _cooldownState;

    readonly Label _orderTimerText = Lettering.Plain("", 26, Palette.Mocha).Centred(), _messageText = Lettering.Sentence("", 30);
    readonly TimeLabel _orderTimer = new("", Palette.Mocha, 34), _cooldownTimer = new("", Palette.Cocoa, 50);
    readonly SimpleList _awards = new()
    {
        prefab = () => new ItemStackView(72),
        With = [(WellShape.Butter with { Radius = 28 }).Drawn(), new Row { Gap = 50, Align = new(.5f) }]
    };
    readonly MessageTooltip _rewardTooltip = new() { position = TooltipPosition.Left };

    public BureauOrderScreen() : base(new(-122, -32))
    {
        CompleteButton = new BlockButton(Tone.Leaf, radius: 30)
        {
            FontSize = 44,
            IgnoresDoubleClicks = true,
            Clicked = () => OnClickComplete().Forget()
        }.Localized(HandOver);
        SpeedupButton = new BlockButton(Tone.Plum, radius: 30)
        {
            Icon = "cash",
            FontSize = 44,
            IgnoresDoubleClicks = true,
            Clicked = () => OnClickSpeedup().Forget()
        }.Localized(Now);
        ShowButton.Clicked = () => GameScenePlayerCity.Get()?.ShowRandomSlot<ArchitectureBureauEntityBehaviour>();
        var tip = new RoundButton(Tone.Sky, "info") { Clicked = () => ScreenController.Screen<BureauOrderTipScreen>().Show().Forget() };
        _orderPanel = CreateOrder();
        _cooldownState = CreatePause();
        var card = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 36, 9) }],
            Children = [_orderPanel.In(Anchor.Fill), _cooldownState.In(Anchor.Fill)]
        };
        ProgressView.Add(CreateRewardButton().Sized(200, 220).On(Anchor.Top, y: -80));
        Body.Add(
            _characterImage,
            _sheet,
            ProgressView.In(Anchor.TopRight, new(0, 330, 624, 0)),
            card.Sized(CardWidth, CardHeight).In(Anchor.TopRight, new(0, 150, 40, 0)),
            new PierShape(44).Drawn().Sized(height: 120).In(Anchor.FillBottom),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            new StorageCount().In(Anchor.TopRight, new(0, 32, 122 + PurseWidth, 0)),
            CreateCompassCounters().Sized(390, 64).In(Anchor.TopRight, new(0, 104, 122, 0)),
            CreateCloseButton(),
            new Row { Gap = 16, Children = [tip, ShowButton] }.In(Anchor.BottomLeft, new(32, 0, 0, 26)),
            _rewardTooltip);
        SubscribeWhenActive(ShowOrder).To<Perks>().To<Inventory>();
    }

    public override ScreenType screenType => ScreenType.BureauOrder;

    /// <summary>Whether there is a series of orders that the player hasn't seen yet.</summary>
    public static bool HasNewOrder => Module.endTime > Storage.Player().lastEndTime;

    public BlockButton CompleteButton { get; }

    /// <summary>The button with which the player pays diamonds to start the next series of orders immediately.</summary>
    public BlockButton SpeedupButton { get; }

    /// <summary>The button that leads the player to the building of the architecture bureau, where chests are sold.</summary>
    public RoundButton ShowButton { get; } = new(Tone.Sky, "map");

    public BureauOrderProgressView ProgressView { get; } = new(542);

    public SimpleList RequiredList { get; } = new() { prefab = () => new NeedItemStackFull(160), With = [new Row { Gap = 26, Align = new(.5f) }] };

    static ArchitectureBureau Module => ArchitectureBureau.InstanceReadonly;

    /// <summary>Whether there is no order to complete: the player waits for the next series, or the first one hasn't started yet.</summary>
    static bool IsPause => Module.IsCooldown || Module.order == null;

    public async Task Setup()
    {
        // The tutorial needs an order, so the next series of orders starts immediately.
        if (Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau) && IsPause)
            await new ArchitectureBureau.Update();
        await UpdateView();
    }

    protected internal override Task OnOpen()
    {
        AnalyticsEvent.Create(DetailType.OpenBureauOrderWindow, LocationType.Main).ClientTrack();
        return base.OnOpen();
    }

    protected internal override Task OnActivate(bool push)
    {
        var done = base.OnActivate(push);
        SoundConfig.C.bureauOrderCooldownTimer.PlayWhileInUI(() => active && Module.IsCooldown);
        return done;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<GameSceneBureau.TimerComplete>(_ => OnTimerComplete().Forget()));
        OwnWhileEnabled(VornSchedule.EachSecond(ShowTime));
    }

    /// <summary>Positions the picture of the character and the drawing beside it. In narrow windows, the picture is hidden.</summary>
    protected override void Arrange()
    {
        // The space that the window has beyond the usual width. It is negative in narrow windows.
        float extra = ScreenWidth - 1920;
        _characterImage.Object.Active = extra > -240;
        _characterImage.OnFoot(222 + extra / 2, 1250);
        _sheet.Sized(extra < -440 ? 560 : 640, SheetSize).On(Anchor.TopLeft, MathF.Max(780 + extra, 330), 521);
    }

    Panel CreateOrder() => new()
    {
        Children =
        [
            new Column
            {
                Gap = 14,
                Align = new(.5f, 1),
                Children =
                [
                    new Column { Align = new(.5f, 1), Children = [_orderTimerText.Sized(540, 72), _orderTimer.Sized(height: 42)] },
                    _messageText.Sized(512, 84),
                    RequiredList.Sized(540, 190),
                    _awards.Sized(520, 122)
                ]
            }.In(Anchor.Fill, new(26, 10, 26, 0)),
            AtLowerEdge(CompleteButton)
        ]
    };

    Panel CreatePause() => new()
    {
        Children =
        [
            new Column
            {
                Align = new(.5f, 1),
                Children =
                [
                    Icons.Image("paperTube", 300),
                    Lettering.Plain("", 34).Localized(DrawingPlans).Centred().Sized(500, 170),
                    _cooldownTimer
                ]
            }.In(Anchor.Fill, new(0, 40, 0, 0)),
            AtLowerEdge(SpeedupButton)
        ]
    };

    static BlockButton AtLowerEdge(BlockButton button) => button.Sized(height: 120).In(Anchor.FillBottom, new(36, 0, 36, 42));

    /// <summary>Creates an invisible button for the chest above the progress bar. It explains what the chest contains.</summary>
    Panel CreateRewardButton()
    {
        var area = new Panel();
        area.Object.Add(new Button { Clicked = () => _rewardTooltip.Show(area.Rect, ArchitectureBureauData.Instance.ordersReward.description) });
        area.Object.Add(new TouchArea());
        return area;
    }

    /// <summary>Creates the counters for compasses. They appear only when the player gets some.</summary>
    static Row CreateCompassCounters()
    {
        var bureau = ArchitectureBureauData.Instance;
        // Other counters must not use this space, even while it is empty.
        var counters = new Row { Gap = 46, With = [new KeptClear()] };
        foreach (var compass in (SpecialItemData[])[bureau.silverCompass, bureau.goldCompass])
            counters.Add(new ResourceCount(ItemStack.SpecialItem(compass, 1), 170) { Appears = ResourceCount.Appearance.WithReward });
        return counters;
    }

    /// <summary>Shows the current order, or the countdown to the next series of orders.</summary>
    async Task UpdateView()
    {
        Storage.Player().lastEndTime = Module.endTime;
        ProgressView.Setup();
        bool isPause = IsPause;
        _orderPanel.Object.Active = !isPause;
        _cooldownState.Object.Active = isPause;
        ShowOrder();
        ShowTime();
        var person = isPause ? null : Module.order?.character;
        await Task.WhenAll(ShowDrawing(isPause), ShowPerson(person));
    }

    void ShowOrder()
    {
        if (Module.order is not { } order)
            return;
        RequiredList.SetData(order.required);
        CompleteButton.SetToneFor(order.required);
        _awards.SetData(order.AwardWithPerks.WithoutUselessExperience());
    }

    void ShowTime()
    {
        if (Module.IsCooldown)
        {
            _cooldownTimer.Text = Module.CooldownTime.TimeLeft.GetFormatter().Countdown;
            SpeedupButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(Module.CooldownTime));
        }
        else
            _orderTimer.Text = Module.endTime.TimeLeft.GetFormatter().Countdown;
    }

    /// <summary>Shows a drawing, to which each completed order adds a part. The end time selects it, so that it stays the same during a series.</summary>
    /// <param name="isRolledUp">True in the pause between two series: the sheet is then empty.</param>
    async Task ShowDrawing(bool isRolledUp)
    {
        var decors = GameData.All<CitySurpriseDecorSlotData>().ToArray();
        string model = decors[Module.endTime.value % decors.Length].uiView.guid;
        await App.Assets.LoadAsync<Model>(model);
        _sheet.Shape = new BlueprintShape(isRolledUp ? "" : model, Module.completed / (float)Math.Max(Module.targetCount, 1));
    }

    /// <param name="person">The customer, or null in the pause, which shows William with the next plans.</param>
    async Task ShowPerson(CharacterData? person)
    {
        _orderTimerText.Localized(person == null ? null : TimerText[person.caption]);
        _messageText.Localized(person?.bureauMessages.At(Module.messages[person]));
        _characterImage.Person = await App.Assets.LoadAsync<Sprite>(person?.full.guid ?? "williamFigure");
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
        if (Locked || Module.order is not { } order || Module.IsCooldown)
            return;
        using var busy = Lock();
        // The series may have ended while the player was buying missing items.
        if (await UserGlobal.EnsureEnough(order.required, LocationType.BureauOrder, Module.endTime) && Module.order == order && !Module.IsCooldown)
            await Send(order);
    }

    /// <summary>Completes an order: its items fly to the drawing, its awards to the counters, and the bar fills up. Then shows the next order.</summary>
    async Task Send(ArchitectureBureau.Order order)
    {
        var awards = order.AwardWithPerks.ToLookup(stack => stack.stackType == StackType.Experience);
        order.required.PlaySpendResources();
        DropSystem.Fly(order.required, RequiredList.Rect.ScreenAt(.5f, .5f), _sheet.Rect.ScreenAt(.5f, .5f), this);
        var response = await new ArchitectureBureau.CompleteOrder();
        _orderPanel.Object.Active = false;
        DropSystem.Drop(awards[false], _awards.Rect.ScreenAt(.5f, .5f), this);
        // On the screen itself, the experience stars would be behind everything else.
        DropSystem.Drop(awards[true], _awards.Rect.ScreenAt(.5f, .5f), TooltipOverlayCanvas.Instance, skipWaiting: true);
        using var chest = response.chestReward is { Length: > 0 } reward ? new FakeStack(reward).Fly() : null;
        await Wait.RealSeconds(.5f);
        await ProgressView.PlayBarAnim(Module.completed - 1, Module.completed, chest);
        if (chest == null)
            await Wait.RealSeconds(.5f);
        // Rewards that are still visible would cover the button for the next order.
        DropSystem.FinishFlights().Forget();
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
        if (!await UserGlobal.SendRequestIfEnough(cash, new ArchitectureBureau.SpeedupCooldown { cash = cash }, LocationType.BureauOrder, end))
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
