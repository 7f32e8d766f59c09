using Corvane.Gui.Games;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Flies races with the arrow keys, by what is seen of the river.</summary>
sealed class RacePilot(TestApp app, PlaneMiniGameScreen screen)
{
    /// <summary>So far a pilot looks ahead: four rows.</summary>
    const float Sight = 4 * AirPlaneMiniGame.Space, Touch = 130;

    const int Lanes = 3;

    /// <summary>Until the race stands still: at its end, after a crash, for a question or a lesson.</summary>
    /// <param name="limit">Seconds.</param>
    /// <param name="eachFrame">Called while it flies.</param>
    public void Fly(float limit = 120, Action? eachFrame = null)
    {
        if (screen.IsWaiting)
            app.Press(Key.Up);
        for (double end = App.Clock.Now + limit; screen.IsFlying && !TutorialSystem.active && App.Clock.Now < end;)
        {
            int step = Choose();
            if (step != 0)
                app.Press(step < 0 ? Key.Up : Key.Down);
            else
                app.Frames();
            eachFrame?.Invoke();
        }
    }

    /// <summary>Stays where it is free, and else goes where it is free for longest.</summary>
    int Choose()
    {
        var game = screen.Game;
        int lane = Enumerable.Range(0, Lanes).MinBy(i => MathF.Abs(game.Lines[i].StartPositionY - game.Plane.CoursePosition.Y));
        if (MathF.Abs(game.Lines[lane].StartPositionY - game.Plane.CoursePosition.Y) > 1 || Free(lane) >= Sight)
            return 0;
        int best = new[] { lane, lane - 1, lane + 1 }.Where(i => i is >= 0 and < Lanes).Where(i => i == lane || Free(i) > Touch).MaxBy(Free);
        return best - lane;
    }

    /// <summary>The way before the next barrier.</summary>
    float Free(int lane) => screen.Game.Lines[lane].CellViews
        .Where(view => view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier && view.CoursePosition.X > screen.Game.Plane.CoursePosition.X - Touch)
        .Select(view => view.CoursePosition.X - screen.Game.Plane.CoursePosition.X - Touch).Append(Sight).Min();
}
