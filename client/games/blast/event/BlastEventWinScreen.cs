using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Shows the score of a won round. First, each remaining move adds points. Then the bonus for the winning streak multiplies the score.</summary>
public sealed class BlastEventWinScreen : MinigameLevelAwardsScreen, IScreenSetup<BlastEventWinScreen.Data>, IModalScreen
{
    internal static readonly Lkey Header = "All sorted!";

    /// <summary>Contains everything on the screen. It is as large as a usual window, and scaled down in a narrower one.</summary>
    /// <remarks>The panel already contains the margin of 24 units that <see cref="WindowFit"/> leaves.</remarks>
    readonly Panel _all = new() { With = [new WindowFit(1920 - 24)], Rect = { Size = new(1920, 1080) } };
    readonly Row _goals = new() { Gap = 26, Align = new(.5f) };
    readonly MovesBlock _moves = new();

    public BlastEventWinScreen()
    {
        ContinueButton.Clicked = Close;
        var score = new Panel
        {
            Children = [Icons.Image("trophy", 150).On(Anchor.Left, 84), scoreTextArea.On(Anchor.Center, 39), multiplierMarkerView.On(Anchor.TopRight, 70)]
        };
        var result = new Column { Gap = 38, Stretches = true, Children = [_goals.Sized(height: 130), score.Sized(height: 150), _moves.Sized(height: 132)] };
        var panel = new WoodPanel(48) { With = [new KeptClear()] };
        panel.Content.Add(
            result.Sized(540).In(Anchor.Top, new(0, 90, 0, 0)),
            ContinueButton.Sized(420, 118).In(Anchor.Bottom, new(0, 0, 0, 28)));
        panel.Add(new Ribbon("", Tone.Leaf, 62, 520).Localized(Header).On(Anchor.Top, y: 6));
        _all.Add(panel.Sized(640, 820).In(Anchor.TopRight, new(0, 150, 80, 0)));
        Children = [_all];
    }

    public BlockButton ContinueButton { get; } = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46 }.Localized(GlobalKeys.Continue);

    /// <summary>A popup, because the town must stay visible behind the screen. Only its counters and buttons are hidden.</summary>
    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>How long the score is shown before the points for the remaining moves are added, in seconds. In other games, it is doubled then.</summary>
    protected override float doubleScoreDelay => 1;

    public readonly record struct Data(BlastEventScreen.GameResult gameResult, BlastEventData eventData);

    public Task Setup(Data data)
    {
        SetupInternal();
        var result = data.gameResult;
        _goals.Refill(result.goalIcons.Select(icon => CreateGoal(icon.guid)));
        _moves.Show(result);
        ShowScore(result.scoreData.scoreCount);
        multiplierMarkerView.Setup(result.scoreData.multiplierData);
        // Both begin with a pause, in which the screen opens.
        AnimateLevelScore(result).Forget();
        BlastEventTutorial.StartGameAwardTutorial(data.eventData).Forget();
        return Task.CompletedTask;
    }

    protected override void OnOpening()
    {
        MainScreen.Instance?.SetVisible(false);
        Confetti.Rain(_all, 46);
    }

    protected internal override Task OnClose()
    {
        MainScreen.Instance?.SetVisible(true);
        return base.OnClose();
    }

    /// <summary>Creates the icon of a goal with a check mark.</summary>
    static UIComponent CreateGoal(string icon) =>
        new Panel { Children = [Icons.Image(icon, 96).On(Anchor.Center, 0, -8), Badge.Check(17).On(Anchor.TopRight, 16, 18)] }.Sized(96, 96);

    void ShowScore(int score) => scoreTextArea.Text = $"{score:N0}";

    async Task AnimateLevelScore(BlastEventScreen.GameResult result)
    {
        int score = result.scoreData.scoreCount;
        using (ScreenController.LockScreen())
        {
            await Wait.RealSeconds(doubleScoreDelay);
            if (result.movesScore > 0 && !IsDestroyed)
                await _moves.CountDown(result, added => ShowScore(score + added));
        }
        // From now on, the player can already continue.
        if (!IsDestroyed && result.scoreData.multiplierData is { isEnabled: true, multiplierCoef: var factor })
            AnimateMultiplier(score + result.movesScore, factor);
    }

    /// <summary>The moves that were left in the round, and the points for them. Hidden if there are no points.</summary>
    sealed class MovesBlock : UIComponent
    {
        /// <summary>The maximum number of cups of tea that are shown. Each cup stands for a move.</summary>
        const int MostCups = 5;

        /// <summary>How long each cup takes to fade out, in seconds.</summary>
        const float CupTime = .35f;

        /// <summary>The opacity of the whole block.</summary>
        readonly CanvasGroup _movesScoreBlock = new();
        readonly Row _cups = new() { Gap = -42, Align = new(0, .5f) };
        readonly Label _movesCount = Lettering.Plain("", 40, Palette.Mocha);
        readonly Label _movesScoreText = Lettering.Plain("", 52);

        public MovesBlock()
        {
            With = [_movesScoreBlock, (WellShape.Butter with { Radius = 30 }).Drawn()];
            Children =
            [
                new Row { Gap = 8, Align = new(0, .5f), Children = [_cups, _movesCount] }.In(Anchor.Left, new(16, 0, 0, 0)),
                _movesScoreText.On(Anchor.Right, 70)
            ];
        }

        public void Show(BlastEventScreen.GameResult result)
        {
            _cups.Refill(Enumerable.Range(0, Math.Min(result.movesCount, MostCups)).Select(_ => Icons.Image(ItemStack.BlastMoves(1).GetIcon(), 92)));
            _movesCount.Text = $"{result.movesCount}";
            _movesScoreText.Localized(GlobalKeys.PlusValue[result.movesScore]);
            _movesScoreBlock.Alpha = result.movesScore > 0 ? 1 : 0;
        }

        /// <summary>Fades out the cups one after another, while the moves and their points decrease to 0. Then the block disappears.</summary>
        /// <param name="showAdded">Called in each frame with the points that have already been added to the score.</param>
        public async Task CountDown(BlastEventScreen.GameResult result, Action<int> showAdded)
        {
            Image[] cups = [.. _cups.Object.AllBelow<Image>()];
            await this.Animate(0, 1, cups.Length * CupTime, progress =>
            {
                for (int i = 0; i < cups.Length; i++)
                    cups[i].Color = Color.White.Fade(Math.Clamp(i + 1 - progress * cups.Length, 0, 1));
                int added = (int)MathF.Round(result.movesScore * progress);
                _movesCount.Text = $"{MathF.Ceiling(result.movesCount * (1 - progress))}";
                _movesScoreText.Localized(GlobalKeys.PlusValue[result.movesScore - added]);
                showAdded(added);
            }, Ease.Linear).InRealTime().Ended;
            _movesScoreBlock.FadeTo(0, .4f).InRealTime();
        }
    }
}
