namespace Corvane;

/// <summary>Generates the tracks of the river race from segments that are chosen at random.</summary>
/// <remarks>
/// A segment is a piece of the track with its obstacles, and interchangeable segments form a group. For each position of the track, the
/// generator first chooses a group, then one of its segments.
/// </remarks>
public sealed class SegmentLevelGenerator : PlaneLevelGenerator
{
    /// <summary>Whether the number of segments is chosen at random from <see cref="segmentsRange"/>.</summary>
    public bool isSegmentsRange;

    /// <summary>The number of segments. If it is chosen at random, this is the number for the track that was generated last.</summary>
    public int segmentsCount = 10;

    /// <summary>The range for a random number of segments. The upper limit is exclusive.</summary>
    public RangeInt segmentsRange;

    public SegmentWeightedSettings segmentSettings = new();

    public override PlaneLevelGeneratorType Type => PlaneLevelGeneratorType.SegmentRandom;

    protected override List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        // What Init prepares isn't stored with the settings.
        segmentSettings.Init();
        var random = new MiniGameRng(seed);
        if (isSegmentsRange)
            segmentsCount = random.Range(segmentsRange.min, segmentsRange.max);
        var sectors = new List<LevelSector>();
        for (int position = 0; position < segmentsCount; position++)
        {
            // The order of these random numbers must not change, because that would change all tracks.
            var group = segmentSettings.GetFromIndex(position, random)
                ?? throw new AssertionException($"The settings contain no segments for position {position} of the track");
            var segment = group.elements[random.To(group.elements.Length)];
            float speed = random.Range(group.Speed.min, group.Speed.max);
            sectors.AddRange(GetSectors(segment, segment.displayName, position, speed));
        }
        return sectors;
    }
}

/// <summary>Determines how likely each group of segments is, and where on the track it can appear.</summary>
public sealed class SegmentWeightedSettings
{
    public SegmentSettings[] segments = [];

    // Init derives the next two from the segments.

    /// <summary>The groups with reserved positions, by position.</summary>
    readonly Dictionary<int, List<SegmentSettings>> cachedIndexSegments = [];

    /// <summary>The groups for all positions that aren't reserved.</summary>
    SegmentSettings[] weightedSegments = [];

    /// <summary>Sorts the groups by their positions. Must be called before <see cref="GetFromIndex"/>.</summary>
    public void Init()
    {
        cachedIndexSegments.Clear();
        foreach (var entry in segments.Where(entry => entry.useOrders))
            foreach (int position in entry.priorityOrders.Distinct())
                cachedIndexSegments.AddToList(position, entry);
        weightedSegments = [.. segments.Where(entry => !entry.useOrders)];
    }

    /// <summary>Chooses the group of segments for one position of the track.</summary>
    /// <param name="index">The position, counted from 0.</param>
    /// <param name="random">The random number generator, from which exactly one number is taken.</param>
    /// <returns>The group, or null if there are no groups for the position.</returns>
    public RunnerSegmentGroupConfig? GetFromIndex(int index, MiniGameRng random)
    {
        IReadOnlyList<SegmentSettings> list = cachedIndexSegments.TryGetValue(index, out var preferred) ? preferred : weightedSegments;
        int total = list.Sum(entry => entry.weight);
        // Without weights, all groups have the same one.
        bool hasWeights = total != 0;
        int drawn = random.To(hasWeights ? total : list.Count);
        int sum = 0;
        foreach (var entry in list)
        {
            sum += hasWeights ? entry.weight : 1;
            // Exact shares would need ">": the first group is slightly too likely, the last one too unlikely. Correcting that would change all tracks.
            if (sum >= drawn)
                return entry.segment;
        }
        return null;
    }

    public sealed class SegmentSettings
    {
        public RunnerSegmentGroupConfig segment = null!;

        /// <summary>Whether the group of segments appears only at its reserved positions on the track, the <see cref="priorityOrders"/>.</summary>
        public bool useOrders;

        /// <summary>How likely the group is, compared with the others for the same position.</summary>
        public int weight;

        /// <summary>The reserved positions, counted from 0. Used only with <see cref="useOrders"/>.</summary>
        public int[] priorityOrders = [];
    }
}
