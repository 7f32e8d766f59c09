namespace Corvane;

/// <summary>The kinds of generators. The race uses a <see cref="ChainLevelGenerator"/>.</summary>
public enum PlaneLevelGeneratorType
{
    /// <summary>Not used.</summary>
    Default = 0,

    /// <summary>A <see cref="ChainLevelGenerator"/>, which has a list of tracks and generates one after another.</summary>
    Chain = 1,

    /// <summary>A <see cref="SegmentLevelGenerator"/>, which builds each track at random.</summary>
    SegmentRandom = 2,

    /// <summary>Not used.</summary>
    Infinity = 3,

    /// <summary>Not used.</summary>
    Tutorial = 4,
}

/// <summary>Generates a track of the river race when the race starts. The same parameters always give the same track.</summary>
/// <remarks>
/// A track consists of rows, with an object or nothing on each lane. The content files contain segments of several rows. The derived classes choose segments
/// and put them together. Some names call a track a level, and a row a sector or cell.
/// </remarks>
public abstract class PlaneLevelGenerator
{
    /// <summary>The number of rows in the track that was generated last.</summary>
    public virtual int cellsCount { get; protected set; }

    /// <summary>The index of the track that was generated last. After the last track, the tracks repeat, but the index keeps growing.</summary>
    public int CurrentLevelIndex { get; protected set; }

    public abstract PlaneLevelGeneratorType Type { get; }

    /// <summary>Generates a track. Callers must read its first row before they use <see cref="cellsCount"/> and <see cref="CurrentLevelIndex"/>.</summary>
    /// <param name="seed">The seed from the player's progress in the event.</param>
    /// <param name="currentLevelIndex">The index of the player's next track. Tracks that don't fit the player's stage are skipped.</param>
    /// <param name="playerStage">The number of award stages that the player has reached.</param>
    /// <param name="disableRequirements">True to get exactly the track with this index, whatever the player's stage is. Only tests need that.</param>
    /// <returns>The rows of the track. The whole track is generated when the first one is read.</returns>
    public IEnumerator<LevelSector> GenerateLevel(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        var sectors = CreateSectors(seed, currentLevelIndex, playerStage, disableRequirements);
        cellsCount = sectors.Count;
        foreach (var sector in sectors)
            yield return sector;
    }

    /// <summary>Creates all rows of a track, with the parameters of <see cref="GenerateLevel"/>.</summary>
    /// <remarks>Also sets <see cref="CurrentLevelIndex"/>, unless the tracks have no order. The index then stays 0.</remarks>
    protected abstract List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements);

    /// <summary>Divides a segment into its rows. Its data contains one row after another, with one entry for each lane (or "line").</summary>
    /// <param name="segment">The segment.</param>
    /// <param name="name">The <see cref="LevelSector.sectorConfigName"/> of the rows.</param>
    /// <param name="fileId">The <see cref="LevelSector.sectorFileId"/> of the rows.</param>
    /// <param name="speed">The speed on the segment.</param>
    protected static IEnumerable<LevelSector> GetSectors(PlaneLevelSegmentConfig segment, string name, int fileId, float speed)
    {
        for (int start = 0; start < segment.Data.Length; start += segment.LineCount)
            yield return new(name, fileId, segment.Data[start..(start + segment.LineCount)], speed);
    }

    /// <summary>One row of a track. All rows of a segment have the same name, id and speed.</summary>
    /// <param name="sectorConfigName">The name of the segment's group or, on tracks of a <see cref="SegmentLevelGenerator"/>, of the segment itself.</param>
    /// <param name="sectorFileId">The segment's id within its group or, on tracks of a <see cref="SegmentLevelGenerator"/>, its position on the track.</param>
    /// <param name="data">The object on each lane, or null for an empty lane.</param>
    /// <param name="speed">The speed to which the plane changes as soon as this row appears ahead. 1 is the normal speed.</param>
    public sealed record LevelSector(string sectorConfigName, int sectorFileId, RunnerCellConfig?[] data, float speed);
}
