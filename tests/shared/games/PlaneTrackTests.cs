namespace Corvane.Tests;

/// <summary>Checks the tracks of the river race, which are put together at random from segments in the content.</summary>
public sealed class PlaneTrackTests
{
    /// <summary>The number of random variants of each track that are tested.</summary>
    const int Seeds = 99;

    static readonly ChainLevelGenerator Tracks = ContentFiles.Get<PlaneMiniGameConfig>(nameof(PlaneMiniGameConfig)).chainLevelGenerator;

    [Fact]
    public void SameSeedGivesTheSameTrack()
    {
        Assert.Equal(14, Tracks.levels.Length);
        for (int level = 0; level < Tracks.levels.Length; level++)
            for (int seed = 1; seed <= Seeds; seed++)
            {
                var track = Generate(level, seed);
                Assert.Equal(track.Count, Tracks.cellsCount);
                Assert.Equal(track.Select(Describe), Generate(level, seed).Select(Describe));
            }
    }

    /// <param name="rowsAhead">How many rows ahead of the plane a row appears. The wider the window, the more there are.</param>
    [Theory]
    [InlineData(8), InlineData(10), InlineData(13), InlineData(18)]
    public void EveryTrackCanBeFlownWithoutACrash(int rowsAhead)
    {
        for (int level = 0; level < Tracks.levels.Length; level++)
            for (int seed = 1; seed <= Seeds; seed++)
            {
                int? crash = new SimulatedPilot(Generate(level, seed), rowsAhead).FindCrash();
                Assert.True(crash == null, $"The plane crashes on track {level} with seed {seed} in row {crash}.");
            }
    }

    /// <param name="next">The index of the player's next track.</param>
    /// <param name="stage">The number of award stages that the player has reached.</param>
    /// <param name="expected">The index of the track that the player gets.</param>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(-5, 0, 0)]
    [InlineData(0, 1, 1)] // Only beginners get the first track.
    [InlineData(1, 6, 5)]
    [InlineData(14, 6, 19)] // After the last track, players start again without the easy ones.
    [InlineData(16, 0, 16)]
    public void EasyTracksAreLeftOutAtHigherStages(int next, int stage, int expected)
    {
        Read(Tracks.GenerateLevel(seed: 1, next, stage, disableRequirements: false));
        Assert.Equal(expected, Tracks.CurrentLevelIndex);
    }

    [Fact]
    public void TrackSegmentWithAFixedPositionAppearsThere()
    {
        var start = CreateGroup("start", rowCount: 1);
        var usual = CreateGroup("usual", rowCount: 2);
        var generator = new SegmentLevelGenerator
        {
            segmentsCount = 3,
            segmentSettings =
            {
                segments = [new() { segment = usual, weight = 1 }, new() { segment = start, weight = 2, useOrders = true, priorityOrders = [0] }]
            }
        };

        var track = Read(generator.GenerateLevel(seed: 5, currentLevelIndex: 0, playerStage: 0, disableRequirements: false));

        // The segments have the ids 0, 1 and 2. The first one has only one row, so it is the start.
        Assert.Equal([0, 1, 1, 2, 2], track.Select(row => row.sectorFileId));
    }

    /// <summary>Generates a track regardless of the player's stage.</summary>
    static List<PlaneLevelGenerator.LevelSector> Generate(int level, int seed) =>
        Read(Tracks.GenerateLevel(seed, level, playerStage: 0, disableRequirements: true));

    static List<PlaneLevelGenerator.LevelSector> Read(IEnumerator<PlaneLevelGenerator.LevelSector> track)
    {
        List<PlaneLevelGenerator.LevelSector> rows = [];
        while (track.MoveNext())
            rows.Add(track.Current);
        return rows;
    }

    static string Describe(PlaneLevelGenerator.LevelSector row) =>
        $"{row.sectorConfigName}{row.sectorFileId}:{row.speed}:{string.Concat(row.data.Select(cell => (int?)cell?.fileId ?? 0))}";

    /// <summary>Creates a group with a single segment, which has two lanes.</summary>
    static RunnerSegmentGroupConfig CreateGroup(string name, int rowCount) => new()
    {
        name = name,
        Speed = new(1, 2),
        elements = [new() { Data = new RunnerCellConfig[2 * rowCount], LineCount = 2 }],
    };
}
