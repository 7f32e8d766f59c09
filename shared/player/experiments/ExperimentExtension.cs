namespace Corvane;

/// <summary>Splits an <see cref="ExperimentId"/> into its parts: the experiment's id in the upper 32 bits, the group in the lower 16 bits.</summary>
public static class ExperimentExtension
{
    public static ItemId ToItemId(this ExperimentId id) => (ItemId)(int)((ulong)id >> 32);

    public static int ToGroup(this ExperimentId id) => (int)((ulong)id & 0xFFFF);

    public static ExperimentData? ToData(this ExperimentId id, bool throwOnNotFound = false) =>
        GameData.Get<ExperimentData>(id.ToItemId(), throwOnNotFound);

    /// <summary>Returns the name of the group for logs and analytics. If the configuration doesn't contain it, the name consists of the number.</summary>
    public static string ToGroupName(this ExperimentId id) =>
        id.ToData()?.groupNames.ElementAtOrDefault(id.ToGroup()) ?? $"group-{id.ToGroup()}";

    public static ExperimentId ToExperimentId(this ExperimentData experiment, uint group) => experiment.itemId.ToExperimentId(group);

    /// <summary>Combines an experiment and the index of one of its groups, which must be below 65536.</summary>
    public static ExperimentId ToExperimentId(this ItemId experiment, uint group) => (ExperimentId)(((ulong)(uint)experiment << 32) | group);

    /// <summary>Returns the name of the experiment for analytics, or its id if the configuration doesn't contain it.</summary>
    public static string ToName(this ExperimentId id) =>
        id.ToData()?.name is { Length: > 0 } name ? name : id.ToItemId().ToKeyString();
}
