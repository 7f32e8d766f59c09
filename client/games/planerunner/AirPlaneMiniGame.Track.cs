namespace Corvane.Games;

// The track: segments of several rows, and the finish. A row has up to one cell on each lane, and appears there just before it comes into view.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>The distance between two rows, in UI units.</summary>
    public const float Space = 120;

    /// <summary>The distances from the plane to the first row at the start of the race, and from the last row to the finish, in UI units.</summary>
    const float StartGap = 4 * Space, FinishGap = 3 * Space;

    /// <summary>The views of each kind of cell, for reuse, because a running race doesn't allocate memory.</summary>
    readonly Dictionary<RunnerCellConfig, ViewPool<CellView>> _viewPools = [];

    /// <summary>The position on the course where the next row will appear.</summary>
    float _nextRow = StartGap;

    /// <summary>Returns the rows of the track one after another. Its members call a row a sector.</summary>
    public PlaneLevelFetcher LevelFetcher { get; } = new(PlaneMiniGameConfig.Instance!.chainLevelGenerator);

    /// <summary>The position of the finish on the course. Tracks have different lengths.</summary>
    public float Finish { get; private set; }

    public float RemainingDistance => Finish - Plane.CoursePosition.X;

    /// <summary>The share of the track that the plane has passed, from 0 to 1.</summary>
    public float RaceProgress => Math.Clamp(Plane.CoursePosition.X / Finish, 0, 1);

    /// <summary>The position on the course where the newest segment starts, for developers.</summary>
    public float SegmentStart { get; private set; }

    /// <summary>How far ahead of the plane new rows appear, in UI units. This is just outside the screen.</summary>
    float PlaneOffset => Course.ViewDistance + CellView.Reach;

    /// <summary>Takes back a cell that isn't on its lane any more.</summary>
    internal void ReturnToPool(CellView view) => _viewPools[view.Data].RemoveObject(view);

    /// <summary>Generates the track. Its cells don't exist yet.</summary>
    void CreateTrack()
    {
        LevelFetcher.Start(Race);
        MoveFinish(StartGap + (LevelFetcher.CellsCount - 1) * Space + FinishGap);
        foreach (var cell in Cells)
            _viewPools[cell] = new(() => Sky.AddChild(CellView.Create(cell)));
    }

    /// <summary>Creates as many cells of each kind as can be on the lanes at once, and draws them for one frame.</summary>
    Task PrepareCells()
    {
        // One row more than fits, because a new row appears before the last one is removed.
        int mostRows = (int)((PlaneOffset + Course.Behind + CellView.Reach) / Space) + 2;
        return Task.WhenAll(_viewPools.Select(entry => entry.Value.Prepare(LevelFetcher.CountMost(entry.Key, mostRows))));
    }

    /// <summary>Adds the rows that come into view. During the tutorial about steering, no rows are added.</summary>
    void ExtendTrack()
    {
        for (; _nextRow < Plane.CoursePosition.X + PlaneOffset; _nextRow += Space)
            if (IsActiveTutorial)
                // All remaining rows come later, so the finish must move, too.
                MoveFinish(Finish + Space);
            else
                AddRow(_nextRow);
    }

    void MoveFinish(float position)
    {
        Finish = position;
        Course.Guests.MoveTo(position);
    }

    /// <summary>Adds the next row of the track. Does nothing after the last one.</summary>
    void AddRow(float position)
    {
        var previous = LevelFetcher.CurrentSector;
        if (LevelFetcher.TryFetchSector() is not { } row)
            return;
        if (row.sectorFileId != previous?.sectorFileId)
            SegmentStart = position - Space / 2;
        for (int i = 0; i < _lines.Length; i++)
            if (row.data[i] is { } cell)
                _lines[i].Add(_viewPools[cell].CreateObject(), position);
    }
}
