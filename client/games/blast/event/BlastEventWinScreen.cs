using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Shows the score of a won round. First, each remaining move adds points. Then the bonus for the winning streak multiplies the score.</summary>
public sealed class BlastEventWinScreen : MinigameLevelAwardsScreen, IScreenSetup<BlastEventWinScreen.Data>
{
    /// <summary>The maximum number of cups that are shown. Each cup stands for a remaining move.</summary>
    const int MostCups = 5;

    const float CupTime = .35f, InnerWidth = 612;

    internal static readonly Lkey Header = "All sorted!";

    readonly Panel _all = new() { Rect = { Size = new(1920, 1080) } };
    readonly Panel _goals = new() { With = [new Row { Gap = 26, Align = new(.5f) }] };
    readonly Panel _cups = new() { With = [new Row { Gap = -42, Align = new(0, .5f), FitsWidth = true, FitsHeight = true }] };
    readonly Label _movesCount = Lettering.Plain("", 40, Palette.Mocha);
    readonly CanvasGroup _movesScoreBlock = new();
    readonly Label _movesScoreText = Lettering.Plain("", 52);

    public BlastEventWinScreen()
    {
        ContinueButton.Clicked = Close;
        var panel = new WoodPanel(48) { With = [new KeptClear()] }.At(1200, 150, 640, 820);
        var bonus = new Panel { With = [_movesScoreBlock, new ShapeImage { Shape = WellShape.Butter with { Radius = 30 }, TakesPointers = false }] };
        var moves = new Panel { With = [new Row { Gap = 8, Align = new(0, .5f) }], Children = [_cups, _movesCount] };
        bonus.Add(moves.At(16, 0, 380, 132), _movesScoreText.Around(470, 66));
        panel.Content.Add(
            _goals.At(20, 90, InnerWidth - 40, 130),
            Icons.Image("trophy", 150).Around(120, 330),
            scoreTextArea.Around(345, 330),
            multiplierMarkerView.Around(506, 252),
            bonus.At(36, 446, 540, 132),
            ContinueButton.At(96, 634, 420, 118));
        _all.Add(panel, new Ribbon("", Tone.Leaf, 62, 520).Localized(Header).Around(1520, 156));
        Children = [_all];
    }

    public BlockButton ContinueButton { get; } = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46 }.Localized(GlobalKeys.Continue);

    public string Score => scoreTextArea.Text;

    /// <summary>A popup, because the town must stay visible behind the screen.</summary>
    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public readonly record struct Data(BlastEventScreen.GameResult gameResult, BlastEventData eventData);

    public Task Setup(Data data)
    {
        SetupInternal();
        var result = data.gameResult;
        Fill(_goals, result.goalIcons.Select(icon => Done(icon.guid)));
        Fill(_cups, Enumerable.Range(0, Math.Min(result.movesCount, MostCups)).Select(_ => Icons.Image(ItemStack.BlastMoves(1).GetIcon(), 92)));
        _movesCount.Text = $"{result.movesCount}";
        scoreTextArea.Text = $"{result.scoreData.scoreCount:N0}";
        multiplierMarkerView.Setup(result.scoreData.multiplierData);
        _movesScoreText.Localized(GlobalKeys.PlusValue[result.movesScore]);
        _movesScoreBlock.Alpha = result.movesScore > 0 ? 1 : 0;
        AnimateLevelScore(result).Forget();
        BlastEventTutorial.StartGameAwardTutorial(data.eventData).Forget();
        return Task.CompletedTask;
    }

    /// <summary>Does nothing, so that an accidental click doesn't close the screen.</summary>
    public override void OutsideClick()
    {
    }

    protected internal override Task OnOpen()
    {
        MainScreen.Instance?.SetVisible(false);
        Confetti.Rain(_all, 46);
        return base.OnOpen();
    }

    protected internal override Task OnClose()
    {
        MainScreen.Instance?.SetVisible(true);
        return base.OnClose();
    }

    protected override float doubleScoreDelay => 1;

    /// <summary>Scales the screen down in narrow windows.</summary>
    protected override void Arrange() => _all.Object.Scale = new(FitWidth(1896));

    static UIComponent Done(string icon)
    {
        var goal = new Panel { Rect = { Size = new(96) } };
        goal.Add(Icons.Image(icon, 96).Around(48, 56), Badge.Check(17).Around(80, 18));
        return goal;
    }

    static void Fill(Panel container, IEnumerable<UIComponent> things)
    {
        container.Object.DestroyChildren();
        container.Add([.. things]);
    }

    async Task AnimateLevelScore(BlastEventScreen.GameResult result)
    {
        int score = result.scoreData.scoreCount, end = score + result.movesScore;
        using (ScreenController.LockScreen())
        {
            await Wait.RealSeconds(doubleScoreDelay);
            if (result.movesScore > 0 && !IsDestroyed)
                await AddMovesScore(score, end, result.movesCount);
        }
        if (!IsDestroyed && result.scoreData.multiplierData is { isEnabled: true, multiplierCoef: var factor })
            AnimateMultiplier(end, factor);
    }

    /// <summary>Fades out the cups, which stand for the remaining moves, one after another. Meanwhile, adds the points for these moves to the score.</summary>
    /// <param name="score">The score without the remaining moves.</param>
    /// <param name="end">The score with the remaining moves.</param>
    /// <param name="moves">The number of remaining moves.</param>
    async Task AddMovesScore(int score, int end, int moves)
    {
        Image[] cups = [.. _cups.Object.AllBelow<Image>()];
        await this.Animate(0, 1, cups.Length * CupTime, progress =>
        {
            for (int i = 0; i < cups.Length; i++)
                cups[i].Color = Color.White.Fade(Math.Clamp(i + 1 - progress * cups.Length, 0, 1));
            _movesCount.Text = $"{MathF.Ceiling(moves * (1 - progress))}";
            int counted = score + (int)MathF.Round((end - score) * progress);
            scoreTextArea.Text = $"{counted:N0}";
            _movesScoreText.Localized(GlobalKeys.PlusValue[end - counted]);
        }, Ease.Linear).InRealTime().Ended;
        _movesScoreBlock.FadeTo(0, .4f).InRealTime();
    }
}

/// <summary>The gift boxes that hide an award of The Great Sort. The player opens one of them.</summary>
public sealed class BlastEventAwardScreen : MiniGameAwardScreen;

/// <summary>Explains the rules of The Great Sort.</summary>
public sealed class BlastEventTipScreen() : TipScreen(Header, ("truck", Truck), ("doubler", Streak), ("trophy", Points))
{
    static readonly Lkey Header = "How to sort";
    static readonly Lkey Truck = "Fill the truck before your moves run out.";
    static readonly Lkey Streak = "Win round after round, and each counts for more: up to twice as much.";
    static readonly Lkey Points = "Points bring rewards, and the ranking brings one more.";
}
