namespace Corvane;

/// <summary>A group of a test as analytics name it.</summary>
[SharedSerializable]
public sealed class AnalyticsExperimentGroup(ExperimentId id)
{
    public readonly string exp_id = SharedUtils.ToSlug(id.ToName());
    public readonly string exp_group = id.ToGroupName();

    public static string ToJsonString(ExperimentId id) => Serialization.SerializeToString(new AnalyticsExperimentGroup(id));
}
