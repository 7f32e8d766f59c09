using Corvane.Gui.Games;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Flies river races with the arrow keys, and avoids the barriers that a player would see.</summary>
sealed class RacePilot(TestApp app, PlaneMiniGameScreen screen)
{
    /// <summary>How far the pilot looks ahead, and how close a barrier must be to touch the plane. Both are distances on the course.</summary>
    const float Sight = 4 * AirPlaneMiniGame.Space, Touch = 130;

    const int Lanes = 3;

    /// <summary>Flies until the race stops: at its end, after a crash, or for a question or tutorial.</summary>
    /// <param name="limit">The maximum duration, in seconds.</param>
    /// <param name="eachFrame">A callback that runs after each frame, or null.</param>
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

    /// <summary>Returns by how many lanes the plane should move: -1, 0 or 1. The plane changes its lane only if a barrier is ahead.</summary>
    int Choose()
    {
        var game = screen.Game;
        int lane = Enumerable.Range(0, Lanes).MinBy(i => MathF.Abs(game.Lines[i].StartPositionY - game.Plane.CoursePosition.Y));
        if (MathF.Abs(game.Lines[lane].StartPositionY - game.Plane.CoursePosition.Y) > 1 || Free(lane) >= Sight)
            return 0;
        int best = new[] { lane, lane - 1, lane + 1 }.Where(i => i is >= 0 and < Lanes).Where(i => i == lane || Free(i) > Touch).MaxBy(Free);
        return best - lane;
    }

    /// <summary>Returns how far the plane can fly in a lane before it touches a barrier. The maximum is <see cref="Sight"/>.</summary>
    float Free(int lane) => screen.Game.Lines[lane].CellViews
        .Where(view => view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier && view.CoursePosition.X > screen.Game.Plane.CoursePosition.X - Touch)
        .Select(view => view.CoursePosition.X - screen.Game.Plane.CoursePosition.X - Touch).Append(Sight).Min();
}
