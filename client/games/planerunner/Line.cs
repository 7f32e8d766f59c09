namespace Corvane.Games;

/// <summary>A lane of the river, with the cells on it: flags, obstacles and boosters.</summary>
/// <param name="startPositionY">The height of the lane on the course.</param>
public sealed class Line(AirPlaneMiniGame game, float startPositionY)
{
    /// <summary>How far ahead of the plane an obstacle or a booster is when a tutorial can explain it, in UI units.</summary>
    const float BarrierNotice = 260, BoosterNotice = 420;

    readonly List<CellView> _cellViews = new(32);

    /// <summary>Whether flags are golden, because a booster multiplies their points.</summary>
    bool _glows;

    public float StartPositionY => startPositionY;

    /// <summary>The cells on the lane, from left to right. A cell stays here until the plane touches it or it has left the screen.</summary>
    public IReadOnlyList<CellView> CellViews => _cellViews;

    /// <summary>Places a cell on the lane.</summary>
    /// <param name="x">The position along the course.</param>
    public void Add(CellView view, float x)
    {
        view.Spawn(game.Course, new(x, startPositionY), _glows);
        _cellViews.Add(view);
    }

    /// <summary>Tells the game which cells the plane touches or approaches, and removes those that have left the screen.</summary>
    public void OnUpdate()
    {
        var plane = game.Plane.CoursePosition;
        // Backwards, because cells are removed. After a crash, the loop continues, but the game ignores further obstacles.
        for (int i = _cellViews.Count - 1; i >= 0; i--)
        {
            var view = _cellViews[i];
            var offset = view.CoursePosition - plane;
            bool hasLeftScreen = offset.X < -game.Course.Behind - CellView.Reach;
            bool isTouched = !view.IsLeaving && offset.Length() < PlaneView.ColliderRadius + CellView.ColliderRadius;
            if (hasLeftScreen)
            {
                _cellViews.RemoveAt(i);
                game.ReturnToPool(view);
            }
            else if (isTouched)
            {
                _cellViews.RemoveAt(i);
                game.Meet(view);
            }
            else if (!view.IsAnnounced && IsNear(view, offset))
                game.Announce(view);
        }
    }

    /// <summary>Makes all obstacles on the lane shrink and disappear. The plane can't hit them any more.</summary>
    public void RemoveBarriers()
    {
        foreach (var view in _cellViews)
            if (view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier)
                view.ObstacleDestroy().Forget();
    }

    /// <summary>Makes all cells on the lane shrink and disappear.</summary>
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

    /// <summary>Stops or continues the movements of the cells, such as the gulls' wings.</summary>
    public void SetPaused(bool paused)
    {
        foreach (var view in _cellViews)
            view.SetPaused(paused);
    }

    /// <summary>Returns whether the plane is so close to a cell that a tutorial can explain it. Obstacles only count on the plane's own lane.</summary>
    /// <param name="offset">The position of the cell relative to the plane.</param>
    static bool IsNear(CellView view, Vector2 offset) => offset.X > 0 && view.Data.CellType switch
    {
        RunnerCellConfig.LevelCellType.Booster => offset.X < BoosterNotice,
        RunnerCellConfig.LevelCellType.Barrier => offset.X < BarrierNotice && MathF.Abs(offset.Y) < CellView.ColliderRadius,
        _ => false,
    };
}
