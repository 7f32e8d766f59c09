namespace Corvane.Tests;

/// <summary>Checks the tracks of the river race, which are put together at random from segments in the content.</summary>
public sealed class PlaneTrackTests
{
    /// <summary>The distance between two rows of the track, and the distance that the simulated pilot keeps from barriers.</summary>
    const float Space = 120, Touch = 130;

    /// <summary>The distance that a plane covers per second at speed 1, and the duration of a lane change in seconds.</summary>
    const float Speed = 360, ChangeTime = .25f;

    const int RowsInSight = 4, Seeds = 99;

    static readonly ChainLevelGenerator Tracks = ContentFiles.Get<PlaneMiniGameConfig>(nameof(PlaneMiniGameConfig)).chainLevelGenerator;

    [Fact]
    public void RaceTracksDependOnTheSeedAndCanBeFlownWithoutACrash()
    {
        Assert.Equal(14, Tracks.levels.Length);
        for (int level = 0; level < Tracks.levels.Length; level++)
            for (int seed = 1; seed <= Seeds; seed++)
            {
                var track = Fly(seed, level);
                Assert.Equal(track.Count, Tracks.cellsCount);
                Assert.Equal(Describe(track), Describe(Fly(seed, level)));
                // The wider the window, the earlier a row appears.
                foreach (int rowsAhead in new[] { 8, 10, 13, 18 })
                {
                    int? crash = Flight(track, rowsAhead);
                    Assert.True(crash == null, $"The plane crashes on track {level} with seed {seed} in row {crash}, if rows appear {rowsAhead} rows early");
                }
            }
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(-5, 0, 0)]
    [InlineData(0, 1, 1)] // Only beginners get the first track.
    [InlineData(1, 6, 5)]
    [InlineData(14, 6, 19)] // After the last track, players start again without the easy ones.
    [InlineData(16, 0, 16)]
    public void RaceTrackDependsOnThePlayersStage(int flown, int stage, int expected)
    {
        Fly(1, flown, stage);
        Assert.Equal(expected, Tracks.CurrentLevelIndex);
    }

    [Fact]
    public void RandomNumbersOfTracksFollowTheMinimalStandard()
    {
        Assert.Equal((16807, 282475249), (new MiniGameRng(1).Next(), Second(new(1))));
        Assert.Equal((7, 7, 1.57f), (new MiniGameRng(1).To(10), new MiniGameRng(1).Range(5, 10), new MiniGameRng(1).Range(1.5f, 2.5f)));
        Assert.Equal(3, new MiniGameRng(1).To(4, [0, 1, 2]));
        Assert.Throws<ArgumentException>(() => new MiniGameRng(0));
        Assert.Throws<ArgumentException>(() => new MiniGameRng(1).To(2, [0, 1]));

        static int Second(MiniGameRng random)
        {
            random.Next();
            return random.Next();
        }
    }

    [Fact]
    public void TrackSegmentWithAFixedPositionAppearsThere()
    {
        var cell = new BarrierRunnerCellConfig();
        RunnerSegmentGroupConfig Group(string name) =>
            new() { name = name, Speed = new(1, 2), elements = [new() { Data = [cell, null, null, cell], LineCount = 2 }] };
        RunnerSegmentGroupConfig start = Group("start"), usual = Group("usual");
        var generator = new SegmentLevelGenerator
        {
            segmentsCount = 3,
            segmentSettings =
            {
                segments = [new() { segment = usual, weight = 1 }, new() { segment = start, weight = 2, useOrders = true, priorityOrders = [0] }]
            }
        };
        start.elements[0].Data = [cell, cell];

        var track = generator.GenerateLevel(5, 0, 0, disableRequirements: false);
        List<int> pieces = [];
        while (track.MoveNext())
            pieces.Add(track.Current.sectorFileId);
        Assert.Equal([0, 1, 1, 2, 2], pieces);
    }

    static List<PlaneLevelGenerator.LevelSector> Fly(int seed, int level, int? stage = null)
    {
        var track = Tracks.GenerateLevel(seed, level, stage ?? 0, disableRequirements: stage == null);
        List<PlaneLevelGenerator.LevelSector> rows = [];
        while (track.MoveNext())
            rows.Add(track.Current);
        return rows;
    }

    static string Describe(List<PlaneLevelGenerator.LevelSector> track) =>
        string.Join(' ',
            track.Select(row => $"{row.sectorConfigName}{row.sectorFileId}:{row.speed}:{string.Concat(row.data.Select(cell => (int?)cell?.fileId ?? 0))}"));

    /// <summary>Simulates a pilot who sees only the next rows and changes lanes as late as possible.</summary>
    /// <param name="rowsAhead">How many rows ahead of the plane a row appears. From then on, the plane has the speed of that row.</param>
    /// <returns>The row in which the plane crashes, or null if it reaches the end.</returns>
    static int? Flight(List<PlaneLevelGenerator.LevelSector> track, int rowsAhead)
    {
        const float step = Space / 10;
        int lane = 1;
        for (float at = -Space; at < track.Count * Space; at += step)
        {
            int sight = (int)MathF.Floor(at / Space) + RowsInSight;
            if (IsFree(lane, at, at + step) && Leads(lane, at + step))
                continue;
            float change = GetChangeLength(at);
            int other = new[] { lane - 1, lane + 1 }.FirstOrDefault(other => CanChange(lane, other, at, change) && Leads(other, at + change), -1);
            if (other < 0)
                return (int)(at / Space) + 1;
            (lane, at) = (other, at + change - step);

            bool IsFree(int lane, float from, float to)
            {
                for (int row = Math.Max(0, (int)((from - Touch) / Space)); row <= Math.Min(sight, track.Count - 1); row++)
                    if (track[row].data[lane] is BarrierRunnerCellConfig && from < row * Space + Touch && to > row * Space - Touch)
                        return false;
                return true;
            }

            bool CanChange(int lane, int other, float from, float change) =>
                other is >= 0 and <= 2 && IsFree(lane, from, from + change) && IsFree(other, from, from + change);

            // Returns whether the plane can get past all visible rows from this position.
            bool Leads(int lane, float from)
            {
                if (from >= sight * Space)
                    return true;
                float change = GetChangeLength(from);
                return IsFree(lane, from, from + step * 5) && Leads(lane, from + step * 5)
                    || new[] { lane - 1, lane + 1 }.Any(other => CanChange(lane, other, from, change) && Leads(other, from + change));
            }
        }
        return null;

        // Returns how far the plane flies while it changes lanes.
        float GetChangeLength(float at) => track[Math.Clamp((int)(at / Space) + rowsAhead, 0, track.Count - 1)].speed * Speed * ChangeTime;
    }
}
