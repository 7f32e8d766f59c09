namespace Corvane.Games;

// The track: rows with up to one cell on each lane, and the finish behind the last row. Each row appears on the lanes just before it comes into view.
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

    /// <summary>Returns the rows of the track one after another. It calls a row a sector.</summary>
    public PlaneLevelFetcher LevelFetcher { get; } = new(PlaneMiniGameConfig.Instance!.chainLevelGenerator);

    /// <summary>The position of the finish on the course.</summary>
    public float Finish { get; private set; }

    public float RemainingDistance => Finish - Plane.CoursePosition.X;

    /// <summary>The share of the track that the plane has passed, from 0 to 1.</summary>
    public float RaceProgress => Math.Clamp(Plane.CoursePosition.X / Finish, 0, 1);

    /// <summary>The position on the course where the newest section starts, for developers. A track consists of sections of several rows.</summary>
    public float SectionStart { get; private set; }

    /// <summary>The distance from the plane at which new rows appear, just outside the screen.</summary>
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

    /// <summary>Creates as many cells of each kind as can be visible at once, and draws them for one frame.</summary>
    Task PrepareCells()
    {
        int rowsInSight = (int)((PlaneOffset + Course.Behind + CellView.Reach) / Space) + 2;
        return Task.WhenAll(_viewPools.Select(entry => entry.Value.Prepare(LevelFetcher.CountMost(entry.Key, rowsInSight))));
    }

    /// <summary>Adds the rows that come into view. During the tutorial about steering, the lanes stay empty, and the rest of the track moves away.</summary>
    void ExtendTrack()
    {
        for (; _nextRow < Plane.CoursePosition.X + PlaneOffset; _nextRow += Space)
            if (IsActiveTutorial)
                MoveFinish(Finish + Space);
            else
                AddRow();
    }

    void MoveFinish(float position)
    {
        Finish = position;
        Course.Guests.MoveTo(position);
    }

    /// <summary>Adds the next row. Does nothing after the last one.</summary>
    void AddRow()
    {
        var previous = LevelFetcher.CurrentSector;
        var row = LevelFetcher.TryFetchSector();
        if (row == null)
            return;
        if (row.sectorFileId != previous?.sectorFileId)
            SectionStart = _nextRow - Space / 2;
        for (int i = 0; i < _lines.Length; i++)
            if (row.data[i] is { } cell)
                _lines[i].Add(_viewPools[cell].CreateObject(), _nextRow);
    }
}
