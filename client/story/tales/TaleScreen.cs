using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Shows the running tale: its inscription, and a card for each possible action. Between two tales, shows what the next one requires.</summary>
/// <remarks>TaleScreen.Clicks.cs contains what the buttons on the cards do, and TaleScreen.Actions.cs how the actions change when the screen opens.</remarks>
public sealed partial class TaleScreen : PurseScreen, IScreenSetup, IDropTargetProvider, IPreventPromoScreen
{
    static readonly Lkey<int> TooltipAwardDescription = "Including [0] for your choice";

    /// <summary>The size of the window and the width of the inscription above it, in UI units.</summary>
    const float Width = 1660, Height = 916, BeamWidth = 1716;

    /// <summary>The distance of the cards from the left edge of the window's content, in UI units.</summary>
    const float CardsLeft = 540;

    readonly WoodPanel _window = new() { With = [new WindowFit(BeamWidth + 60)] };
    readonly TaleCostCount _costCount = new();
    readonly Image _taleImage = new() { TakesPointers = false };
    readonly TitleBoard _captionText = new("", 44, 360) { LongestText = 370 };
    readonly Label _descriptionText = Lettering.Sentence("", 30);
    readonly TaleCardList _cards;

    /// <summary>Shown in place of the cards while no tale is running: a lock, and what the player needs for the next tale.</summary>
    readonly Column _lockRoot = new() { Gap = 30, Align = new(.5f, 1) };

    readonly SimpleList _lockList = new() { prefab = () => new NeedRequirement(200), With = [new Row { Gap = 30, Align = new(.5f) }] };
    readonly MessageTooltip _photoTooltip = new() { position = TooltipPosition.Bottom, autoClose = false };
    readonly NewestLoad _pictures = new();

    public TaleScreen() : base(purse: new(-PurseRight, -12))
    {
        _cards = new(this);
        _lockRoot.Add(Icons.Image("lock", 200), _lockList.Sized(900, 240));
        _window.Content.Add(
            CreateBook().In(Anchor.TopLeft, new(36, 122, 0, 0)),
            _cards.scrollRect.In(Anchor.TopLeft, new(CardsLeft, 92, 0, 0)),
            _lockRoot.Sized(TaleActionViewState.Width, 470).In(Anchor.TopLeft, new(CardsLeft, 242, 0, 0)));
        _window.Add(progressView.In(Anchor.Top, new(0, -40, 0, 0)), RoundButton.Close(Close).On(Anchor.TopRight, -8, -36), _photoTooltip);
        Body.Add(_window.Sized(Width, Height).On(Anchor.Center, y: -66));
        // The counter of lamp oil is to the left of the purse.
        Children = [_costCount.In(Anchor.TopRight, new(0, 12, PurseRight + PurseWidth + 14, 0))];
        SubscribeWhenActive(OnInventoryChanged).To<Inventory>();
    }

    public TaleCardLayout CardLayout => _cards.Layout;

    public TaleProgressView progressView { get; } = new(BeamWidth);

    public IEnumerable<TaleActionView> Cards => _cards.Views;

    static Tales Module => Tales.InstanceReadonly;

    /// <summary>Opens the screen after a click on a button or an object in the world. Ignores the click while an action is being completed.</summary>
    public static Task OpenByClick() => ScreenController.Instance.GetScreenNow<TaleScreen>() is { Locked: true } ? Task.CompletedTask : Show();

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

    /// <summary>Opens the screen again after the player has accepted a timed action, and explains that action the first time.</summary>
    public static async Task ShowAfterTimepress(TimepressTaleActionData action)
    {
        var screen = await ScreenController.Screen<TaleScreen>().Show();
        if (screen.GetActionView(action) is { } card && Module.GetProgress(action) is { Started: true })
            TalesTimepressAwardTutorial.Start(card).Forget();
    }

    public async Task Setup()
    {
        _photoTooltip.Close();
        var running = GameSceneTales.Get()?.ActiveTale;
        foreach (var part in (UIComponent[])[progressView, _cards.scrollRect, _costCount])
            part.Object.Active = running != null;
        _lockRoot.Object.Active = running == null;
        if (running != null)
            await ShowRunning(running);
        else if (GameSceneTales.Get()?.FirstPendingTale is { } next)
            await ShowLocked(next);
    }

    public IDropTarget? GetDropTarget(ItemStack stack) => GameSceneTales.Get()?.IsActiveTaleReward(stack) == true ? progressView : null;

    public TaleActionView? GetActionView(TaleActionData action) => _cards.Find(card => card.Data == action);

    /// <summary>Returns the button that completes the first action. Tutorials point at it.</summary>
    public BlockButton GetFirstCompleteButton() => _cards.GetFirst().State.completeButton;

    /// <summary>Returns the first card of a timed action, or null if there is none. Tutorials point at it.</summary>
    public TaleActionView? GetTimepressView() => _cards.Find(card => card.Data is TimepressTaleActionData);

    /// <summary>Explains for a moment why an action has brought more letters of the inscription than usual.</summary>
    /// <param name="bonus">The number of letters for the player's answer.</param>
    internal async Task ShowPhotoTooltip(int bonus)
    {
        const float Seconds = 1.6f;
        _photoTooltip.Show(progressView.Rect, TooltipAwardDescription[bonus]);
        await Wait.RealSeconds(Seconds);
        _photoTooltip.Close();
    }

    async Task ShowRunning(TaleData tale)
    {
        // The player gets extra time for actions whose deadline has passed, just now or while the player was away.
        if (Module.progress is { CanSetExtraTime: true })
            await new Tales.StartExtraTime();
        await ShowBook(tale, tale.description, tale.bookImage);
        progressView.Setup(tale);
        await UpdateView(setup: true);
    }

    async Task ShowLocked(TaleData tale)
    {
        await ShowBook(tale, tale.lockDesc.OrDefault(tale.description), tale.lockImage.IsNull() ? tale.bookImage : tale.lockImage);
        _lockList.SetData(tale.GetRequirement());
    }

    Task ShowBook(TaleData tale, Lkey description, AssetReferenceSprite picture)
    {
        _captionText.Localized(tale.caption);
        _descriptionText.Localized(description);
        return _pictures.Show(this, App.Assets.LoadAsync<Sprite>(picture.guid), _taleImage.Show);
    }

    /// <summary>Creates the left side of the window: the tale's picture in a frame, its caption on the frame's lower edge, and the description.</summary>
    Column CreateBook()
    {
        var picture = new Panel { With = [new PlateShape(Palette.White, 22).Drawn(), new Mask()], Children = [_taleImage.Sized(460, 402.5f)] };
        var frame = new BlockShape(Palette.Card, 30, 8).Drawn();
        frame.Add(picture.In(Anchor.Fill, new(10, 10, 10, 18)), _captionText.On(Anchor.Bottom, y: 6));
        return new Column { Gap = 58, Align = new(.5f, 1), Children = [frame.Sized(478, 430), _descriptionText.Sized(438, 250)] };
    }

    /// <summary>Updates the cards of timed actions, whose buttons depend on the player's items.</summary>
    void OnInventoryChanged()
    {
        foreach (var card in Cards)
            (card.State as TimepressActionViewState)?.UpdateCompleteButton();
    }
}
