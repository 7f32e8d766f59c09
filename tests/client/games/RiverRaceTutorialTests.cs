using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials that appear during river races and on the screens between them.</summary>
public sealed class RiverRaceTutorialTests : RiverRaceEventTests
{
    const TutorialId
        Introduction = TutorialId.PlaneMiniGameIntroTutorial,
        Steering = TutorialId.PlaneMiniGameControlTutorial,
        Leaderboard = TutorialId.PlaneMiniGameLeaderboardTutorial,
        DoublePoints = TutorialId.PlaneMiniGameDoubleScoreTutorial;

    /// <summary>A score that is enough for the event's first award and for the leaderboard.</summary>
    const int ScoreForAwards = 60;

    [Fact]
    public void SteeringIsExplainedBeforeTheFirstRace() => PlayDuringRace(Steering, "firstFlight");

    [Fact]
    public void FirstObstacleIsExplainedInFlight() =>
        PlayDuringRace(TutorialId.PlaneMiniGameBarrierTutorial, "gullsAwake", fly: _ => App.Press(Key.Up));

    [Fact]
    public void FirstMultiplierIsExplainedInFlight() =>
        PlayDuringRace(TutorialId.PlaneMiniGameMultiplyBooster, "doubleFlight", fly: race => new RacePilot(App, race).Fly());

    /// <summary>After the first won race, tutorials explain its points, its award, the leaderboard, and why the next race counts twice.</summary>
    [Theory]
    [InlineData(TutorialId.PlaneMiniGameRaceAwardTutorial)]
    [InlineData(TutorialId.PlaneMiniGameStageAwardTutorial)]
    [InlineData(Leaderboard)]
    [InlineData(DoublePoints)]
    public void TutorialsExplainTheAwardsOfARace(TutorialId id) => new TutorialPlayer(App).PlayTutorial(id, () =>
    {
        OpenRace().CompleteLevel(ScoreForAwards);
        ContinueUntilATutorialStarts();
    });

    /// <summary>The tutorial about the leaderboard opens its tab. The next tutorial, about double points, needs the tab with the play button.</summary>
    [Fact]
    public void TutorialAboutDoublePointsFollowsASkippedLeaderboardTutorial()
    {
        ForgetTutorials(Leaderboard, DoublePoints);
        WinRace(ScoreForAwards);
        TakeAwardsUntil(() => TutorialSystem.IsTutorialActive(Leaderboard));
        App.Until(() => TutorialBehaviour.Instance.WaitsForAnyTap);
        App.Advance(.5f);
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        PlayTutorialAboutDoublePoints();
    }

    /// <summary>The player opens the leaderboard while the new points are being animated. That ends the animation, and the tutorial starts.</summary>
    [Fact]
    public void TutorialAboutDoublePointsLeavesTheLeaderboard()
    {
        ForgetTutorials(DoublePoints);
        WinRace(score: 10);
        App.Until(() => Top is MinigamesMainScreen { active: true });
        App.Advance(.5f);
        App.Click(((MinigamesMainScreen)Top).RatingTab.Rect);
        PlayTutorialAboutDoublePoints();
    }

    /// <summary>The last click of the introduction starts the first race. The screen for a new level must not open during the race.</summary>
    [Fact]
    public void LevelUpScreenWaitsUntilThePlayerHasLeftTheFirstRace()
    {
        ForgetTutorials(Introduction, Steering);
        AutoScreenSystem.TryShowScreens().Forget();
        var player = new TutorialPlayer(App);
        player.PlayUntil(() => Top is MinigamesMainScreen { active: true });

        var nextLevel = ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel);
        App.Await(new ChangeInventory { stacks = [nextLevel] }.WaitForServerApprove());
        player.PlayUntil(() => Tutorial.InstanceReadonly.IsFinished(Steering));
        AssertCompleted(Steering);

        ((PlaneMiniGameScreen)Top).CompleteLevel(score: 10);
        LeaveWinScreen();
        App.Until(() => IsMainScreenReady);
        App.Press(Key.Escape);
        App.Until(() => Top is LevelUpScreen);
    }

    /// <summary>Marks tutorials as not completed, so that they can start again. All others stay completed.</summary>
    static void ForgetTutorials(params TutorialId[] tutorials)
    {
        foreach (var id in tutorials)
            new ForgetTutorial { id = id }.Run();
    }

    /// <summary>Plays a tutorial that starts during a race, and checks that the race can be continued after it.</summary>
    /// <param name="id">The tutorial.</param>
    /// <param name="track">The name of the first track on which the tutorial starts.</param>
    /// <param name="fly">A callback that flies until the tutorial starts, or null if that happens before the flight.</param>
    void PlayDuringRace(TutorialId id, string track, Action<PlaneMiniGameScreen>? fly = null)
    {
        PlaneMiniGameScreen race = null!;
        new TutorialPlayer(App).PlayTutorial(id, () =>
        {
            race = OpenRaceOn(track, seed: 2);
            fly?.Invoke(race);
        });
        new RacePilot(App, race).Fly();
        App.Until(() => Top is PlaneMiniGameWinScreen or FailLevelPopup);
    }

    /// <summary>After a won race, continues on the way to the event's main screen until a tutorial starts or this screen is ready.</summary>
    void ContinueUntilATutorialStarts()
    {
        App.Until(() => Top is PlaneMiniGameWinScreen);
        while (!IsMainScreenReady && !TutorialSystem.active)
        {
            if (Top is PlaneMiniGameWinScreen { Locked: false } win)
                App.Click(win.ContinueButton.Rect);
            else
                TakeAward();
        }
    }

    void PlayTutorialAboutDoublePoints()
    {
        App.Until(() => TutorialSystem.IsTutorialActive(DoublePoints));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        AssertCompleted(DoublePoints);
    }

    static void AssertCompleted(TutorialId id) => Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id));
}
