using Corvane.Modules;

namespace Corvane;

// What the season's daily and long-term quests have in common. The Quests module stores their progress, and the season only their ids. When the season
// has been completed, other quests can get these ids, so the season mustn't use them any more.
// If a season was completed only because the device's clock was ahead, the same run can start again later. ResumeQuests then continues its quests.
public sealed partial class SeasonPassProgress
{
    /// <summary>Whether <see cref="FinishReadyQuests"/> would change anything: complete quests, or remove daily quests of earlier days.</summary>
    public bool CanCompleteAnyQuest => HasOutdatedDailyQuests || CanCompleteDailyQuests || CanCompleteLongTermQuests;

    /// <summary>Returns the progress of the quests with these ids. Leaves out quests that no longer exist.</summary>
    public IEnumerable<QuestProgress> GetActiveQuests(IEnumerable<QuestId> ids) => ids.Select(Quests.InstanceReadonly.GetProgress).OfType<QuestProgress>();

    /// <summary>Returns the progress of those quests whose tasks are done.</summary>
    public IEnumerable<QuestProgress> GetReadyToCompleteQuests(IEnumerable<QuestId> ids) => GetActiveQuests(ids).Where(quest => quest.CanComplete);

    /// <summary>Completes all quests whose tasks are done. Their rewards include points, which may complete stages at once.</summary>
    internal void FinishReadyQuests()
    {
        if (completed)
            return;
        dailyQuests.CompleteQuests();
        foreach (var quest in GetReadyLongTermQuests().ToArray())
        {
            if (!Quests.Instance.TryCompleteQuest(quest.questId, force: false))
                continue;
            quest.TrackSeasonOrderComplete(daily: false);
            activeLongTermQuests.Remove(quest.questId);
            completedLongTermQuests.Add((LongTermQuestData)quest.data);
        }
    }

    /// <summary>Completes the season, and ends its quests. Stores them in <see cref="openQuests"/>, in case the same run of the season starts again.</summary>
    internal void Complete()
    {
        openQuests = [.. GetActiveQuests(GetQuestIds())];
        RemoveQuests();
        AnalyticsEvent.SeasonPassFinal(data, PlayerTimeFromStart, finished: false).ServerTrack();
        completed = true; // Must come last, because a completed season has no running quests.
    }

    /// <summary>Removes all running quests of the season without completing them.</summary>
    internal void RemoveQuests() => Quests.Instance.RemoveQuests(GetQuestIds());

    /// <summary>Forgets quests that no longer exist in the configuration. Their ids may belong to other quests now.</summary>
    internal void DropLostQuests()
    {
        if (completed || Quests.InstanceReadonly is not { } running)
            return;
        activeLongTermQuests.RemoveAll(id => running.GetProgress(id) is not { data: LongTermQuestData });
        dailyQuests.quests.RemoveAll(state => running.GetProgress(state.id) is not { data: SeasonPassDailyQuestData });
    }

    /// <summary>Continues the quests that <see cref="Complete"/> has stored. They get new ids, because other quests may have got the old ones.</summary>
    void ResumeQuests()
    {
        var newIds = new Dictionary<QuestId, QuestId>();
        // A quest is lost if it was about an event that has ended in the meantime.
        foreach (var quest in openQuests.Where(quest => quest is not MinigameQuestProgress { IsLost: true }))
        {
            var oldId = quest.questId;
            Quests.Instance.AddGenericQuest(quest);
            newIds[oldId] = quest.questId;
        }
        openQuests = [];
        activeLongTermQuests = [.. activeLongTermQuests.Where(newIds.ContainsKey).Select(id => newIds[id])];
        dailyQuests.ReplaceIds(newIds);
    }

    /// <summary>Returns the ids of the season's running quests.</summary>
    IEnumerable<QuestId> GetQuestIds() => RunningDailyQuests.Select(state => state.id).Concat(RunningLongTermIds);
}
