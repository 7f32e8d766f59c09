namespace Corvane;

/// <summary>Generates tracks for the river race from segments that are chosen at random. The race currently uses <see cref="ChainLevelGenerator"/>.</summary>
/// <remarks>
/// A segment is a piece of the track with its obstacles. Segments that can replace each other form a group, which also determines the plane's speed.
/// </remarks>
public sealed class SegmentLevelGenerator : PlaneLevelGenerator
{
    /// <summary>Whether the number of segments is chosen at random for each track, from <see cref="segmentsRange"/>.</summary>
    public bool isSegmentsRange;

    /// <summary>The number of segments of a track. With <see cref="isSegmentsRange"/>, the number that was chosen for the last track.</summary>
    public int segmentsCount = 10;

    /// <summary>The range for a random number of segments. The upper limit is exclusive.</summary>
    public RangeInt segmentsRange;

    /// <summary>The groups of segments, and how likely each of them is.</summary>
    public SegmentWeightedSettings segmentSettings = new();

    public override PlaneLevelGeneratorType Type => PlaneLevelGeneratorType.SegmentRandom;

    /// <summary>Creates the rows of a track. Only the seed matters, because these tracks don't depend on the player's progress.</summary>
    protected override List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        // The same seed must always give the same track, so the order of the random numbers must not change: group, segment, speed.
        var random = new MiniGameRng(seed);
        if (isSegmentsRange)
            segmentsCount = random.Range(segmentsRange.min, segmentsRange.max);
        var sectors = new List<LevelSector>();
        for (int position = 0; position < segmentsCount; position++)
        {
            var group = segmentSettings.GetFromIndex(position, random);
            var segment = group.elements[random.To(group.elements.Length)];
            float speed = random.Range(group.Speed.min, group.Speed.max);
            sectors.AddRange(GetSectors(segment, segment.displayName, position, speed));
        }
        return sectors;
    }
}
