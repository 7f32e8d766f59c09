namespace Corvane;

/// <summary>Describes the player's progress in a level of the sorting puzzle as JSON, for analytics.</summary>
public static class AnalyticsBlastDetails
{
    public static string ToJsonString(BlastLevel level) => Serialization.SerializeToString(
        level.GetProgress().Select(goal => new GoalProgress(goal.goal.Type.ToString(), goal.score, goal.limit)).ToList());

    [SharedSerializable]
    public readonly record struct GoalProgress(string task, int progress, int requirement);
}
