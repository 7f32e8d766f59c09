namespace Corvane;

public enum PlaneLevelGeneratorType
{
    Default = 0,
    Chain = 1,
    SegmentRandom = 2,
    Infinity = 3,
    Tutorial = 4,
}

/// <summary>Makes tracks of what the content has. The same seed always gives the same track.</summary>
public abstract class PlaneLevelGenerator
{
    /// <summary>Rows of the track that was made last.</summary>
    public virtual int cellsCount { get; protected set; }

    /// <summary>Which track that was. It goes on growing when the tracks begin anew.</summary>
    public int CurrentLevelIndex { get; protected set; }

    public abstract PlaneLevelGeneratorType Type { get; }

    /// <param name="seed">Of the event's progress.</param>
    /// <param name="currentLevelIndex">Tracks that the player has flown.</param>
    /// <param name="playerStage">Awards that the player has reached.</param>
    /// <param name="disableRequirements">Takes exactly that track.</param>
    /// <returns>The rows. The track is made when the first one is asked for.</returns>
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

    /// <summary>A row of the track.</summary>
    /// <param name="sectorConfigName">Where it comes from.</param>
    /// <param name="sectorFileId">The piece that it belongs to.</param>
    /// <param name="data">What is on each lane.</param>
    /// <param name="speed">How fast it is flown.</param>
    public sealed record LevelSector(string sectorConfigName, int sectorFileId, RunnerCellConfig?[] data, float speed);
}
