using Corvane.Games;
using Corvane.Gui.Games;
using Corvane.Story;

namespace Corvane.Tutorials;

// The tutorials during a race: about steering, and about the first obstacle and the first booster, which pause the race.
public static partial class PlaneMiniGameTutorial
{
    static readonly Lkey textControl_1 = "Click when you're ready. I've been ready since 'three'.";
    static readonly Lkey textControl_2 = "Sweep up or down to change lanes. Flags yes, gulls no.";
    static readonly Lkey firstObstacle_1 = "Fly around it. A crash ends the race and costs the fuel.";
    static readonly Lkey textBoosterMultiplier_1 = "Fly through this: for ten seconds, each flag counts twice.";

    /// <summary>Starts the tutorial about steering, before the player's first race in each event.</summary>
    public static Task StartControl(PlaneMiniGameScreen screen) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameControlTutorial, () => StepsControl(screen));

    /// <summary>Explains the first obstacle and the first multiplier that the plane approaches in each event. Does nothing for other cells.</summary>
    public static void StartCell(PlaneMiniGameScreen screen, CellView view)
    {
        // Must not allocate memory in a race, so it skips finished tutorials. Lambdas are in other methods: here, each call would allocate their closure.
        if (view.Data is MultiplierBoosterConfig && !IsFinished(TutorialId.PlaneMiniGameMultiplyBooster))
            StartBooster(screen, view).Forget();
        else if (view.Data is BarrierRunnerCellConfig && !IsFinished(TutorialId.PlaneMiniGameBarrierTutorial))
            StartBarrier(screen, view).Forget();
    }

    static Task StartBooster(PlaneMiniGameScreen screen, CellView view) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameMultiplyBooster, () => StepsMultiplyBooster(screen, view));

    static Task StartBarrier(PlaneMiniGameScreen screen, CellView view) =>
        TutorialSystem.Start(TutorialId.PlaneMiniGameBarrierTutorial, () => StepsBarrier(screen, view));

    /// <summary>The player starts the race, and then changes lanes once. Until then, no new rows appear on the track.</summary>
    static async Task StepsControl(PlaneMiniGameScreen screen)
    {
        CheckRace(screen);
        var game = screen.Game;
        game.StartTutorial();
        using var end = new Finally(game.EndTutorial);
        await TutorialSteps.Condition(() => !screen.IsWaiting).AllowSteering(screen).ShowText(textControl_1, Ocean, Pivot.bottomLeft);
        await TutorialSteps.Condition(() => game.IsChangeLine || !screen.Plays(game))
            .AllowSteering(screen, 1, -1).ShowText(textControl_2, Ocean, Pivot.bottomLeft);
    }

    /// <summary>The player must steer around an obstacle. The race then continues on the new lane.</summary>
    static async Task StepsBarrier(PlaneMiniGameScreen screen, CellView view)
    {
        CheckRace(screen);
        var game = screen.Game;
        if (!view.Object.Active || view.CoursePosition.X <= game.Plane.CoursePosition.X)
            throw new AbortTutorialException("The plane has already passed the obstacle");
        screen.StartTutorial();
        using var end = new Finally(screen.EndTutorial);
        game.HighlightAllCellsByType(RunnerCellConfig.LevelCellType.Barrier, true);
        using var unmark = new Finally(() => game.HighlightAllCellsByType(RunnerCellConfig.LevelCellType.Barrier, false));
        bool isUp = game.NearestSafePositionAtSameColumn(view) > view.CoursePosition.Y;
        int direction = isUp ? 1 : -1;
        var step = TutorialStep.Start()
            .AddArrow(screen.Mark(view), Pivot.middleTop)
            .ShowText(firstObstacle_1, Ocean, isUp ? Pivot.topLeft : Pivot.bottomLeft);
        await IgnoreEarlySteering(screen);
        await step.AllowSteering(screen, direction).AddFinishCondition(() => screen.SwipeDir == direction || !screen.Plays(game));
        // The game counts lanes from the top. The tutorial may have interrupted another lane change.
        game.ChangeLine(isUp ? -1 : 1, forceChange: true);
    }

    /// <summary>Shows the player what a booster does. Any click or steering continues the race.</summary>
    static async Task StepsMultiplyBooster(PlaneMiniGameScreen screen, CellView view)
    {
        CheckRace(screen);
        screen.StartTutorial();
        using var end = new Finally(screen.EndTutorial);
        var step = TutorialStep.Start()
            .AddArrow(screen.Mark(view), Pivot.middleTop)
            .Highlight(screen.MarkPlane())
            .ShowText(textBoosterMultiplier_1, Ocean, Pivot.bottomLeft);
        await IgnoreEarlySteering(screen);
        await step.FinishOnAnyTap().AddFinishCondition(() => screen.SwipeDir != 0);
    }

    /// <summary>Lets the player steer during a step. A hand shows how: it drags up (1) and down (-1), or only presses if there are no directions.</summary>
    static ITutorialStep AllowSteering(this ITutorialStep step, PlaneMiniGameScreen screen, params int[] directions) =>
        step.AllowUIObject(screen.Steering, addArrow: false, animate: false).AddHand(screen.GetHandTargets(directions));

    /// <summary>Ignores how the player steers during the first second of a tutorial, because that may still have been meant for the race.</summary>
    static async Task IgnoreEarlySteering(PlaneMiniGameScreen screen)
    {
        await 1f;
        screen.SwipeDir = 0;
    }

    static void CheckRace(PlaneMiniGameScreen screen)
    {
        if (screen.IsInterrupted)
            throw new AbortTutorialException("The race is over");
    }
}
