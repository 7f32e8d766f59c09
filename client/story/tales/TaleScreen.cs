using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Shows the running tale: its actions, and the inscription to which they add letters. Between two tales, shows what the next one requires.</summary>
/// <remarks>TaleScreen.Updates.cs updates the actions when the screen opens and closes. TaleScreen.Clicks.cs handles clicks.</remarks>
public sealed partial class TaleScreen : PurseScreen, IScreenSetup, IDropTargetProvider, IPreventPromoScreen
{
    static readonly Lkey<int> TooltipAwardDescription = "Including [0] for your choice";

    /// <summary>The width of the inscription, which is wider than the window below it, in UI units.</summary>
    const float BeamWidth = 1716;

    readonly TaleBook _book = new();
    readonly TaleCardList _cards;
    readonly TaleCostCount _costCount = new();

    /// <summary>Shown in place of the cards while no tale is running: a lock, and what the player needs for the next tale.</summary>
    readonly Column _lockRoot = new() { Gap = 30, Align = new(.5f, 1) };

    readonly SimpleList _lockList = new() { prefab = () => new NeedRequirement(200), With = [new Row { Gap = 30, Align = new(.5f) }] };
    readonly MessageTooltip _bonusTooltip = new() { position = TooltipPosition.Bottom, autoClose = false };

    public TaleScreen() : base(purse: new(-PurseRight, -12))
    {
        const float cardsLeft = 540;
        _cards = new(this);
        _lockRoot.Add(Icons.Image("lock", 200), _lockList.Sized(900, 240));
        var window = new WoodPanel { With = [new WindowFit(BeamWidth + 60)] };
        window.Content.Add(
            _book.In(Anchor.TopLeft, new(36, 122, 0, 0)),
            _cards.scrollRect.In(Anchor.TopLeft, new(cardsLeft, 92, 0, 0)),
            _lockRoot.Sized(TaleActionViewState.Width, 470).In(Anchor.TopLeft, new(cardsLeft, 242, 0, 0)));
        window.Add(progressView.In(Anchor.Top, new(0, -40, 0, 0)), RoundButton.Close(Close).On(Anchor.TopRight, -8, -36), _bonusTooltip);
        Body.Add(window.Sized(1660, 916).On(Anchor.Center, y: -66));
        // The counter of lamp oil is to the left of the purse.
        Children = [_costCount.In(Anchor.TopRight, new(0, 12, PurseRight + PurseWidth + 14, 0))];
        SubscribeWhenActive(OnInventoryChanged).To<Inventory>();
    }

    public TaleProgressView progressView { get; } = new(BeamWidth);

    public IEnumerable<TaleActionView> Cards => _cards.Views;
    public TaleCardLayout CardLayout => _cards.Layout;

    /// <summary>Whether the player has logged out or the game has restarted. Code that reads the profile after an await must check this.</summary>
    internal bool IsGone => IsDestroyed || Profile.current == null;

    static Tales Module => Tales.InstanceReadonly;
    static TaleData? RunningTale => GameSceneTales.Get()?.ActiveTale;

    /// <summary>Opens the screen after a click on a button or an object in the world. Ignores the click while an action is being completed.</summary>
    public static Task OpenByClick() => ScreenController.Instance.GetScreenNow<TaleScreen>() is { Locked: true } ? Task.CompletedTask : Show();

    /// <summary>Opens the screen. If a tale is running, and the player doesn't know tales yet, starts the tutorial about them instead.</summary>
    /// <returns>The screen, or null if the tutorial opens it later.</returns>
    public static async Task<TaleScreen?> Show()
    {
        bool canExplainTales = !TalesOpenTutorial.Completed && !TutorialSystem.active && RunningTale is not null;
        if (!canExplainTales)
            return await ScreenController.Screen<TaleScreen>().Show();
        TalesOpenTutorial.Start().Forget();
        return null;
    }

    /// <summary>Opens the screen again after the player has accepted a timed action, and explains that action the first time.</summary>
    public static async Task ShowAfterTimepress(TimepressTaleActionData action)
    {
        var screen = await ScreenController.Screen<TaleScreen>().Show();
        if (screen.GetActionView(action) is { } card && Module.GetProgress(action) is { Started: true })
            TalesTimepressAwardTutorial.Start(card).Forget();
    }

    public async Task Setup()
    {
        _bonusTooltip.Close();
        var running = RunningTale;
        progressView.Object.Active = running != null;
        _cards.scrollRect.Object.Active = running != null;
        _costCount.Object.Active = running != null;
        _lockRoot.Object.Active = running == null;
        if (running != null)
            await ShowRunning(running);
        else if (GameSceneTales.Get()?.FirstPendingTale is { } next)
            await ShowLocked(next);
    }

    public IDropTarget? GetDropTarget(ItemStack stack) => GameSceneTales.Get()?.IsActiveTaleReward(stack) == true ? progressView : null;

    public TaleActionView? GetActionView(TaleActionData action) => _cards.Find(card => card.Data == action);
    public BlockButton GetFirstCompleteButton() => _cards.GetFirst().State.completeButton;

    /// <summary>Returns the first card of a timed action, or null if there is none. Tutorials point at it.</summary>
    public TaleActionView? GetTimepressView() => _cards.Find(card => card.Data is TimepressTaleActionData);

    /// <summary>Shows the cards of all current actions, and the letters that the player has.</summary>
    /// <param name="setup">True while the screen opens: letters then light up at once, and actions that are about to expire already look expired.</param>
    internal async Task UpdateView(bool setup)
    {
        // Must be set before the cards are shown, because they read it.
        ShowReadyToExpireState = setup && ExpiresOnOpen;
        _cards.Show(RunningTale?.Actions ?? []);
        await progressView.UpdateView(useEasing: !setup);
    }

    /// <summary>Explains for a moment why an action has brought more letters than usual. Some names call the letters photos.</summary>
    internal async Task ShowPhotoTooltip(int lettersForAnswer)
    {
        _bonusTooltip.Show(progressView.Rect, TooltipAwardDescription[lettersForAnswer]);
        await Wait.RealSeconds(1.6f);
        _bonusTooltip.Close();
    }

    /// <summary>Shows the running tale. Before that, gives extra time to actions whose deadline has passed, just now or while the player was away.</summary>
    async Task ShowRunning(TaleData tale)
    {
        if (Module.progress is { CanSetExtraTime: true })
            await new Tales.StartExtraTime();
        await _book.Show(tale.caption, tale.description, tale.bookImage);
        progressView.Setup(tale);
        await UpdateView(setup: true);
    }

    async Task ShowLocked(TaleData tale)
    {
        await _book.Show(tale.caption, tale.lockDesc.OrDefault(tale.description), tale.lockImage.IsNull() ? tale.bookImage : tale.lockImage);
        _lockList.SetData(tale.GetRequirement());
    }

    /// <summary>Updates the cards of timed actions, whose buttons depend on the player's items.</summary>
    void OnInventoryChanged()
    {
        foreach (var card in Cards.Select(card => card.State).OfType<TimepressActionViewState>())
            card.UpdateCompleteButton();
    }
}
