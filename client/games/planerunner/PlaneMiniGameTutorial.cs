using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>The tutorials of the river race.</summary>
public static class PlaneMiniGameTutorial
{
    static readonly Lkey textIntro_1 = "We're one pilot short, Mayor. Three, two... click here.";
    static readonly Lkey textIntro_2 = "Click to fly. I'll count, but you needn't wait for me.";
    static readonly Lkey textControl_1 = "Click when you're ready. I've been ready since 'three'.";
    static readonly Lkey textControl_2 = "Sweep up or down to change lanes. Flags yes, gulls no.";
    static readonly Lkey firstObstacle_1 = "Fly around it. A crash ends the race and costs the fuel.";
    static readonly Lkey textBoosterMultiplier_1 = "Fly through this: for ten seconds, each flag counts twice.";
    static readonly Lkey textRaceAward_1 = "Flags are points, and points bring rewards. Bring all you can carry.";
    static readonly Lkey textStageAward_1 = "That's enough for the first reward. It's in one of three boxes.";
    static readonly Lkey textLeaderboard_1 = "This is you. Flags decide who is ahead.";
    static readonly Lkey textLeaderboard_2 = "Write your name here. I'll paint it on the plane.";
    static readonly Lkey textDoubleScore_1 = "You won, so the next race counts twice. Win that one, too.";

    static CharacterData Ocean => GlobalConfigs.Instance.characters.ocean;

    public static Task TryStartIntro() => MiniGameTutorial.TryStartIntro<PlaneEventData, PlaneEventPromoBehaviour>(StepsIntro, TutorialGroup.Plane);

    /// <summary>Starts the tutorial about steering, before the player's first race.</summary>
    public static Task StartControl(PlaneMiniGameScreen screen) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameControlTutorial, () => StepsControl(screen, screen.Game));

    /// <summary>Explains an obstacle or a booster that the plane approaches, if it is the first of its kind.</summary>
    public static void StartCell(PlaneMiniGameScreen screen, CellView view)
    {
        if (view.Data is MultiplierBoosterConfig && !IsFinished(TutorialId.PlaneMiniGameMultiplyBooster))
            StartBooster(screen, view).Forget();
        else if (view.Data is BarrierRunnerCellConfig && !IsFinished(TutorialId.PlaneMiniGameBarrierTutorial))
            StartBarrier(screen, view).Forget();
    }

    /// <summary>Starts the tutorial about leaderboards. The Great Sort uses the same tutorial ID, so each player sees it only once.</summary>
    public static Task StartLeaderboard(MinigamesMainScreen.Data data) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameLeaderboardTutorial, () => LeaderboardTutorial.Steps(data, Ocean, textLeaderboard_1, textLeaderboard_2));

    /// <summary>Starts the tutorial about points, when the player has won a race for the first time.</summary>
    public static Task StartRaceAward(PlaneMiniGameWinScreen screen) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameRaceAwardTutorial, () => StepsRaceAward(screen));

    public static Task StartStageAward() =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameStageAwardTutorial, () => MiniGameTutorial.StageAwardSteps(Ocean, textStageAward_1, Pivot.middleLeft));

    /// <summary>Starts the tutorial about double points, if the player has won the last race.</summary>
    public static async Task TryStartDoubleScore(PlaneEventPromoBehaviour promo)
    {
        if (promo.Progress is not { LastGameWon: true }
            || IsFinished(TutorialId.PlaneMiniGameDoubleScoreTutorial)
            || ScreenController.Instance.GetTopScreen<MinigamesMainScreen>() is not { } screen)
            return;
        // Waits until the player has received the awards of the race, because the tutorial would block the screens that show them.
        while (screen.opened && (!screen.active || screen.Locked || screen.Score.Locked || TutorialSystem.active))
            await 0f;
        if (screen.opened && promo.IsOpen)
            await TutorialSystem.Start(TutorialId.PlaneMiniGameDoubleScoreTutorial, StepsDoubleScore);
    }

    static bool IsFinished(TutorialId id) => Tutorial.InstanceReadonly.IsFinished(id);

    static Task StartBooster(PlaneMiniGameScreen screen, CellView view) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameMultiplyBooster, () => StepsMultiplyBooster(screen, screen.Game, view));

    static Task StartBarrier(PlaneMiniGameScreen screen, CellView view) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameBarrierTutorial, () => StepsBarrier(screen, screen.Game, view));

    static async Task StepsIntro(PlaneEventData data)
    {
        var button = await MiniGameTutorial.GetEventButton(data);
        await TutorialSteps.ForceClickUI(button, pivot: Pivot.middleTop).ShowText(textIntro_1, Ocean, Pivot.topLeft);
        var screen = await TutorialHelpers.WaitForScreen<MinigamesMainScreen>(active: true);
        await TutorialSteps.ForceClickUI(screen.PlayButton.Button, pivot: Pivot.middleRight).ShowText(textIntro_2, Ocean, Pivot.topLeft);
    }

    static async Task StepsControl(PlaneMiniGameScreen screen, AirPlaneMiniGame game)
    {
        Check(screen, game);
        game.StartTutorial();
        using var end = new Finally(() => game.EndTutorial());
        await TutorialSteps.Condition(() => !screen.IsWaiting).AllowUIObject(screen.Steering, addArrow: false, animate: false)
            .AddHand(screen.GetHandTargets()).ShowText(textControl_1, Ocean, Pivot.bottomLeft);
        await TutorialSteps.Condition(() => game.IsChangeLine || !screen.Plays(game)).AllowUIObject(screen.Steering, addArrow: false, animate: false)
            .AddHand(screen.GetHandTargets(1, -1)).ShowText(textControl_2, Ocean, Pivot.bottomLeft);
    }

    static async Task StepsBarrier(PlaneMiniGameScreen screen, AirPlaneMiniGame game, CellView view)
    {
        Check(screen, game);
        if (!view.Object.Active || view.CoursePosition.X <= game.Plane.CoursePosition.X)
            throw new AbortTutorialException("The plane has already passed the obstacle");
        screen.StartTutorial();
        using var end = new Finally(() => screen.EndTutorial());
        game.HighlightAllCellsByType(RunnerCellConfig.LevelCellType.Barrier, true);
        using var unmark = new Finally(() => game.HighlightAllCellsByType(RunnerCellConfig.LevelCellType.Barrier, false));
        int direction = game.NearestSafePositionAtSameColumn(view) > view.CoursePosition.Y ? 1 : -1;
        var step = TutorialStep.Start()
            .AddArrow(screen.Mark(view), Pivot.middleTop)
            .ShowText(firstObstacle_1, Ocean, direction > 0 ? Pivot.topLeft : Pivot.bottomLeft);
        await 1f;
        // Steering during the pause doesn't count, because it may still have been meant for the race.
        screen.SwipeDir = 0;
        await step.AllowUIObject(screen.Steering, addArrow: false, animate: false)
            .AddHand(screen.GetHandTargets(direction))
            .AddFinishCondition(() => screen.SwipeDir == direction || !screen.Plays(game));
        // The game counts lanes from the top. The tutorial may have interrupted another lane change.
        game.ChangeLine(-direction, forceChange: true);
    }

    static async Task StepsMultiplyBooster(PlaneMiniGameScreen screen, AirPlaneMiniGame game, CellView view)
    {
        Check(screen, game);
        screen.StartTutorial();
        using var end = new Finally(() => screen.EndTutorial());
        var step = TutorialStep.Start()
            .AddArrow(screen.Mark(view), Pivot.middleTop)
            .Highlight(screen.MarkPlane())
            .ShowText(textBoosterMultiplier_1, Ocean, Pivot.bottomLeft);
        await 1f;
        screen.SwipeDir = 0;
        await step.FinishOnAnyTap().AddFinishCondition(() => screen.SwipeDir != 0);
    }

    static async Task StepsRaceAward(PlaneMiniGameWinScreen screen)
    {
        await 1f;
        await TutorialSteps.AnyTap().AddArrow(screen.ScoreBoard, Pivot.middleBottom).ShowText(textRaceAward_1, Ocean, Pivot.bottomLeft);
    }

    static async Task StepsDoubleScore()
    {
        var screen = await MiniGameTutorial.GetMainScreen();
        // The player may have opened the leaderboard in the meantime.
        screen.Tabs.SetActiveTab(MinigamesMainScreen.PlayTab);
        var multiplier = screen.Object.GetBelow<EventX2Renderer>() ?? throw new AbortTutorialException("Multiplier renderer not found");
        await TutorialSteps.ForceClickUI(screen.PlayButton.Button, pivot: Pivot.middleLeft)
            .Highlight(multiplier)
            .ShowText(textDoubleScore_1, Ocean, Pivot.topLeft);
    }

    /// <summary>Aborts the tutorial if its race is no longer being played.</summary>
    static void Check(PlaneMiniGameScreen screen, AirPlaneMiniGame game)
    {
        if (!screen.Plays(game))
            throw new AbortTutorialException("The race is over");
    }
}
