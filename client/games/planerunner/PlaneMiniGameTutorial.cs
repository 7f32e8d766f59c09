using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>The tutorials of the river race, which is called "plane" in names. Those that run during a race are in PlaneMiniGameTutorial.Race.cs.</summary>
public static partial class PlaneMiniGameTutorial
{
    static readonly Lkey textIntro_1 = "We're one pilot short, Mayor. Three, two... click here.";
    static readonly Lkey textIntro_2 = "Click to fly. I'll count, but you needn't wait for me.";
    static readonly Lkey textRaceAward_1 = "Flags are points, and points bring rewards. Bring all you can carry.";
    static readonly Lkey textStageAward_1 = "That's enough for the first reward. It's in one of three boxes.";
    static readonly Lkey textLeaderboard_1 = "This is you. Flags decide who is ahead.";
    static readonly Lkey textLeaderboard_2 = "Write your name here. I'll paint it on the plane.";
    static readonly Lkey textDoubleScore_1 = "You won, so the next race counts twice. Win that one, too.";

    static CharacterData Ocean => GlobalConfigs.Instance.characters.ocean; // the character who speaks in all of these tutorials

    /// <summary>Introduces the event, if that hasn't happened yet.</summary>
    public static Task TryStartIntro() => MiniGameTutorial.TryStartIntro<PlaneEventData, PlaneEventPromoBehaviour>(StepsIntro, TutorialGroup.Plane);

    /// <summary>Starts the tutorial about leaderboards. The Great Sort uses the same ID, so if both events are running, only one of them shows it.</summary>
    public static Task StartLeaderboard(MinigamesMainScreen.Data data) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameLeaderboardTutorial, () => LeaderboardTutorial.Steps(data, Ocean, textLeaderboard_1, textLeaderboard_2));

    /// <summary>Starts the tutorial about points, when the player has won a race for the first time in an event.</summary>
    public static Task StartRaceAward(PlaneMiniGameWinScreen screen) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameRaceAwardTutorial, () => StepsRaceAward(screen));

    /// <summary>Starts the tutorial about rewards, when the player's points are enough for the first one.</summary>
    public static Task StartStageAward() =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameStageAwardTutorial, () => MiniGameTutorial.StageAwardSteps(Ocean, textStageAward_1, Pivot.middleLeft));

    /// <summary>Starts the tutorial about double points, if the player has won the last race. Called when the event's main screen has opened.</summary>
    public static async Task TryStartDoubleScore(PlaneEventPromoBehaviour promo)
    {
        if (promo.Progress is not { LastGameWon: true }
            || IsFinished(TutorialId.PlaneMiniGameDoubleScoreTutorial) // Start checks this, too, but only after the wait
            || ScreenController.Instance.GetTopScreen<MinigamesMainScreen>() is not { } screen)
            return;
        // The tutorial would block the screens that show the awards of the race.
        await Await.While(() => screen.opened && IsBusy(screen));
        if (screen.opened && promo.IsOpen)
            await TutorialSystem.Start(TutorialId.PlaneMiniGameDoubleScoreTutorial, StepsDoubleScore);
    }

    static bool IsFinished(TutorialId id) => Tutorial.InstanceReadonly.IsFinished(id);

    /// <summary>Returns whether a tutorial is running, or the screen is opening, counting new points or covered by another one, such as an award.</summary>
    static bool IsBusy(MinigamesMainScreen screen) => TutorialSystem.active || !screen.active || screen.Locked || screen.Score.Locked;

    static async Task StepsIntro(PlaneEventData data)
    {
        await MiniGameTutorial.ClickEventButton(data, textIntro_1, Ocean);
        var screen = await TutorialHelpers.WaitForScreen<MinigamesMainScreen>(active: true);
        await TutorialSteps.ForceClickUI(screen.PlayButton.Button, pivot: Pivot.middleRight).ShowText(textIntro_2, Ocean, Pivot.topLeft);
    }

    static async Task StepsRaceAward(PlaneMiniGameWinScreen screen)
    {
        // Lets the player see the points first.
        await 1f;
        await TutorialSteps.AnyTap().AddArrow(screen.ScoreBoard, Pivot.middleBottom).ShowText(textRaceAward_1, Ocean, Pivot.bottomLeft);
    }

    static async Task StepsDoubleScore()
    {
        var screen = await MiniGameTutorial.GetMainScreen();
        // The player may have opened the leaderboard in the meantime.
        screen.Tabs.SetActiveTab(screen.PlayTab);
        var multiplier = screen.Object.GetBelow<EventX2Renderer>() ?? throw new AbortTutorialException("Multiplier renderer not found");
        await TutorialSteps.ForceClickUI(screen.PlayButton.Button, pivot: Pivot.middleLeft)
            .Highlight(multiplier)
            .ShowText(textDoubleScore_1, Ocean, Pivot.topLeft);
    }
}
