namespace Corvane;

/// <summary>How far a level of the tile puzzle has come.</summary>
public static class AnalyticsBlastDetails
{
    public static string ToJsonString(BlastLevel level) => Serialization.SerializeToString(
        level.GetProgress().Select(goal => new GoalProgress(goal.goal.Type.ToString(), goal.score, goal.limit)).ToList());

    [SharedSerializable]
    public readonly record struct GoalProgress(string task, int progress, int requirement);
}
