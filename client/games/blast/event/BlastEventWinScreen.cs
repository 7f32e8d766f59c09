using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Shows the score of a won round. First, each remaining move adds points. Then the bonus for the winning streak multiplies the score.</summary>
public sealed class BlastEventWinScreen : MinigameLevelAwardsScreen, IScreenSetup<BlastEventWinScreen.Data>, IModalScreen
{
    internal static readonly Lkey Header = "All sorted!";

    /// <summary>Contains everything. It is as wide as a usual window, including the margins that <see cref="WindowFit"/> leaves.</summary>
    readonly Panel _window = new() { With = [new WindowFit(1920 - WindowFit.Margins)], Rect = { Size = new(1920, 1080) } };
    readonly Row _goals = new() { Gap = 26, Align = new(.5f) };
    readonly RemainingMovesView _moves = new();

    public BlastEventWinScreen()
    {
        ContinueButton.Clicked = Close;
        _window.Add(CreatePanel().Sized(640, 820).In(Anchor.TopRight, new(0, 150, 80, 0)));
        Children = [_window];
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
        _moves.Show(result.movesCount, result.movesScore);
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
        Confetti.Rain(_window, 46);
    }

    protected internal override Task OnClose()
    {
        MainScreen.Instance?.SetVisible(true);
        return base.OnClose();
    }

    WoodPanel CreatePanel()
    {
        var score = new Panel();
        score.Add(Icons.Image("trophy", 150).On(Anchor.Left, 84, 3), scoreTextArea.On(Anchor.Center, 39, 3), multiplierMarkerView.On(Anchor.TopRight, 70, -6));
        var rows = new Column { Gap = 38, Stretches = true, Children = [_goals.Sized(height: 130), score.Sized(height: 150), _moves.Sized(height: 132)] };
        var panel = new WoodPanel(48) { With = [new KeptClear()] };
        panel.Content.Add(
            rows.Sized(540).In(Anchor.Top, new(0, 90, 0, 0)),
            ContinueButton.Sized(420, 118).In(Anchor.Bottom, new(0, 0, 0, 28)));
        panel.Add(new Ribbon("", Tone.Leaf, 62, 520).Localized(Header).On(Anchor.Top, y: 6));
        return panel;
    }

    static UIComponent CreateGoal(string icon) =>
        new Panel { Children = [Icons.Image(icon, 96).On(Anchor.Center, 0, -8), Badge.Check(17).On(Anchor.TopRight, 16, 18)] }.Sized(96, 96);

    void ShowScore(int score) => scoreTextArea.Text = $"{score:N0}";

    async Task AnimateLevelScore(BlastEventScreen.GameResult result)
    {
        int score = result.scoreData.scoreCount, finalScore = score + result.movesScore;
        using (ScreenController.LockScreen())
        {
            await Wait.RealSeconds(doubleScoreDelay);
            if (result.movesScore > 0 && !IsDestroyed)
                await _moves.CountDown(result.movesCount, result.movesScore, counted => ShowScore(score + counted));
        }
        // The screen is no longer locked, so the player can continue during this animation.
        if (!IsDestroyed && result.scoreData.multiplierData is { isEnabled: true, multiplierCoef: var factor })
            AnimateMultiplier(finalScore, factor);
    }
}
