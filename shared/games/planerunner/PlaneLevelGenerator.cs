namespace Corvane;

public enum PlaneLevelGeneratorType
{
    Default = 0,
    Chain = 1,
    SegmentRandom = 2,
    Infinity = 3,
    Tutorial = 4,
}

/// <summary>Generates tracks for the river race from segments in the configuration. The same parameters always give the same track.</summary>
public abstract class PlaneLevelGenerator
{
    /// <summary>The number of rows in the track that was generated last.</summary>
    public virtual int cellsCount { get; protected set; }

    /// <summary>The index of the track that was generated last. After the last track, the tracks repeat, but the index keeps growing.</summary>
    public int CurrentLevelIndex { get; protected set; }

    public abstract PlaneLevelGeneratorType Type { get; }

    /// <summary>Generates a track.</summary>
    /// <param name="seed">The seed from the player's progress in the event.</param>
    /// <param name="currentLevelIndex">The index of the player's next track. Tracks that don't fit the player's stage are skipped.</param>
    /// <param name="playerStage">The number of award stages that the player has reached.</param>
    /// <param name="disableRequirements">Whether to ignore the player's stage, so that no track is left out.</param>
    /// <returns>The rows of the track. The track is generated when the first row is requested.</returns>
    public IEnumerator<LevelSector> GenerateLevel(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        var sectors = CreateSectors(seed, currentLevelIndex, playerStage, disableRequirements);
        cellsCount = sectors.Count;
        foreach (var sector in sectors)
            yield return sector;
    }

    protected abstract List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements);

    protected static IEnumerable<LevelSector> GetSectors(PlaneLevelSegmentConfig segment, string name, int fileId, float speed)
    {
        for (int start = 0; start < segment.Data.Length; start += segment.LineCount)
            yield return new(name, fileId, segment.Data[start..(start + segment.LineCount)], speed);
    }

    /// <summary>One row of a track. Each row belongs to a segment.</summary>
    /// <param name="sectorConfigName">
    /// The name of the segment's group. On tracks of a <see cref="SegmentLevelGenerator"/>, the name of the segment.
    /// </param>
    /// <param name="sectorFileId">
    /// The id of the segment within its group. On tracks of a <see cref="SegmentLevelGenerator"/>, the segment's position on the track.
    /// </param>
    /// <param name="data">The object on each lane, or null for an empty lane.</param>
    /// <param name="speed">The speed to which the plane changes as soon as this row appears ahead. 1 is the normal speed.</param>
    public sealed record LevelSector(string sectorConfigName, int sectorFileId, RunnerCellConfig?[] data, float speed);
}
