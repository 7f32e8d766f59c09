using Corvane.Events;
using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>The main screen of the digging event: the field, its main reward and a list of its other rewards.</summary>
public sealed partial class GoldDiggerMainScreen : UIScreen, IScreenSetup<GoldDiggerEventBehavior>
{
    const int OtherRewardsCount = 3;

    /// <summary>The left edge, the width and the inner width of the rewards panel, and the width of the tip below it, in UI units.</summary>
    const float Left = 1370, Width = 510, Inner = Width - 28, TipWidth = 236;

    static readonly Lkey Shop = "Stall", NextField = "New meadow";
    static readonly Lkey digTip = "Click the grass to dig. The headline is ready, the find isn't.",
        nextFieldTip = "Start a new meadow, or dig on here. I have film for both.";

    readonly Panel _sheet = new() { Rect = { Anchor = Anchor.Center, Size = new(1920, 1080) } };
    readonly TitleBoard _title = new("", 48, 340);
    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);
    readonly Label _received = Lettering.Plain("", 30), _tip = Lettering.Sentence("", 28);
    readonly Figure _ray = new(App.Assets.Get<Sprite>("ray"), 370);
    readonly Bubble _speech;
    readonly EventCurrencyRenderer _shovels = new();
    readonly EventShopTabNotificationRenderer _shopNews = new() { Rect = { Anchor = Anchor.TopRight with { Pivot = new(.5f) }, Position = new(-8, -8) } };
    readonly Panel _otherRewardsRoot = new(),
        _otherIcons = new() { With = [new Row { Gap = 2, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly MainRewardTooltip _mainRewardTooltip = new();
    readonly SimpleList<SimpleItemWithLimitView, SimpleItemWithLimitView.Data> _otherRewards =
        new(() => new(Badge.Check(22), 62)) { container = new Panel { With = [new Grid { CellSize = new(220, 66), Columns = 2 }] } };
    readonly BlockButton _mainRewardsButton = new(Tone.Honey) { FontSize = 30 }, _otherRewardsButton = new(Tone.Milk);
    GoldDiggerEventBehavior _promo = null!;
    bool _showMainRewards;

    public GoldDiggerMainScreen()
    {
        Field = new(this);
        MainReward = new()
        {
            IsPaid = () => _promo is { Progress.finishedField: true },
            OnClick = (target, item) => _mainRewardTooltip.Show(target, item, Progress.MainRewardCost).Forget()
        };
        TipsButton.Clicked = () => ShowTipsScreen().Forget();
        ShopButton.Clicked = () => OpenShop().Forget();
        NextFieldButton.Clicked = () => ActivateNextField().Forget();
        _mainRewardsButton.Clicked = () => ShowRewards(true);
        _otherRewardsButton.Clicked = () => ShowRewards(false);
        _otherRewardsButton.Put(_otherIcons);
        ShopButton.Object.AddChild(_shopNews);
        _otherRewardsRoot.Add(_otherRewards.container.At(22, 14, Inner - 44, 340));

        _tip.MaxWidth = TipWidth;
        _speech = new(_tip) { TailFrom = new(1, .5f), Padding = new(30, 20) };
        RewardsRoot = new WoodPanel();
        ((WoodPanel)RewardsRoot).Content.Add(
            MainReward.At(0, 0, Inner, 472),
            _otherRewardsRoot.At(0, 0, Inner, 472),
            NextFieldButton.At(34, 356, Inner - 68, 96));
        _sheet.Add(
            Field.At(24, 126),
            new Panel
            {
                With = [new Row { Gap = 26, Align = new(0, .5f) }],
                Children = [_title, new Pill(52, _timer), new Pill(52, Icons.Inline("grass", 56), _received)],
            }.At(32, 22, 1300, 86),
            _shovels.At(1390, 26),
            TipsButton.At(1734, 26, 72, 79),
            RoundButton.Close(Close).At(1826, 26),
            RewardsRoot.Around(Left + Width / 2, 446, Width, 500),
            _mainRewardsButton.At(Left + 26, 140, 220, 84),
            _otherRewardsButton.At(Left + 264, 140, 220, 84),
            _ray.OnFoot(1780, 1050),
            _speech.At(1356, 716),
            ShopButton.At(Left, 950, 240, 96),
            _mainRewardTooltip);
        Children = [new ShapeImage { Shape = new MeadowShape(), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _sheet];
        AddPlants();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public GoldDiggerFieldView Field { get; }

    public UIComponent RewardsRoot { get; }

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
        ShowOtherIcons();
        var data = promo.CreateScreenData(autoShow: false);
        await Task.WhenAll(_shovels.Setup(data), _shopNews.Setup(data));
        ShowRewards(true);
        UpdateView(redraw: true);
        TryOpenMainRewardScreen().Forget();
    }

    /// <summary>Ends all digging animations early, then closes the screen. If the player has found a main reward, the screen stays open and shows it.</summary>
    public override void Close() => Leave(base.Close).Forget();

    /// <summary>Shows the main reward if the player has dug it up, updates the rewards panel, and starts a tutorial if one is due.</summary>
    /// <param name="response">The result of the request.</param>
    /// <param name="canGoOn">Whether the player can start the next field.</param>
    public async Task ShowReceivedRewards(Promotions.GoldDiggerOpenFieldCellResponse response, bool canGoOn)
    {
        if (response.rewards.Length == 0)
            return;
        if (response.isMainReward)
        {
            AwardsScreen awards;
            using (ScreenController.LockScreen())
            {
                if (Field.DiggingInProgress)
                    await Field.DropDiggingRewards();
                awards = await _promo.HandOver(response.rewards);
            }
            await awards;
            if (!_promo.IsOpen)
                return;
            GoldDiggerEventTutorial.StartMainRewardTutorial(_promo.Data, this).Forget();
        }
        else
            await TryOpenMainRewardScreen();
        if (IsDestroyed)
            return;
        UpdateRewardsView();
        if (canGoOn)
            UpdateView(redraw: false);
        TryStartScoopTutorial().Forget();
    }

    /// <summary>Starts the tutorial about shovels if the player has none left, as soon as all finds were shown and the player can dig again.</summary>
    /// <remarks>The tutorial closes all screens that open above this one, so it must not start earlier.</remarks>
    public async Task TryStartScoopTutorial()
    {
        // The field is also locked while the shop for shovels is open.
        while (!IsDestroyed && (Field.Locked || Field.DiggingInProgress || Field.NeedShowMainRewardScreen
            || TutorialSystem.IsActiveOrPending(TutorialId.GoldDiggerMainReward)))
            await 0f;
        // At the end of the event, leftover shovels are converted. The player then has none, but doesn't need any either.
        if (active && !IsLeaving && _promo.IsOpen && !Inventory.InstanceReadonly.Enough(_promo.Data.eventCurrencyCost))
            GoldDiggerEventTutorial.StartScoopTutorial(_promo.Data, this).Forget();
    }

    public void UpdateReceivedRewardsCounter() => _received.Text = $"{Progress.openedCellsThisField}/{Progress.AllRewardsCount}";

    /// <summary>Ends all digging animations early, then opens the screen where the player can get shovels.</summary>
    /// <returns>The result of the purchase, or null if the player got nothing.</returns>
    public async Task<PurchaseResult?> TryOpenShovelsScreen()
    {
        PurchaseResult? result = null;
        await AfterDig(async () =>
            result = await ScreenController.Screen<GoldDiggerShovelsScreen>().Show(_promo).WaitForResult<GoldDiggerShovelsScreen, PurchaseResult?>());
        return result;
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (!_promo.IsOpen)
            return;
        if (!push)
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

    /// <summary>Scales the contents down in narrow windows.</summary>
    protected override void Arrange() => _sheet.Object.Scale = new(FitWidth(1920));

    /// <summary>Adds trees and flowers around the field.</summary>
    void AddPlants()
    {
        foreach (var (model, x, y, height) in ((string, float, float, float)[])
            [("linden1", 1290, 262, 190), ("flowers1", 1180, 236, 50), ("bush", 1230, 1046, 80), ("flowers3", 1120, 1040, 50)])
            AddModel(model, x, y, height).Forget();
    }

    async Task AddModel(string name, float x, float y, float height)
    {
        var model = await App.Assets.BuildAsync(name);
        if (IsDestroyed)
            model.Destroy();
        else
            _sheet.Add(new FrontView(model, height).At(x, y));
    }

    void ShowRay() => _ray.Object.Active = _speech.Object.Active = !TutorialSystem.active;

    async Task Leave(Action close)
    {
        if (Locked)
            return;
        await AfterDig(() =>
        {
            if (!Locked)
                close();
            return Task.CompletedTask;
        });
    }

    /// <summary>Ends all digging animations early, then calls a method, unless the player has dug up a main reward or the screen is closing.</summary>
    async Task AfterDig(Func<Task> goOn)
    {
        // Checked twice, because the player may have closed the main reward before this wait ends. A tutorial then explains the reward.
        bool hasMainReward = Field.NeedShowMainRewardScreen;
        if (Field.DiggingInProgress)
            await Field.DropDiggingRewards();
        if (!hasMainReward && !Field.NeedShowMainRewardScreen && !IsDestroyed && active && !IsLeaving)
            await goOn();
    }

    Task ShowTipsScreen() => AfterDig(() =>
    {
        using var busy = Field.Lock();
        _promo.ShowTipsScreen();
        return Task.CompletedTask;
    });

    Task OpenShop() => AfterDig(() =>
    {
        using var busy = Field.Lock();
        ScreenController.Screen<GoldDiggerShopScreen>().Show(_promo).Forget();
        return Task.CompletedTask;
    });

    async Task ActivateNextField()
    {
        if (!Progress.CanActivateNextField || Field.Locked)
            return;
        using var busy = Field.Lock();
        if (await _promo.Send(new Promotions.GoldDiggerActivateNextField { eventData = _promo.Data }))
            UpdateView(redraw: true);
    }

    /// <summary>Lets the player choose a main reward, if there are enough keys for one. Does nothing if the event gives main rewards automatically.</summary>
    async Task TryOpenMainRewardScreen()
    {
        if (_promo.Data.mainReward.AutoCollect || !_promo.IsOpen || !Progress.CanGetMainReward)
            return;
        MainRewardScreen finds;
        using (ScreenController.LockScreen())
            finds = await ScreenController.Screen<MainRewardScreen>().Show(_promo);
        await finds;
        if (IsDestroyed)
            return;
        UpdateView(redraw: false);
        if (!_promo.CanAddLife)
            await _shovels.Setup(_promo.CreateScreenData(autoShow: false));
    }

    /// <summary>Shows the results of the event, then closes this screen.</summary>
    async Task ShowEnd()
    {
        using (Lock())
        {
            if (!await PromoEnd.Uncover(this))
                return;
            if (Field.DiggingInProgress)
                await Field.DropDiggingRewards();
            // If the player has just dug up a main reward, it is shown before the results of the event.
            while (Field.NeedShowMainRewardScreen && !IsDestroyed)
                await 0f;
            await (_promo.CheckPromoFinish() ?? Task.CompletedTask);
        }
        if (!IsDestroyed)
            base.Close();
    }

    void UpdateView(bool redraw)
    {
        bool canGoOn = Progress.CanActivateNextField;
        NextFieldButton.Object.Active = canGoOn;
        _tip.Localized(canGoOn ? nextFieldTip : digTip);
        if (redraw)
            Field.SetData(_promo);
        UpdateRewardsView();
    }

    /// <summary>Shows either the main reward of the field or the list of its other rewards.</summary>
    /// <param name="showMainRewards">Whether to show the main reward.</param>
    public void ShowRewards(bool showMainRewards)
    {
        _showMainRewards = showMainRewards;
        MainReward.Object.Active = showMainRewards;
        _otherRewardsRoot.Object.Active = !showMainRewards;
        _mainRewardsButton.Tone = showMainRewards ? Tone.Honey : Tone.Milk;
        _otherRewardsButton.Tone = showMainRewards ? Tone.Milk : Tone.Honey;
        UpdateRewardsView();
    }

    /// <summary>Updates the rewards panel. Does nothing while the player is digging, so that rewards aren't counted before they have appeared.</summary>
    void UpdateRewardsView()
    {
        if (Field.DiggingInProgress)
            return;
        UpdateReceivedRewardsCounter();
        var (item, received) = Progress.GetCurrentMainRewardInfo();
        if (item != null)
        {
            _mainRewardsButton.Localized(item.reward.GetName());
            MainReward.SetData((item, received, Progress.MainRewardCost));
        }
        if (!_showMainRewards)
            _otherRewards.SetData(Progress.GetRewardsCount().GroupBy(count => count.Received.GetIconSprite()).Select(finds => new SimpleItemWithLimitView.Data
            {
                icon = finds.Key,
                count = finds.Sum(count => count.Received.amount),
                limit = finds.Sum(count => count.Total),
            }));
    }

    void ShowOtherIcons()
    {
        _otherIcons.Object.DestroyChildren();
        var icons = _promo.Data.field.pools.SelectMany(pool => pool.rewards)
            .Select(entry => entry.item)
            .DistinctBy(stack => stack.GetIconSprite())
            .Take(OtherRewardsCount);
        foreach (var stack in icons)
        {
            var icon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(62) } };
            icon.Show(stack.GetIconSprite());
            _otherIcons.Add(icon);
        }
    }
}
