namespace Corvane;

/// <summary>Determines how likely each group of segments is, and at which positions of the track it can appear.</summary>
public sealed class SegmentWeightedSettings
{
    /// <summary>The groups of segments, with their weights and positions.</summary>
    public SegmentSettings[] segments = [];

    /// <summary>The groups with <see cref="SegmentSettings.useOrders"/>, by position. Filled by <see cref="Init"/>.</summary>
    readonly Dictionary<int, List<SegmentSettings>> cachedIndexSegments = [];

    /// <summary>The groups for all other positions. Filled by <see cref="Init"/>.</summary>
    SegmentSettings[] weightedSegments = [];

    /// <summary>Sorts the groups by their positions. Call this before <see cref="GetFromIndex"/>, and again if <see cref="segments"/> has changed.</summary>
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
