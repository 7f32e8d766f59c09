namespace Corvane;

/// <summary>Generates the tracks of the river race from segments that are chosen at random.</summary>
/// <remarks>
/// A segment is a piece of the track with its obstacles, and interchangeable segments form a group. For each position of the track, the
/// generator first chooses a group, then one of its segments.
/// </remarks>
public sealed class SegmentLevelGenerator : PlaneLevelGenerator
{
    /// <summary>Whether each track has a random number of segments from <see cref="segmentsRange"/>.</summary>
    public bool isSegmentsRange;

    /// <summary>The number of segments. A random number replaces this value, so that it describes the last track, like <c>cellsCount</c>.</summary>
    public int segmentsCount = 10;

    /// <summary>The range for a random number of segments. The upper limit is exclusive.</summary>
    public RangeInt segmentsRange;

    public SegmentWeightedSettings segmentSettings = new();

    public override PlaneLevelGeneratorType Type => PlaneLevelGeneratorType.SegmentRandom;

    protected override List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        segmentSettings.Init();
        // The order of all random numbers must not change, because that would change the tracks.
        var random = new MiniGameRng(seed);
        if (isSegmentsRange)
            segmentsCount = random.Range(segmentsRange.min, segmentsRange.max);
        var sectors = new List<LevelSector>();
        for (int position = 0; position < segmentsCount; position++)
        {
            var group = segmentSettings.GetFromIndex(position, random)
                ?? throw new AssertionException($"The settings contain no segments for position {position} of the track");
            var segment = group.elements[random.To(group.elements.Length)];
            float speed = random.Range(group.Speed.min, group.Speed.max);
            sectors.AddRange(GetSectors(segment, segment.displayName, position, speed));
        }
        return sectors;
    }
}

/// <summary>Determines how likely each group of segments is, and at which positions of the track it can appear.</summary>
public sealed class SegmentWeightedSettings
{
    /// <summary>The groups of segments, with their weights and positions.</summary>
    public SegmentSettings[] segments = [];

    /// <summary>The groups with <see cref="SegmentSettings.useOrders"/>, by position. Filled by <see cref="Init"/>.</summary>
    readonly Dictionary<int, List<SegmentSettings>> cachedIndexSegments = [];

    /// <summary>The groups for all other positions. Filled by <see cref="Init"/>.</summary>
    SegmentSettings[] weightedSegments = [];

    /// <summary>Sorts the groups by their positions. Must be called before <see cref="GetFromIndex"/>, because only the groups themselves are stored.</summary>
    public void Init()
    {
        cachedIndexSegments.Clear();
        foreach (var group in segments.Where(group => group.useOrders))
            foreach (int position in group.priorityOrders.Distinct())
                cachedIndexSegments.AddToList(position, group);
        weightedSegments = [.. segments.Where(group => !group.useOrders)];
    }

    /// <summary>Chooses the group of segments for one position of the track.</summary>
    /// <param name="index">The position, counted from 0.</param>
    /// <param name="random">The random number generator, from which exactly one number is taken.</param>
    /// <returns>The group. If there is none for the position, the random number generator throws an exception.</returns>
    public RunnerSegmentGroupConfig? GetFromIndex(int index, MiniGameRng random)
    {
        IReadOnlyList<SegmentSettings> groups = cachedIndexSegments.TryGetValue(index, out var reserved) ? reserved : weightedSegments;
        int total = groups.Sum(group => group.weight);
        // Without weights, all groups are equally likely.
        bool hasWeights = total != 0;
        int drawn = random.To(hasWeights ? total : groups.Count);
        int sum = 0;
        foreach (var group in groups)
        {
            sum += hasWeights ? group.weight : 1;
            // Exact shares would need ">": the first group is slightly too likely, the last one too unlikely. Correcting that would change all tracks.
            if (sum >= drawn)
                return group.segment;
        }
        return null;
    }

    /// <summary>A group of segments, and when it is chosen.</summary>
    public sealed class SegmentSettings
    {
        /// <summary>The group, despite the name.</summary>
        public RunnerSegmentGroupConfig segment = null!;

        /// <summary>Whether the group appears only at the positions in <see cref="priorityOrders"/>. No other groups appear there.</summary>
        public bool useOrders;

        /// <summary>How likely the group is, compared with the others for the same position.</summary>
        public int weight;

        /// <summary>Positions on the track, counted from 0. Used only with <see cref="useOrders"/>.</summary>
        public int[] priorityOrders = [];
    }
}
