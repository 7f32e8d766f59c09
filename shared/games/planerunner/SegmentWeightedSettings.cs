using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>Chooses a group of segments for each position of a track at random. Some groups are reserved for certain positions.</summary>
public sealed class SegmentWeightedSettings
{
    /// <summary>The groups of segments, with their weights and positions.</summary>
    public SegmentSettings[] segments = [];

    /// <summary>The groups that are reserved for certain positions, by position. Null until <see cref="Init"/> has run.</summary>
    Dictionary<int, List<SegmentSettings>>? cachedIndexSegments;

    /// <summary>The groups for all other positions.</summary>
    SegmentSettings[] weightedSegments = [];

    /// <summary>Sorts the groups by their positions. Runs automatically before the first choice.</summary>
    /// <remarks>Call this only if <see cref="segments"/> has changed after that.</remarks>
    [MemberNotNull(nameof(cachedIndexSegments))]
    public void Init()
    {
        var reserved = new Dictionary<int, List<SegmentSettings>>();
        foreach (var group in segments.Where(group => group.useOrders))
            foreach (int position in group.priorityOrders.Distinct())
                reserved.AddToList(position, group);
        weightedSegments = [.. segments.Where(group => !group.useOrders)];
        cachedIndexSegments = reserved;
    }

    /// <summary>Chooses the group of segments for one position of the track.</summary>
    /// <param name="index">The position, counted from 0.</param>
    /// <param name="random">The random number generator, from which exactly one number is taken.</param>
    /// <exception cref="ArgumentException">There is no group for this position.</exception>
    public RunnerSegmentGroupConfig GetFromIndex(int index, MiniGameRng random)
    {
        if (cachedIndexSegments == null)
            Init();
        IReadOnlyList<SegmentSettings> groups = cachedIndexSegments.TryGetValue(index, out var reserved) ? reserved : weightedSegments;
        return DrawWithBias(groups, random).segment;
    }

    /// <summary>Draws a group by weight. If all weights are 0, each group counts as 1.</summary>
    /// <remarks>
    /// Exact shares would need "sum &lt;= drawn". So the first group is drawn too often, and the last one too rarely: with a weight of 1, it is never drawn
    /// if there are others. Don't correct that, because the same seed must always give the same track.
    /// </remarks>
    static SegmentSettings DrawWithBias(IReadOnlyList<SegmentSettings> groups, MiniGameRng random)
    {
        bool hasWeights = groups.Sum(group => group.weight) != 0;
        int drawn = random.To(groups.Sum(GetWeight));
        int chosen = 0;
        int sum = GetWeight(groups[chosen]);
        while (sum < drawn)
        {
            chosen++;
            sum += GetWeight(groups[chosen]);
        }
        return groups[chosen];

        int GetWeight(SegmentSettings group) => hasWeights ? group.weight : 1;
    }

    /// <summary>A group of segments, and when it is chosen.</summary>
    public sealed class SegmentSettings
    {
        /// <summary>The group, despite the name.</summary>
        public RunnerSegmentGroupConfig segment = null!;

        /// <summary>Whether the group is reserved for the positions in <see cref="priorityOrders"/>. Only reserved groups appear there.</summary>
        public bool useOrders;

        /// <summary>How likely the group is, compared with the others for the same position.</summary>
        public int weight;

        /// <summary>Positions on the track, counted from 0. Used only with <see cref="useOrders"/>.</summary>
        public int[] priorityOrders = [];
    }
}
