using Corvane.Modules;

namespace Corvane;

// The daily and long-term quests of the season, whose progress is stored in Quests.
// When the season's time is up, CloseQuests ends all quests. If the device's clock was ahead, the same run can start again later. ResumeQuests
// then continues the quests that weren't completed.
public sealed partial class SeasonPassProgress
{
    /// <summary>Whether the player can complete a daily quest, because its task is done.</summary>
    public bool CanCompleteDailyQuests => !completed && dailyQuests.quests.Any(state => Quests.InstanceReadonly.CanComplete(state.id));

    /// <summary>Whether <see cref="FinishReadyQuests"/> has something to do: complete quests, or remove daily quests of earlier days.</summary>
    public bool CanCompleteAnyQuest => HasOutdatedDailyQuests || CanCompleteDailyQuests || CanCompleteLongTermQuests;

    /// <summary>Whether there are daily quests of earlier days that <see cref="FinishReadyQuests"/> would remove.</summary>
    bool HasOutdatedDailyQuests => !completed
        && (dailyQuests.quests.Count > data.dailyQuestsGeneratorData.maxQuests || dailyQuests.quests.Exists(state => state.day != dailyQuests.day));

    public bool CanUpdateDailyQuests(Duration timezone) => GameTime.CorrectPastDay(dailyQuests.day) < GameTime.CurrentDay(timezone.ClampTimezone());

    public Timestamp GetDailyQuestsUpdateTime(Duration timezone) => Timestamp.DayStart(GameTime.CorrectPastDay(dailyQuests.day) + 1, timezone.ClampTimezone());

    public IEnumerable<QuestProgress> GetActiveQuests(IEnumerable<QuestId> ids) => ids.Select(Quests.InstanceReadonly.GetProgress).OfType<QuestProgress>();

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

    /// <summary>Ends the season's quests. Their progress is kept in <see cref="openQuests"/>, in case the same run of the season starts again.</summary>
    /// <remarks>Call this before setting <see cref="completed"/>. Afterwards, the season has no quests any more.</remarks>
    internal void CloseQuests()
    {
        openQuests = [.. GetActiveQuests(GetQuestIds())];
        RemoveQuests();
    }

    /// <summary>Starts the quests again that <see cref="CloseQuests"/> has stored. They get new ids, because other quests may use the old ones now.</summary>
    void ResumeQuests()
    {
        var newIds = new Dictionary<QuestId, QuestId>();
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

    /// <summary>Removes all quests of the season from the player's quests.</summary>
    internal void RemoveQuests() => Quests.Instance.RemoveQuests(GetQuestIds().ToArray());

    /// <summary>Returns the ids of the season's quests. Empty after the season's end, because other quests may use the same ids.</summary>
    IEnumerable<QuestId> GetQuestIds() => completed ? [] : dailyQuests.quests.Select(state => state.id).Concat(activeLongTermQuests);
}
