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

    /// <summary>The space above the first card, in UI units. The animation of the card's timer needs it.</summary>
    const float Headroom = 44;

    readonly WoodPanel _window = new() { Rect = { Anchor = Anchor.Center, Position = new(0, -66), Size = new(Width, Height) } };
    readonly TaleCostCount _costCount = new() { Rect = { Anchor = Anchor.TopRight } };
    readonly Image _taleImage = new() { TakesPointers = false };
    readonly TitleBoard _captionText = new("", 44, 360) { LongestText = 370 };
    readonly Label _descriptionText = Lettering.Sentence("", 30);
    readonly Column _cards = new() { Gap = 22, FitsWidth = true, FitsHeight = true };
    readonly SimpleList<TaleActionView, TaleActionData> _actionList;
    readonly ScrollView _scrollRect;
    readonly Panel _lockRoot = new();
    readonly SimpleList _lockList = new() { prefab = () => new NeedRequirement(200), With = [new Row { Gap = 30, Align = new(.5f) }] };
    readonly MessageTooltip _photoTooltip = new() { position = TooltipPosition.Bottom };
    readonly NewestLoad _pictures = new();

    /// <summary>The actions that have a card.</summary>
    List<TaleActionData> _currentActions = [];

    public TaleScreen() : base(new(-122, -12))
    {
        _costCount.Rect.Position = new(-122 - PurseWidth - 14, -12);
        _actionList = new(() => new TaleActionView(this)) { container = new Panel { With = [_cards] } };
        _scrollRect = new ScrollView { Vertical = true, With = [new TouchArea()], Content = _actionList.container.Rect };
        var frame = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 8), TakesPointers = false }] };
        frame.Add(new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.White, 22), TakesPointers = false }, new Mask()],
            Children = [_taleImage.Around(229, 201, 460, 402.5f)]
        }.At(10, 10, 458, 402));
        _lockRoot.Add(Icons.Image("lock", 200).Around(522, 230), _lockList.Around(522, 480, 900, 240));
        _window.Content.Add(
            frame.At(36, 122, 478, 430),
            _captionText.Around(275, 546),
            _descriptionText.At(56, 610, 438, 250),
            _scrollRect.At(540, 92, TaleActionViewState.Width + 40, CardsHeight),
            _lockRoot.At(540, 112, TaleActionViewState.Width, 700));
        _window.Add(progressView.At(-28, -40), RoundButton.Close(Close).Around(Width + 8, -36), _photoTooltip);
        Body.Add(_window);
        Children = [_costCount];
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
        if (TalesOpenTutorial.Completed || TutorialSystem.active || GameSceneTales.Get() is not { ActiveTale: not null })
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
        bool isTimed = action is TimepressTaleActionData, isLastChance = action is LastChanceTaleActionData;
        if (!isTimed && Module is { LastDefaultActionLeft: true, HasActiveTimepressActions: true } && !tales.EnoughtRewards
            && !await ScreenController.Screen<TaleEndScreen>().Show().WaitForResult<TaleEndScreen, bool>())
            return;
        if (!isTimed)
        {
            _expireState = ExpireState.OnOpen;
            await ScreenController.Instance.PopScreen(this);
        }
        if (isTimed && buyItems && !await BuyMissing(action, cost) || !await UserGlobal.EnsureEnough(cost, LocationType.Tale))
            return;
        cost.PlaySpendResources();
        if (isTimed)
            _expireState = ExpireState.DontExpire;
        if (isTimed && !isLastChance)
            await ScreenController.Instance.PopScreen(this);
        await tales.CompleteAction(action);
        if (!isLastChance || IsDestroyed || Profile.current == null)
            return;
        GetActionView(action)?.UpdateView();
        TryUpdateActions().Forget();
    }

    async Task<bool> BuyMissing(TaleActionData action, ItemStack[] cost)
    {
        ItemStack[] missing = [.. SharedUtils.GetMissingItems(cost)];
        int before = Inventory.InstanceReadonly.Count(cost[0]);
        if (!await UserGlobal.SendRequestIfEnough(
            SharedUtils.GetCashCost(missing), new Inventory.Buy { stacks = missing, location = LocationType.Tale }, LocationType.Tale))
            return false;
        using (ScreenController.LockScreen())
            if (GetActionView(action)?.State is TimepressActionViewState card)
                await card.PlayBuyItemsAnim(before);
        return true;
    }

    /// <summary>Updates the buttons of timed actions after the inventory has changed.</summary>
    void OnInventoryChanged()
    {
        foreach (var card in Cards)
            (card.State as TimepressActionViewState)?.UpdateCompleteButton();
    }
}
