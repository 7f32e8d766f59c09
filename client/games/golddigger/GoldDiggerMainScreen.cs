using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>The main screen of the digging event: the field, its main reward and a list of its other rewards.</summary>
/// <remarks>GoldDiggerMainScreen.Finds.cs shows what the player has dug up. GoldDiggerMainScreen.Leaving.cs opens other screens and closes this one.</remarks>
public sealed partial class GoldDiggerMainScreen : UIScreen, IScreenSetup<GoldDiggerEventBehavior>
{
    // The names are part of the texts' keys in the content.
    static readonly Lkey Shop = "Stall", NextField = "New meadow";

    /// <summary>What Ray says while the player can only dig, and when the next field is available.</summary>
    static readonly Lkey digTip = "Click the grass to dig. The headline is ready, the find isn't.",
        nextFieldTip = "Start a new meadow, or dig on here. I have film for both.";

    readonly TitleBoard _title = new("", 48, 340);
    readonly TimeLabel _timer = new("", Palette.Cocoa, 30);

    /// <summary>The number of cells where the player has dug, and the number of all cells.</summary>
    readonly Label _received = Lettering.Plain("", 30);

    readonly EventCurrencyRenderer _shovels = new();
    readonly EventShopTabNotificationRenderer _shopNews = new();
    readonly GoldDiggerRewardsView _rewards;
    readonly MainRewardTooltip _mainRewardTooltip = new();
    readonly DigSide _side;
    GoldDiggerEventBehavior _promo = null!;

    public GoldDiggerMainScreen()
    {
        Field = new(this);
        var mainReward = new MainRewardView { OnClick = (target, item) => _mainRewardTooltip.Show(target, item, Progress.MainRewardCost).Forget() };
        _rewards = new(mainReward, NextFieldButton, tabOpened: UpdateRewardsView);
        NextFieldButton.Clicked = () => ActivateNextField().Forget();
        ShopButton.Clicked = ShowShop;
        ShopButton.Add(_shopNews.On(Anchor.TopRight, 8, 8));
        TipsButton.Clicked = ShowTips;
        _side = new(_shovels, new() { Gap = 20, Children = [TipsButton, RoundButton.Close(Close)] }, _rewards, ShopButton);
        var heading = new Row { Gap = 26, Align = new(0, .5f), Children = [_title, new Pill(52, _timer), new Pill(52, Icons.Inline("grass", 56), _received)] };
        var sheet = new Panel { With = [new WindowFit(1920)] }.Sized(1920, 1080).In(Anchor.Center);
        sheet.Add(
            Field.In(Anchor.TopLeft, new(24, 126, 0, 0)),
            heading.Sized(height: 86).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _side.In(Anchor.TopRight, new(0, 26, 40, 0)),
            _mainRewardTooltip);
        Children = [new ShapeImage { Shape = new MeadowShape() }.In(Anchor.Fill), sheet];
        // Plants between the field and the column beside it. The coordinates are those of the ground below them.
        FrontView.AddTo(sheet, "linden1", x: 1290, y: 262, height: 190).Forget();
        FrontView.AddTo(sheet, "flowers1", x: 1180, y: 236, height: 50).Forget();
        FrontView.AddTo(sheet, "bush", x: 1230, y: 1046, height: 80).Forget();
        FrontView.AddTo(sheet, "flowers3", x: 1120, y: 1040, height: 50).Forget();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;
    public GoldDiggerFieldView Field { get; }
    public UIComponent RewardsRoot => _rewards.Frame;
    public BlockButton ShopButton { get; } = new BlockButton(Tone.Honey) { Icon = "market", FontSize = 36, IgnoresDoubleClicks = true }.Localized(Shop);
    public BlockButton NextFieldButton { get; } = new BlockButton(Tone.Leaf) { FontSize = 38, IgnoresDoubleClicks = true }.Localized(NextField);
    public RoundButton TipsButton { get; } = new(Tone.Sky, "help") { IgnoresDoubleClicks = true };

    GoldDiggerEventProgress Progress => _promo.Progress!;

    public async Task Setup(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        promo.Ended.Follow(this, ShowEnd);
        _title.Localized(promo.Data.caption);
        if (promo.TimeRange is { passed: false } range)
            _timer.Localized(new LTimeLeft(range.end, isShort: true));
        _rewards.ShowIcons(promo.Data.field);
        // The field creates shovels as soon as the player digs.
        await ScoopView.Load();
        _side.HostPicture = await App.Assets.LoadAsync<Sprite>((promo.Data.tutorialCharacter ?? GlobalConfigs.Instance.characters.ray).full.guid);
        var data = promo.CreateScreenData(autoShow: false);
        await Task.WhenAll(_shovels.Setup(data), _shopNews.Setup(data));
        ShowRewards(showMainRewards: true);
        UpdateView(redraw: true);
        // The player may have closed the game without taking a main reward that can already be paid for.
        TryOpenMainRewardScreen().Forget();
    }

    /// <summary>Opens the tab with the main reward of the field, or the one that lists its other rewards.</summary>
    public void ShowRewards(bool showMainRewards) => _rewards.OpenTab(showMainRewards);

    /// <summary>Updates the number above the field. It changes as soon as the player digs, but the rewards only when they have appeared.</summary>
    public void UpdateReceivedRewardsCounter() => _received.Text = $"{Progress.openedCellsThisField}/{Progress.AllRewardsCount}";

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

    async Task ActivateNextField()
    {
        if (!Progress.CanActivateNextField || Field.Locked)
            return;
        using var busy = Field.Lock();
        bool isActivated = await _promo.Send(new Promotions.GoldDiggerActivateNextField { eventData = _promo.Data });
        if (isActivated)
            UpdateView(redraw: true);
    }

    /// <summary>Updates everything that depends on the progress.</summary>
    /// <param name="redraw">Whether to create the tiles of the field anew, too. Needed only if the field itself has changed.</param>
    void UpdateView(bool redraw)
    {
        UpdateNextFieldButton();
        if (redraw)
            Field.SetData(_promo);
        UpdateRewardsView();
    }

    void UpdateNextFieldButton()
    {
        bool canGoOn = Progress.CanActivateNextField;
        NextFieldButton.Object.Active = canGoOn;
        _side.Say(canGoOn ? nextFieldTip : digTip);
    }

    /// <summary>Updates the rewards panel. Does nothing while the player is digging, so that rewards aren't counted before they have appeared.</summary>
    void UpdateRewardsView()
    {
        if (Field.DiggingInProgress)
            return;
        UpdateReceivedRewardsCounter();
        _rewards.ShowProgress(_promo);
    }
}
