using Corvane.Modules;

namespace Corvane;

// The season's daily and long-term quests, from their completion to the end of the season. The Quests module stores their progress, and the season their ids.
// 1. While the season is running, FinishReadyQuests completes the quests whose tasks are done.
// 2. At the end of the season, Complete moves the other quests from the Quests module to openQuests. New quests can then get their ids, so a completed
//    season must not look up its quests by id any more.
// 3. If the season ended only because the device's clock was ahead, the same run can start again. ResumeQuests then moves the quests back.
public sealed partial class SeasonPassProgress
{
    /// <summary>Whether <see cref="FinishReadyQuests"/> would change anything: complete quests, or remove daily quests of earlier days.</summary>
    public bool CanCompleteAnyQuest => HasOutdatedDailyQuests || CanCompleteDailyQuests || CanCompleteLongTermQuests;

    /// <summary>Returns the progress of the quests with these ids. Leaves out quests that no longer exist.</summary>
    public IEnumerable<QuestProgress> GetActiveQuests(IEnumerable<QuestId> ids) => ids.Select(Quests.InstanceReadonly.GetProgress).OfType<QuestProgress>();

    /// <summary>Returns the progress of those quests whose tasks are done.</summary>
    public IEnumerable<QuestProgress> GetReadyToCompleteQuests(IEnumerable<QuestId> ids) => GetActiveQuests(ids).Where(quest => quest.CanComplete);

    /// <summary>Completes all quests whose tasks are done, and removes the other daily quests of earlier days.</summary>
    /// <remarks>The rewards include points for the season, which can complete stages at once.</remarks>
    internal void FinishReadyQuests()
    {
        if (completed)
            return;
        dailyQuests.CompleteQuests();
        CompleteLongTermQuests();
    }

    /// <summary>Ends the season's quests, and marks the season as completed.</summary>
    internal void Complete()
    {
        QuestId[] running = [.. GetQuestIds()];
        openQuests = [.. GetActiveQuests(running)];
        Quests.Instance.RemoveQuests(running);
        // SeasonPass sends this event again, with finished: true, when the player has received the awards and the season is closed.
        AnalyticsEvent.SeasonPassFinal(data, PlayerTimeFromStart, finished: false).ServerTrack();
        completed = true;
    }

    /// <summary>Removes all running quests of the season without completing or storing them.</summary>
    internal void RemoveQuests() => Quests.Instance.RemoveQuests(GetQuestIds());

    /// <summary>Forgets quests that no longer exist in the configuration. Their ids may belong to other quests now.</summary>
    internal void DropLostQuests()
    {
        // A completed season keeps its ids, because ResumeQuests replaces them.
        if (completed || Quests.InstanceReadonly is not { } running)
            return;
        activeLongTermQuests.RemoveAll(id => running.GetProgress(id) is not { data: LongTermQuestData });
        dailyQuests.quests.RemoveAll(state => running.GetProgress(state.id) is not { data: SeasonPassDailyQuestData });
    }

    /// <summary>Continues the quests that <see cref="Complete"/> has stored, except those that can't be completed any more.</summary>
    void ResumeQuests()
    {
        var newIds = new Dictionary<QuestId, QuestId>();
        foreach (var quest in openQuests.Where(quest => quest is not MinigameQuestProgress { IsLost: true }))
        {
            var oldId = quest.questId;
            Quests.Instance.AddGenericQuest(quest); // Gives the quest a new id.
            newIds[oldId] = quest.questId;
        }
        openQuests = [];
        activeLongTermQuests = [.. activeLongTermQuests.Where(newIds.ContainsKey).Select(id => newIds[id])];
        dailyQuests.ReplaceIds(newIds);
    }

    /// <summary>Returns the ids of the season's running quests. Empty if the season is completed.</summary>
    IEnumerable<QuestId> GetQuestIds() => RunningDailyQuests.Select(state => state.id).Concat(RunningLongTermIds);
}
