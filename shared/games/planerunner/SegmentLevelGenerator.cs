namespace Corvane;

/// <summary>Tracks whose pieces follow one another at random.</summary>
public sealed class SegmentLevelGenerator : PlaneLevelGenerator
{
    /// <summary>Chance also chooses how many pieces there are.</summary>
    public bool isSegmentsRange;

    public int segmentsCount = 10;

    /// <summary>The end doesn't belong to it.</summary>
    public RangeInt segmentsRange;

    public SegmentWeightedSettings segmentSettings = new();

    public override PlaneLevelGeneratorType Type => PlaneLevelGeneratorType.SegmentRandom;

    protected override List<LevelSector> CreateSectors(int seed, int currentLevelIndex, int playerStage, bool disableRequirements)
    {
        segmentSettings.Init();
        var random = new MiniGameRng(seed);
        if (isSegmentsRange)
            segmentsCount = random.Range(segmentsRange.min, segmentsRange.max);
        var sectors = new List<LevelSector>();
        for (int position = 0; position < segmentsCount; position++)
        {
            // Whoever changes the order of the draws changes all tracks.
            var group = segmentSettings.GetFromIndex(position, random)!;
            var segment = group.elements[random.To(group.elements.Length)];
            float speed = random.Range(group.Speed.min, group.Speed.max);
            sectors.AddRange(GetSectors(segment, segment.displayName, position, speed));
        }
        return sectors;
    }
}

/// <summary>How often pieces come, and where.</summary>
public sealed class SegmentWeightedSettings
{
    public SegmentSettings[] segments = [];

    readonly Dictionary<int, List<SegmentSettings>> cachedIndexSegments = [];
    SegmentSettings[] weightedSegments = [];

    public void Init()
    {
        cachedIndexSegments.Clear();
        foreach (var entry in segments.Where(entry => entry.useOrders))
            foreach (int position in entry.priorityOrders.Distinct())
                cachedIndexSegments.AddToList(position, entry);
        weightedSegments = [.. segments.Where(entry => !entry.useOrders)];
    }

    /// <param name="index">The position on the track, from 0 on.</param>
    /// <param name="random">Is asked once.</param>
    public RunnerSegmentGroupConfig? GetFromIndex(int index, MiniGameRng random)
    {
        IReadOnlyList<SegmentSettings> list = cachedIndexSegments.TryGetValue(index, out var preferred) ? preferred : weightedSegments;
        int total = list.Sum(entry => entry.weight), drawn = random.To(total != 0 ? total : list.Count), sum = 0;
        foreach (var entry in list)
        {
            sum += total != 0 ? entry.weight : 1;
            if (sum >= drawn)
                return entry.segment;
        }
        return null;
    }

    public sealed class SegmentSettings
    {
        public RunnerSegmentGroupConfig segment = null!;

        /// <summary>It comes only at certain positions, and nothing else does there.</summary>
        public bool useOrders;

        public int weight;
        public int[] priorityOrders = [];
    }
}
