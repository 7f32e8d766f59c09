namespace Corvane;

/// <summary>Sets targets and sends analytics events for both the daily and the long-term quests of a season. Analytics call these quests orders.</summary>
static class SeasonQuestExtensions
{
    /// <summary>Sets the target of each task of a quest. Tasks for which the callback returns null keep their configured target.</summary>
    public static void SetTargets(this QuestProgress quest, Func<QuestStep, QuestProgress.BaseQuestStepData?> getTarget)
    {
        foreach (var step in quest.data.elements)
        {
            if (getTarget(step) is { } target)
                quest.Change(step, progress => progress.SetCustom(target));
        }
    }

    /// <summary>Sends an event for each task of a new quest. As its amount, each event has the sum of all targets.</summary>
    public static void TrackSeasonOrderNew(this QuestProgress quest, bool daily)
    {
        foreach (var step in quest.data.elements)
            AnalyticsEvent.SeasonPassOrderNew(quest.data, daily, quest.GetTargetValue(), quest.FirstItem(step)).ServerTrack();
    }

    /// <summary>Sends an event for each task of a completed quest, with the sum of all targets and the time since the quest's start.</summary>
    public static void TrackSeasonOrderComplete(this QuestProgress quest, bool daily)
    {
        foreach (var step in quest.data.elements)
            AnalyticsEvent.SeasonPassOrderComplete(
                quest.data, daily, quest.GetTargetValue(), Timestamp.Now - quest.started, quest.FirstItem(step)).ServerTrack();
    }

    static ItemData? FirstItem(this QuestProgress quest, QuestStep step) =>
        (step as IItemReceiveQuestStep)?.GetItems(quest.GetStep(step)).FirstOrDefault();
}
