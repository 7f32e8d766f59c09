namespace Corvane.Games;

// Members for the tutorials of the race.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>Whether the tutorial about steering is running. No new obstacles or flags appear until it ends.</summary>
    public bool IsActiveTutorial { get; private set; }

    /// <summary>Whether the player has changed lanes since the tutorial about steering started.</summary>
    public bool IsChangeLine { get; private set; }

    public void StartTutorial() => (IsActiveTutorial, IsChangeLine) = (true, false);

    public void EndTutorial() => IsActiveTutorial = false;

    public void HighlightAllCellsByType(RunnerCellConfig.LevelCellType type, bool enabled)
    {
        foreach (var line in _lines)
            foreach (var view in line.CellViews)
                if (view.Data.CellType == type)
                    view.Highlight(enabled);
    }

    /// <summary>Finds the nearest lane on which the plane can fly past an obstacle.</summary>
    /// <returns>The height of the lane on the course.</returns>
    public float NearestSafePositionAtSameColumn(CellView target) => _lines
        .OrderBy(line => IsBlocked(line, target.CoursePosition.X))
        .ThenBy(line => MathF.Abs(line.StartPositionY - target.CoursePosition.Y))
        .First().StartPositionY;

    static bool IsBlocked(Line line, float x) =>
        line.CellViews.Any(view =>
            view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier && MathF.Abs(view.CoursePosition.X - x) < 2 * CellView.ColliderRadius);
}
