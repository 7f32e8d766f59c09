using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Shows the running tale, its inscription and all possible actions. Between two tales, shows the next one with its requirements.</summary>
public sealed partial class TaleScreen : PurseScreen, IScreenSetup, IDropTargetProvider, IPreventPromoScreen
{
    static readonly Lkey<int> TooltipAwardDescription = "Including [0] for your choice";

    /// <summary>The size of the window and the width of the inscription above it, in UI units.</summary>
    const float Width = 1660, Height = 916, BeamWidth = 1716;

    /// <summary>The height of the area with the cards, in UI units.</summary>
    const float CardsHeight = 784;

    /// <summary>The distance of this area from the left edge of the window's content, in UI units.</summary>
    const float CardsLeft = 540;

    /// <summary>The space above the first card, in UI units. The animation of the card's timer needs it.</summary>
    const float Headroom = 44;

    readonly WoodPanel _window = new();
    readonly TaleCostCount _costCount = new();
    readonly Image _taleImage = new() { TakesPointers = false };
    readonly TitleBoard _captionText = new("", 44, 360) { LongestText = 370 };
    readonly Label _descriptionText = Lettering.Sentence("", 30);
    readonly Column _cards = new() { Gap = 22, FitsWidth = true, FitsHeight = true };
    readonly SimpleList<TaleActionView, TaleActionData> _actionList;
    readonly ScrollView _scrollRect;

    /// <summary>Shown in place of the cards while no tale is running: what the player needs for the next tale.</summary>
    readonly Column _lockRoot = new() { Gap = 30, Align = new(.5f, 1), Padding = new(0, 130, 0, 0) };

    readonly SimpleList _lockList = new() { prefab = () => new NeedRequirement(200), With = [new Row { Gap = 30, Align = new(.5f) }] };
    readonly MessageTooltip _photoTooltip = new() { position = TooltipPosition.Bottom };
    readonly NewestLoad _pictures = new();

    /// <summary>The actions that have a card.</summary>
    List<TaleActionData> _currentActions = [];

    /// <summary>Set when the player clicks an action's button, and reset to <see cref="ExpireState.Always"/> when the actions have been updated.</summary>
    ExpireState _expireState = ExpireState.Always;

    public TaleScreen() : base(new(-122, -12))
    {
        _actionList = new(() => new TaleActionView(this)) { container = new Panel { With = [_cards] } };
        _scrollRect = new ScrollView { Vertical = true, With = [new TouchArea()], Content = _actionList.container.Rect };
        _lockRoot.Add(Icons.Image("lock", 200), _lockList.Sized(900, 240));
        _window.Content.Add(
            new Column
            {
                Gap = 58,
                Align = new(.5f, 1),
                Children = [CreatePicture().Sized(478, 430), _descriptionText.Sized(438, 250)]
            }.In(Anchor.TopLeft, new(36, 122, 0, 0)),
            _scrollRect.Sized(TaleActionViewState.Width + 40, CardsHeight).In(Anchor.TopLeft, new(CardsLeft, 92, 0, 0)),
            _lockRoot.Sized(TaleActionViewState.Width, 700).In(Anchor.TopLeft, new(CardsLeft, 112, 0, 0)));
        _window.Add(progressView.In(Anchor.Top, new(0, -40, 0, 0)), RoundButton.Close(Close).On(Anchor.TopRight, -8, -36), _photoTooltip);
        Body.Add(_window.Sized(Width, Height).On(Anchor.Center, y: -66));
        // The counter of lamp oil is to the left of the purse.
        Children = [_costCount.In(Anchor.TopRight, new(0, 12, 122 + PurseWidth + 14, 0))];
        SubscribeWhenActive(OnInventoryChanged).To<Inventory>();
    }

    /// <summary>Whether the screen ends expired timed actions when it opens and when it closes.</summary>
    enum ExpireState
    {
        /// <summary>The screen ends expired actions both when it opens and when it closes.</summary>
        Always = 0,

        /// <summary>The screen doesn't end expired actions, because the player is just starting or completing an action.</summary>
        DontExpire = 1,

        /// <summary>The screen ends expired actions when it opens, but not when it closes.</summary>
        OnOpen = 2,
    }

    /// <summary>Whether a card looks expired as soon as its action's time is over, even if the server hasn't ended the action yet.</summary>
    public bool ShowReadyToExpireState { get; private set; }

    /// <summary>The layout of each card. It depends on the number of cards.</summary>
    public TaleCardLayout CardLayout => TaleCardLayout.For(_currentActions.Count);

    /// <summary>The inscription with the letters that the player has found.</summary>
    public TaleProgressView progressView { get; } = new(BeamWidth);

    /// <summary>All cards, from top to bottom.</summary>
    public IEnumerable<TaleActionView> Cards => _actionList.Elements;

    static Tales Module => Tales.InstanceReadonly;

    /// <summary>Opens the screen after a click on a button or an object in the world. Does nothing while an action is being completed.</summary>
    public static Task Open() => ScreenController.Instance.GetScreenNow<TaleScreen>() is { Locked: true } ? Task.CompletedTask : Show();

    /// <summary>Opens the screen, or starts the tutorial about tales if the player hasn't seen it yet.</summary>
    /// <returns>The screen, or null if the tutorial opens it later.</returns>
    public static async Task<TaleScreen?> Show()
    {
        bool canExplainTales = !TalesOpenTutorial.Completed && !TutorialSystem.active && GameSceneTales.Get() is { ActiveTale: not null };
        if (!canExplainTales)
            return await ScreenController.Screen<TaleScreen>().Show();
        TalesOpenTutorial.Start().Forget();
        return null;
    }

    /// <summary>Opens the screen again after the player has started a timed action, and explains that action the first time.</summary>
    public static async Task ShowAfterTimepress(TimepressTaleActionData action)
    {
        var screen = await ScreenController.Screen<TaleScreen>().Show();
        if (screen.GetActionView(action) is { } card && Module.GetProgress(action) is { Started: true })
            TalesTimepressAwardTutorial.Start(card).Forget();
        screen._expireState = ExpireState.Always;
    }

    public async Task Setup()
    {
        _photoTooltip.Close();
        var active = GameSceneTales.Get()?.ActiveTale;
        var tale = active ?? GameSceneTales.Get()?.FirstPendingTale;
        progressView.Object.Active = _scrollRect.Object.Active = _costCount.Object.Active = active != null;
        _lockRoot.Object.Active = active == null;
        if (tale == null)
            return;
        // The player gets extra time for actions whose deadline has passed, just now or while the player was away.
        if (Module.progress is { CanSetExtraTime: true })
            await new Tales.StartExtraTime();
        _captionText.Localized(tale.caption);
        _descriptionText.Localized(active == null ? tale.lockDesc.OrDefault(tale.description) : tale.description);
        var picture = active == null && !tale.lockImage.IsNull() ? tale.lockImage : tale.bookImage;
        await _pictures.Show(this, App.Assets.LoadAsync<Sprite>(picture.guid), _taleImage.Show);
        if (active == null)
        {
            _lockList.SetData(tale.GetRequirement());
            return;
        }
        ShowReadyToExpireState = _expireState != ExpireState.DontExpire;
        progressView.Setup(tale);
        await UpdateView(setup: true);
    }

    public IDropTarget? GetDropTarget(ItemStack stack) => GameSceneTales.Get()?.IsActiveTaleReward(stack) == true ? progressView : null;

    /// <summary>Returns the card of an action, or null if it has none.</summary>
    public TaleActionView? GetActionView(TaleActionData action) => _actionList.Find(card => card.Data == action);

    /// <summary>Returns the button that completes the first action. Tutorials point at it.</summary>
    public BlockButton GetFirstCompleteButton() => _actionList.GetElement(0).State.completeButton;

    /// <summary>Returns the first card of a timed action, or null if there is none. Tutorials point at it.</summary>
    public TaleActionView? GetTimepressView() => _actionList.Find(card => card.Data is TimepressTaleActionData);

    /// <summary>Completes an action if the player has enough items for it. Otherwise, offers the missing ones.</summary>
    /// <param name="action">An action that has a card.</param>
    /// <param name="buyItems">Whether the player has already agreed to buy the missing items for diamonds.</param>
    public Task CompleteAction(TaleActionData action, bool buyItems) => DoOnceLanded(() => CompleteActionInternal(action, buyItems));

    /// <summary>Closes the screen and starts a timed action that the player has accepted.</summary>
    public Task StartTimepressAction(TimepressTaleActionData action) => DoOnceLanded(() =>
    {
        _expireState = ExpireState.DontExpire;
        base.Close();
        GameSceneTales.Get()?.StartTimepressAction(action).Forget();
    });

    /// <summary>Takes the player to the building or district that an action requires.</summary>
    public Task ShowNeedCityItem(DefaultTaleActionData action) => DoOnceLanded(() =>
    {
        if (action.needCitySlot == SceneId.None && action.needDistrict <= 0)
            return;
        _expireState = ExpireState.OnOpen;
        if (action.needCitySlot != SceneId.None)
            ShowEntityTutorial.Start(action.needCitySlot).Forget();
        else
            BuyDistrictTutorial.StartTutorialUnlockNextDistrict().Forget();
    });

    public override void Close()
    {
        if (_openAnimationsDone == null)
            base.Close();
        else
            DoOnceLanded(base.Close).Forget();
    }

    protected internal override async Task OnActivate(bool push)
    {
        await base.OnActivate(push);
        if (push)
            TryUpdateActions().Forget();
    }

    protected internal override async Task OnClose()
    {
        if (_expireState == ExpireState.Always)
            await CompleteExpiredActions();
        await base.OnClose();
    }

    protected override void Arrange() => _window.Object.Scale = new(FitWidth(BeamWidth + 60));

    protected override void OnDestroy()
    {
        _pictures.Cancel();
        base.OnDestroy();
    }

    async Task CompleteActionInternal(TaleActionData action, bool buyItems)
    {
        if (GameSceneTales.Get() is not { } tales || Module.GetProgress(action) is not { Completed: false, Cost: { } cost })
            return;
        if (action is TimepressTaleActionData timed)
            await CompleteTimedAction(tales, timed, cost, buyItems);
        else
            await CompleteDefaultAction(tales, action, cost);
    }

    /// <summary>Closes the screen, then completes the action. Asks first if that ends the tale while timed actions could still bring letters.</summary>
    async Task CompleteDefaultAction(GameSceneTales tales, TaleActionData action, ItemStack[] cost)
    {
        bool endsTaleEarly = Module is { LastDefaultActionLeft: true, HasActiveTimepressActions: true } && !tales.EnoughtRewards;
        if (endsTaleEarly && !await ScreenController.Screen<TaleEndScreen>().Show().WaitForResult<TaleEndScreen, bool>())
            return;
        _expireState = ExpireState.OnOpen;
        await ScreenController.Instance.PopScreen(this);
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Tale))
            return;
        cost.PlaySpendResources();
        await tales.CompleteAction(action);
    }

    /// <summary>Pays for a timed action and completes it. The screen stays open for the last-chance action, which can be repeated.</summary>
    async Task CompleteTimedAction(GameSceneTales tales, TimepressTaleActionData action, ItemStack[] cost, bool buyItems)
    {
        if (buyItems && !await BuyMissing(action, cost))
            return;
        if (!await UserGlobal.EnsureEnough(cost, LocationType.Tale))
            return;
        cost.PlaySpendResources();
        _expireState = ExpireState.DontExpire;
        bool isLastChance = action is LastChanceTaleActionData;
        if (!isLastChance)
            await ScreenController.Instance.PopScreen(this);
        await tales.CompleteAction(action);
        if (!isLastChance || IsGone)
            return;
        GetActionView(action)?.UpdateView();
        TryUpdateActions().Forget();
    }

    /// <summary>Buys the missing items for diamonds, and shows them on the action's card.</summary>
    /// <returns>False if the player doesn't have enough diamonds.</returns>
    async Task<bool> BuyMissing(TaleActionData action, ItemStack[] cost)
    {
        ItemStack[] missing = [.. SharedUtils.GetMissingItems(cost)];
        int before = Inventory.InstanceReadonly.Count(cost[0]);
        var purchase = new Inventory.Buy { stacks = missing, location = LocationType.Tale };
        if (!await UserGlobal.SendRequestIfEnough(SharedUtils.GetCashCost(missing), purchase, LocationType.Tale))
            return false;
        using (ScreenController.LockScreen())
            if (GetActionView(action)?.State is TimepressActionViewState card)
                await card.PlayBuyItemsAnim(before);
        return true;
    }

    /// <summary>Creates the framed picture of the tale, with the tale's title on the lower edge.</summary>
    ShapeImage CreatePicture()
    {
        var picture = new Panel { With = [new PlateShape(Palette.White, 22).Drawn(), new Mask()], Children = [_taleImage.Sized(460, 402.5f)] };
        var frame = new BlockShape(Palette.Card, 30, 8).Drawn();
        frame.Add(picture.In(Anchor.Fill, new(10, 10, 10, 18)), _captionText.On(Anchor.Bottom, y: 6));
        return frame;
    }

    /// <summary>Updates the buttons of timed actions after the inventory has changed.</summary>
    void OnInventoryChanged()
    {
        foreach (var card in Cards)
            (card.State as TimepressActionViewState)?.UpdateCompleteButton();
    }
}
