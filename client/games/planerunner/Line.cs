namespace Corvane.Games;

/// <summary>A lane of the river, with all that lies on it.</summary>
/// <param name="game">Whose plane flies there.</param>
/// <param name="startPositionY">Its height on the course.</param>
public sealed class Line(AirPlaneMiniGame game, float startPositionY)
{
    /// <summary>Seen from the plane, so near is what it is about to meet, and what it can still fly to.</summary>
    const float Near = 260, Reachable = 420;

    readonly List<CellView> _cellViews = new(32);

    public float StartPositionY => startPositionY;

    /// <summary>From left to right.</summary>
    public IReadOnlyList<CellView> CellViews => _cellViews;

    /// <param name="view">What lies there from now on.</param>
    /// <param name="x">On the course.</param>
    /// <param name="glows">As <see cref="SetGlow"/>.</param>
    public void Add(CellView view, float x, bool glows)
    {
        view.Spawn(game.Course, new(x, startPositionY));
        view.SetGlow(glows);
        _cellViews.Add(view);
    }

    /// <summary>The plane meets what it touches. What has gone by is put away.</summary>
    public void OnUpdate()
    {
        var plane = game.Plane.Place;
        for (int i = _cellViews.Count - 1; i >= 0; i--)
        {
            var view = _cellViews[i];
            var way = view.Place - plane;
            if (way.X < -game.Course.Behind - CellView.Reach)
            {
                _cellViews.RemoveAt(i);
                game.PutAway(view);
            }
            else if (!view.IsLeaving && way.LengthSquared() < MathF.Pow(PlaneView.ColliderRadius + CellView.ColliderRadius, 2))
            {
                _cellViews.RemoveAt(i);
                game.Meet(view);
            }
            else if (!view.IsAnnounced && IsNear(view, way))
                game.Announce(view);
        }
    }

    static bool IsNear(CellView view, Vector2 way) => way.X > 0 && view.Data.CellType switch
    {
        RunnerCellConfig.LevelCellType.Booster => way.X < Reachable,
        RunnerCellConfig.LevelCellType.Barrier => way.X < Near && MathF.Abs(way.Y) < CellView.ColliderRadius,
        _ => false,
    };

    /// <summary>The way is free.</summary>
    public void RemoveBarriers()
    {
        foreach (var view in _cellViews)
            if (view.Data.CellType == RunnerCellConfig.LevelCellType.Barrier)
                view.ObstacleDestroy().Forget();
    }

    /// <summary>Nothing lies on it any more.</summary>
    public void Clear()
    {
        foreach (var view in _cellViews)
            view.ObstacleDestroy().Forget();
    }

    /// <summary>Flags count several times, or no longer.</summary>
    public void SetGlow(bool enabled)
    {
        foreach (var view in _cellViews)
            view.SetGlow(enabled);
    }

    public void SetPaused(bool paused)
    {
        foreach (var view in _cellViews)
            view.SetPaused(paused);
    }
}
