namespace Corvane.Games;

/// <summary>A lane of the river, with the objects on it, such as flags and obstacles.</summary>
/// <param name="startPositionY">The height of the lane on the course.</param>
public sealed class Line(AirPlaneMiniGame game, float startPositionY)
{
    /// <summary>The distances from the plane at which <see cref="AirPlaneMiniGame.CellNear"/> is called for obstacles and for boosters, in UI units.</summary>
    const float Near = 260, Reachable = 420;

    readonly List<CellView> _cellViews = new(32);

    /// <summary>Whether flags are golden, because a booster multiplies their points.</summary>
    bool _glows;

    public float StartPositionY => startPositionY;

    /// <summary>The objects on the lane, from left to right.</summary>
    public IReadOnlyList<CellView> CellViews => _cellViews;

    /// <summary>Places an object on the lane, such as a flag or an obstacle.</summary>
    /// <param name="x">The position along the course.</param>
    public void Add(CellView view, float x)
    {
        view.Spawn(game.Course, new(x, startPositionY));
        view.SetGlow(_glows);
        _cellViews.Add(view);
    }

    /// <summary>Checks which cells the plane touches, and removes those that it has passed.</summary>
    public void OnUpdate()
    {
        var plane = game.Plane.CoursePosition;
        for (int i = _cellViews.Count - 1; i >= 0; i--)
        {
            var view = _cellViews[i];
            var offset = view.CoursePosition - plane;
            if (offset.X < -game.Course.Behind - CellView.Reach)
            {
                _cellViews.RemoveAt(i);
                game.ReturnToPool(view);
            }
            else if (!view.IsLeaving && offset.LengthSquared() < MathF.Pow(PlaneView.ColliderRadius + CellView.ColliderRadius, 2))
            {
                _cellViews.RemoveAt(i);
                game.Meet(view);
            }
            else if (!view.IsAnnounced && IsNear(view, offset))
                game.Announce(view);
        }
    }

    static bool IsNear(CellView view, Vector2 offset) => offset.X > 0 && view.Data.CellType switch
    {
        RunnerCellConfig.LevelCellType.Booster => offset.X < Reachable,
        RunnerCellConfig.LevelCellType.Barrier => offset.X < Near && MathF.Abs(offset.Y) < CellView.ColliderRadius,
        _ => false,
    };

    public void RemoveBarriers()
    {
        foreach (var view in _cellViews)
            if (view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier)
                view.ObstacleDestroy().Forget();
    }

    public void Clear()
    {
        foreach (var view in _cellViews)
            view.ObstacleDestroy().Forget();
    }

    /// <summary>Makes all flags on the lane golden, or not, including those that are added later.</summary>
    public void SetGlow(bool enabled)
    {
        if (_glows == enabled)
            return;
        _glows = enabled;
        foreach (var view in _cellViews)
            view.SetGlow(enabled);
    }

    public void SetPaused(bool paused)
    {
        foreach (var view in _cellViews)
            view.SetPaused(paused);
    }
}
