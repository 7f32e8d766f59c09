using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Shows the points of a won race. If the player had won the previous race, too, the points are doubled.</summary>
public sealed class PlaneMiniGameWinScreen : MinigameLevelAwardsScreen, IScreenSetup<AirPlaneMiniGame.RaceDataWrapper>, IModalScreen
{
    static readonly Lkey Header = "Safely home!";

    /// <summary>The content, in the centre of the window. Narrow windows cut off only the outer ends of the bunting.</summary>
    readonly Panel _content = new() { Rect = { Size = new(1920, 1080) } };

    public PlaneMiniGameWinScreen()
    {
        ContinueButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46, Clicked = Close }.Localized(GlobalKeys.Continue);
        ScoreBoard.Add(
            Icons.Image("flag", 180).On(Anchor.Left, 126, 9),
            scoreTextArea.On(Anchor.Center, 40, 3),
            multiplierMarkerView.On(Anchor.BottomRight, 42, 40));
        _content.Add(
            // The bunting hangs between the title and the upper corners of the window, which are higher.
            CreateBunting(flags: 18, left: 0, right: .5f).In(Anchor.TopLeft, new(-24, 40, 0, 0)),
            CreateBunting(flags: 19, left: .5f, right: 0).In(Anchor.TopRight, new(0, 40, -24, 0)),
            ScoreBoard.Sized(520, 190).On(Anchor.Top, y: 296),
            new Ribbon("", Tone.Sky, 66, 620).Localized(Header).On(Anchor.Top, y: 138),
            ContinueButton.Sized(420, 118).On(Anchor.Bottom, y: 104));
        Children = [_content];
    }

    public BlockButton ContinueButton { get; }

    public Panel ScoreBoard { get; } = new() { With = [new KeptClear(), new TitleBoardShape(190).Drawn()] };

    public string Score => scoreTextArea.Text;

    /// <summary>A popup, because the river must stay visible behind the screen.</summary>
    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public Task Setup(AirPlaneMiniGame.RaceDataWrapper race)
    {
        SetupInternal();
        scoreTextArea.Text = $"{race.score:N0}";
        multiplierMarkerView.Setup(new(isEnabled: race.lastWon, multiplierCoef: TLEEventPromoProgress.StreakFactor));
        if (race.lastWon)
            DoubleScore(race.score).Forget();
        return Task.CompletedTask;
    }

    protected internal override async Task OnOpen()
    {
        Confetti.Rain(_content, 60);
        await base.OnOpen();
        PlaneMiniGameTutorial.StartRaceAward(this).Forget();
    }

    /// <summary>Creates one half of the bunting. Its ends hang at these heights, from 0 (the top) to 1 (the bottom).</summary>
    static ShapeImage CreateBunting(int flags, float left, float right) =>
        new BuntingShape(flags, left, Bow: .95f, right) { Length = 70 }.Drawn().Sized(640, 150);

    /// <summary>Shows how the score doubles. Until then, the player can't continue: the button is hidden, and the lock blocks the Escape key.</summary>
    async Task DoubleScore(int score)
    {
        using var busy = Lock();
        ContinueButton.Object.Active = false;
        await Wait.RealSeconds(doubleScoreDelay);
        if (IsDestroyed)
            return;
        await AnimateMultiplier(score, TLEEventPromoProgress.StreakFactor).Ended;
        if (!IsDestroyed)
            ContinueButton.Object.Active = true;
    }
}
