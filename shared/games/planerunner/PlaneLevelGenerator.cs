namespace Corvane;

/// <summary>The kinds of generators. Only those with a comment exist.</summary>
public enum PlaneLevelGeneratorType
{
    Default = 0,

    /// <summary>A <see cref="ChainLevelGenerator"/>, which knows the order of all tracks.</summary>
    Chain = 1,

    /// <summary>A <see cref="SegmentLevelGenerator"/>, which builds each track at random.</summary>
    SegmentRandom = 2,

    Infinity = 3,
    Tutorial = 4,
}

/// <summary>Generates tracks for the river race from segments in the configuration. The same parameters always give the same track.</summary>
public abstract class PlaneLevelGenerator
{
    /// <summary>The number of rows in the track that was generated last. Available when its first row has been read.</summary>
    public virtual int cellsCount { get; protected set; }

    /// <summary>The index of the track that was generated last. After the last track, the tracks repeat, but the index keeps growing.</summary>
    public int CurrentLevelIndex { get; protected set; }

    public abstract PlaneLevelGeneratorType Type { get; }

    /// <summary>Generates a track.</summary>
    /// <param name="seed">The seed from the player's progress in the event.</param>
    /// <param name="currentLevelIndex">The index of the player's next track. Tracks that don't fit the player's stage are skipped.</param>
    /// <param name="playerStage">The number of award stages that the player has reached.</param>
    /// <param name="disableRequirements">Whether to ignore the player's stage, so that no track is left out.</param>
    /// <returns>The rows of the track. The track is generated when the first row is read.</returns>
    public IEnumerator<LevelSector> GenerateLevel(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        var sectors = CreateSectors(seed, currentLevelIndex, playerStage, disableRequirements);
        cellsCount = sectors.Count;
        foreach (var sector in sectors)
            yield return sector;
    }

    /// <summary>Generates all rows of a track, with the parameters of <see cref="GenerateLevel"/>.</summary>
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
