using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;
using Corvane.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the bureau's desk. The player completes a series of orders within a time limit, and gets a chest for it.</summary>
public sealed class BureauOrderScreen : PurseScreen, IScreenSetup
{
    const float SheetWidth = 640, SheetHeight = 730, SheetTop = 156, CardWidth = 592, CardHeight = 760, BarTop = 330, BarHeight = 542;

    static readonly Lkey Header = "William's Desk";
    static readonly Lkey<LString> TimerText = "[0] needs your help. Time left:";
    static readonly Lkey HandOver = "Hand over";
    static readonly Lkey DrawingPlans = "William is drawing new plans. Next orders in:";
    static readonly Lkey Now = "Now";

    readonly Figure _characterImage = new Figure(App.Assets.Get<Sprite>("william"), 900).OnFoot(222, 1250);
    readonly ShapeImage _sheet = new() { TakesPointers = false, Object = { Angles = new(0, 0, 1.5f) } };
    readonly BureauOrderProgressView _progressView = new(BarHeight);
    readonly Panel _orderPanel = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } },
        _cooldownState = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly Label _orderTimerText = Lettering.Plain("", 26, Palette.Mocha).Centred(), _messageText = Lettering.Sentence("", 30);
    readonly TimeLabel _orderTimer = new("", Palette.Mocha, 34), _cooldownTimer = new("", Palette.Cocoa, 50);
    readonly SimpleList _required = new() { prefab = () => new NeedItemStackFull(160), With = [new Row { Gap = 26, Align = new(.5f) }] };
    readonly SimpleList _awards = new()
    {
        prefab = () => new ItemStackView(72),
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 }, TakesPointers = false }, new Row { Gap = 50, Align = new(.5f) }]
    };
    readonly Panel _card = new() { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 36, 9) }] };
    readonly MessageTooltip _rewardTooltip = new() { position = TooltipPosition.Left };
    readonly Panel _rewardButton = new();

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
        _orderPanel.Add(
            _orderTimerText.Around(CardWidth / 2, 52, 540, 72),
            _orderTimer.Around(CardWidth / 2, 108),
            _messageText.At(40, 142, 512, 84),
            _required.Around(CardWidth / 2, 322, 540, 190),
            _awards.At(36, 446, 520, 122),
            CompleteButton.At(36, 598, 520, 120));
        _cooldownState.Add(
            Icons.Image("paperTube", 300).Around(CardWidth / 2, 190),
            Lettering.Plain("", 34).Localized(DrawingPlans).Centred().Around(CardWidth / 2, 416, 500, 170),
            _cooldownTimer.Around(CardWidth / 2, 534),
            SpeedupButton.At(36, 598, 520, 120));
        _card.Add(_orderPanel, _cooldownState);
        _rewardButton.Object.Add(
            new Button { Clicked = () => _rewardTooltip.Show(_rewardButton.Rect, ArchitectureBureauData.Instance.ordersReward.description) });
        _rewardButton.Object.Add(new TouchArea());
        _progressView.Add(_rewardButton.Around(100, -80, 200, 220));

        var tip = new RoundButton(Tone.Sky, "info") { Clicked = () => ScreenController.Screen<BureauOrderTipScreen>().Show().Forget() };
        tip.Rect.Anchor = Anchor.BottomLeft;
        tip.Rect.Position = new(32, 26);
        ShowButton.Clicked = () => GameScenePlayerCity.Get()?.ShowRandomSlot<ArchitectureBureauEntityBehaviour>();
        ShowButton.Rect.Anchor = Anchor.BottomLeft;
        ShowButton.Rect.Position = new(120, 26);
        var barn = new StorageCount { Rect = { Anchor = Anchor.TopRight, Position = new(-122 - PurseWidth, -32) } };
        var bureau = ArchitectureBureauData.Instance;
        // The counters for compasses appear only when the player gets some. Until then, other counters must not use their space.
        var compasses = new Panel
        {
            With = [new Row { Gap = 46 }, new KeptClear()],
            Rect = { Anchor = Anchor.TopRight, Position = new(-122, -104), Size = new(390, 64) }
        };
        foreach (var compass in (SpecialItemData[])[bureau.silverCompass, bureau.goldCompass])
            compasses.Add(new ResourceCount(ItemStack.SpecialItem(compass, 1), 170) { ShowOnlyOnDrop = true });
        Body.Add(
            _characterImage,
            _sheet,
            _progressView,
            _card,
            new ShapeImage { Shape = new PierShape(44), TakesPointers = false, Rect = { Anchor = Anchor.FillBottom, Size = new(0, 120) } },
            new TitleBoard("", 48, 340).Localized(Header).At(32, 22),
            barn,
            compasses,
            CreateCloseButton(),
            tip,
            ShowButton,
            _rewardTooltip);
        SubscribeWhenActive(ShowOrder).To<Perks>().To<Inventory>();
    }

    public override ScreenType screenType => ScreenType.BureauOrder;

    /// <summary>Whether there is a series of orders that the player hasn't seen yet.</summary>
    public static bool HasNewOrder => Module.endTime > Storage.Player().lastEndTime;

    /// <summary>The button that hands over the required items.</summary>
    public BlockButton CompleteButton { get; }

    /// <summary>The button with which the player pays diamonds to start the next series of orders immediately.</summary>
    public BlockButton SpeedupButton { get; }

    /// <summary>The button that leads the player to the building of the architecture bureau, where chests are sold.</summary>
    public RoundButton ShowButton { get; } = new(Tone.Sky, "map");

    public BureauOrderProgressView ProgressView => _progressView;

    /// <summary>The list of the required items.</summary>
    public SimpleList RequiredList => _required;

    static ArchitectureBureau Module => ArchitectureBureau.InstanceReadonly;

    public async Task Setup()
    {
        // The tutorial needs an order, so the next series of orders starts immediately.
        if (Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau) && (Module.IsCooldown || Module.order == null))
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

    /// <summary>Positions the parts of the screen. In narrow windows, the picture of the character is hidden.</summary>
    protected override void Arrange()
    {
        float left = ScreenWidth - 1920;
        _characterImage.Object.Active = left > -240;
        _characterImage.OnFoot(222 + left / 2, 1250);
        _sheet.Around(MathF.Max(780 + left, 330), SheetTop + SheetHeight / 2, left < -440 ? 560 : SheetWidth, SheetHeight);
        _progressView.At(1096 + left, BarTop, 200, BarHeight);
        _card.At(1288 + left, 150, CardWidth, CardHeight);
    }

    /// <summary>Shows the current order, or the countdown to the next series of orders.</summary>
    async Task UpdateView()
    {
        Storage.Player().lastEndTime = Module.endTime;
        _progressView.Setup();
        bool isCooldown = Module.IsCooldown || Module.order == null;
        _orderPanel.Object.Active = !isCooldown;
        _cooldownState.Object.Active = isCooldown;
        ShowOrder();
        ShowTime();
        var person = isCooldown ? null : Module.order?.character;
        await Task.WhenAll(ShowDrawing(isCooldown), ShowPerson(person));
    }

    void ShowOrder()
    {
        if (Module.order is not { } order)
            return;
        _required.SetData(order.required);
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

    /// <summary>Shows the drawing of the current series. Each completed order adds a part of it.</summary>
    /// <param name="isRolledUp">True in the pause between two series, when there is no drawing.</param>
    async Task ShowDrawing(bool isRolledUp)
    {
        var decors = GameData.All<CitySurpriseDecorSlotData>().ToArray();
        string model = decors[Module.endTime.value % decors.Length].uiView.guid;
        await App.Assets.LoadAsync<Model>(model);
        _sheet.Shape = new BlueprintShape(isRolledUp ? "" : model, Module.completed / (float)Math.Max(Module.targetCount, 1));
    }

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

    async Task Send(ArchitectureBureau.Order order)
    {
        var awards = order.AwardWithPerks.ToLookup(stack => stack.stackType == StackType.Experience);
        order.required.PlaySpendResources();
        DropSystem.Fly(order.required, _required.Rect.ScreenAt(.5f, .5f), _sheet.Rect.ScreenAt(.5f, .5f), this);
        var response = await new ArchitectureBureau.CompleteOrder();
        _orderPanel.Object.Active = false;
        DropSystem.Drop(awards[false], _awards.Rect.ScreenAt(.5f, .5f), this);
        // On the screen itself, the experience stars would be behind everything else.
        DropSystem.Drop(awards[true], _awards.Rect.ScreenAt(.5f, .5f), TooltipOverlayCanvas.Instance, skipWaiting: true);
        using var chest = response.chestReward is { Length: > 0 } reward ? new FakeStack(reward).Fly() : null;
        await Wait.RealSeconds(.5f);
        await _progressView.PlayBarAnim(Module.completed - 1, Module.completed, chest);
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
