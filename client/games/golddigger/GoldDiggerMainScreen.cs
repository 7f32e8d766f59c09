using Corvane.Events;
using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Services;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>The main screen of the digging event: the field, its main reward and a list of its other rewards.</summary>
/// <remarks>The part GoldDiggerMainScreen.Finds.cs shows what the player has dug up. The player can't leave the field before a main reward was shown.</remarks>
public sealed partial class GoldDiggerMainScreen : UIScreen, IScreenSetup<GoldDiggerEventBehavior>
{
    static readonly Lkey Shop = "Stall", NextField = "New meadow";
    static readonly Lkey digTip = "Click the grass to dig. The headline is ready, the find isn't.",
        nextFieldTip = "Start a new meadow, or dig on here. I have film for both.";

    /// <summary>All parts of the screen, which are made smaller together in narrow windows.</summary>
    readonly Panel _sheet = new() { Rect = { Anchor = Anchor.Center, Size = new(1920, 1080) } };
    readonly TitleBoard _title = new("", 48, 340);
    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);

    /// <summary>The number of cells where the player has dug, and the number of all cells with rewards.</summary>
    readonly Label _received = Lettering.Plain("", 30);

    readonly EventCurrencyRenderer _shovels = new();
    readonly GoldDiggerRewardsView _rewards;
    readonly MainRewardTooltip _mainRewardTooltip = new();
    readonly EventShopTabNotificationRenderer _shopNews = new();
    readonly Figure _ray = new(App.Assets.Get<Sprite>("ray"), 370);
    readonly Label _tip = Lettering.Sentence("", 28).WrappedAt(236);
    readonly Bubble _speech;
    GoldDiggerEventBehavior _promo = null!;

    public GoldDiggerMainScreen()
    {
        Field = new(this);
        MainReward = new()
        {
            IsPaid = () => _promo is { Progress.finishedField: true },
            OnClick = (target, item) => _mainRewardTooltip.Show(target, item, Progress.MainRewardCost).Forget()
        };
        _rewards = new(MainReward, NextFieldButton, ShowRewards);
        TipsButton.Clicked = () => LeaveFieldFor(() => _promo.ShowTipsScreen()).Forget();
        ShopButton.Clicked = () => LeaveFieldFor(() => ScreenController.Screen<GoldDiggerShopScreen>().Show(_promo).Forget()).Forget();
        ShopButton.Add(_shopNews.On(Anchor.TopRight, 8, 8));
        NextFieldButton.Clicked = () => ActivateNextField().Forget();
        _speech = new(_tip) { TailFrom = new(1, .5f), Padding = new(30, 20) };
        var heading = new Row { Gap = 26, Align = new(0, .5f), Children = [_title, new Pill(52, _timer), new Pill(52, Icons.Inline("grass", 56), _received)] };
        _sheet.Add(
            Field.In(Anchor.TopLeft, new(24, 126, 0, 0)),
            heading.Sized(height: 86).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            CreateSide().In(Anchor.TopRight, new(0, 26, 40, 0)),
            _mainRewardTooltip);
        Children = [new ShapeImage { Shape = new MeadowShape() }.In(Anchor.Fill), _sheet];
        AddPlants();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public GoldDiggerFieldView Field { get; }

    public UIComponent RewardsRoot => _rewards.Frame;

    public MainRewardView MainReward { get; }

    public BlockButton ShopButton { get; } = new BlockButton(Tone.Honey) { Icon = "market", FontSize = 36, IgnoresDoubleClicks = true }.Localized(Shop);

    public BlockButton NextFieldButton { get; } = new BlockButton(Tone.Leaf) { FontSize = 38, IgnoresDoubleClicks = true }.Localized(NextField);

    public RoundButton TipsButton { get; } = new(Tone.Sky, "help") { IgnoresDoubleClicks = true };

    GoldDiggerEventProgress Progress => _promo.Progress!;

    public async Task Setup(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        promo.Ended.Follow(this, ShowEnd);
        await ScoopView.Load();
        _title.Localized(promo.Data.caption);
        _ray.Person = await App.Assets.LoadAsync<Sprite>((promo.Data.tutorialCharacter ?? GlobalConfigs.Instance.characters.ray).full.guid);
        if (promo.TimeRange is { passed: false } range)
            _timer.Localized(new LTimeLeft(range.end, isShort: true));
        _rewards.ShowIcons(promo.Data.field);
        var data = promo.CreateScreenData(autoShow: false);
        await Task.WhenAll(_shovels.Setup(data), _shopNews.Setup(data));
        ShowRewards(showMainRewards: true);
        UpdateView(redraw: true);
        // The player may have closed the game without taking a main reward that can already be paid for.
        TryOpenMainRewardScreen().Forget();
    }

    /// <summary>Ends all digging animations early, then closes the screen. If the player has found a main reward, the screen stays open and shows it.</summary>
    public override void Close() => LeaveFieldFor(() =>
    {
        // At the end of the event, the screen is locked, and closes by itself after the results.
        if (!Locked)
            base.Close();
    }).Forget();

    /// <summary>Shows either the main reward of the field or the list of its other rewards.</summary>
    public void ShowRewards(bool showMainRewards)
    {
        _rewards.OpenTab(showMainRewards);
        UpdateRewardsView();
    }

    /// <summary>Ends all digging animations early, then opens the screen where the player can get shovels.</summary>
    public async Task<PurchaseResult?> TryOpenShovelsScreen()
    {
        bool canLeave = await EndDigging();
        if (!canLeave)
            return null;
        return await ScreenController.Screen<GoldDiggerShovelsScreen>().Show(_promo).WaitForResult<GoldDiggerShovelsScreen, PurchaseResult?>();
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (!_promo.IsOpen)
            return;
        if (!push)
            // The screen that was above this one may have changed the progress.
            UpdateView(redraw: false);
        GoldDiggerEventTutorial.StartGameTutorial(_promo.Data, this).Forget();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Hides the character Ray during tutorials, because tutorials can show him, too.
        OwnWhileEnabled(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => ShowRay()));
        ShowRay();
    }

    protected override void Arrange() => _sheet.Object.Scale = new(FitWidth(1920));

    /// <summary>Creates the column beside the field: the shovels and round buttons, then the rewards, and at the bottom Ray with his stall.</summary>
    Panel CreateSide()
    {
        const float rewardsTop = 114;
        return new Panel
        {
            Children =
            [
                _shovels.In(Anchor.TopLeft, new(20, 0, 0, 0)),
                new Row { Gap = 20, Children = [TipsButton, RoundButton.Close(Close)] }.In(Anchor.TopRight, new(0, 0, -18, 0)),
                _rewards.In(Anchor.TopLeft, new(0, rewardsTop, 0, 0)),
                _ray.In(Anchor.BottomRight, new(0, 0, -85, -4)),
                _speech.In(Anchor.TopLeft, new(-14, rewardsTop + GoldDiggerRewardsView.Height + 20, 0, 0)),
                ShopButton.Sized(240, 96).In(Anchor.BottomLeft)
            ]
        }.Sized(GoldDiggerRewardsView.Width, 1020);
    }

    void AddPlants()
    {
        FrontView.AddTo(_sheet, "linden1", 1290, 262, 190).Forget();
        FrontView.AddTo(_sheet, "flowers1", 1180, 236, 50).Forget();
        FrontView.AddTo(_sheet, "bush", 1230, 1046, 80).Forget();
        FrontView.AddTo(_sheet, "flowers3", 1120, 1040, 50).Forget();
    }

    void ShowRay() => _ray.Object.Active = _speech.Object.Active = !TutorialSystem.active;

    /// <summary>Ends all digging animations early, then opens another screen. Does nothing if a main reward must be shown first.</summary>
    async Task LeaveFieldFor(Action openScreen)
    {
        bool canLeave = await EndDigging();
        if (canLeave)
            openScreen();
    }

    async Task ActivateNextField()
    {
        if (!Progress.CanActivateNextField || Field.Locked)
            return;
        using var busy = Field.Lock();
        bool isActivated = await _promo.Send(new Promotions.GoldDiggerActivateNextField { eventData = _promo.Data });
        if (isActivated)
            UpdateView(redraw: true);
    }

    /// <summary>Shows the results of the event, then closes this screen.</summary>
    async Task ShowEnd()
    {
        using (Lock())
        {
            bool isOpen = await PromoEnd.Uncover(this);
            if (!isOpen)
                return;
            await Field.DropDiggingRewards();
            // If the player has just dug up a main reward, it is shown before the results of the event.
            while (Field.NeedShowMainRewardScreen && !IsDestroyed)
                await 0f;
            await (_promo.CheckPromoFinish() ?? Task.CompletedTask);
        }
        if (!IsDestroyed)
            base.Close();
    }

    /// <summary>Updates everything that depends on the progress.</summary>
    /// <param name="redraw">Whether to create the tiles of the field anew, too. Needed only if the field itself has changed.</param>
    void UpdateView(bool redraw)
    {
        bool canGoOn = Progress.CanActivateNextField;
        NextFieldButton.Object.Active = canGoOn;
        _tip.Localized(canGoOn ? nextFieldTip : digTip);
        if (redraw)
            Field.SetData(_promo);
        UpdateRewardsView();
    }
}
