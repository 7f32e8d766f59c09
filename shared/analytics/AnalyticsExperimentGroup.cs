namespace Corvane;

/// <summary>The player's group in an experiment, as reported to analytics.</summary>
[SharedSerializable]
public sealed class AnalyticsExperimentGroup(ExperimentId id)
{
    public readonly string exp_id = SharedUtils.ToSlug(id.ToName());
    public readonly string exp_group = id.ToGroupName();

    public static string ToJsonString(ExperimentId id) => Serialization.SerializeToString(new AnalyticsExperimentGroup(id));
}
