using Corvane.Modules;

namespace Corvane;

// The season's long-term quests, and methods for all quests of the season. Long-term quests start in packs, one after each period.
// When the season's time is up, CloseQuests ends all quests. If the device's clock was ahead, the same run can start again later. ResumeQuests
// then continues the quests that weren't completed.
public sealed partial class SeasonPassProgress
{
    /// <summary>Whether the packs start at the same times for all players. Otherwise, the times depend on when the player has joined the season.</summary>
    public bool UseEventStartFromLongTermQuests => data.useTimeFromEventStart;

    public Timestamp LongTermQuestStartTime => UseEventStartFromLongTermQuests ? StartTime : playerStartTime;

    public bool CanStartLongTermQuests => activeLongTermPacks < GetAvailablePacksCount(Timestamp.Now - LongTermQuestStartTime);

    /// <summary>The time at which the next pack of long-term quests becomes available. Null if all packs have started.</summary>
    public Timestamp NextLongTermQuestStartTime => activeLongTermPacks >= data.longTermQuestPacks.Length
        ? Timestamp.Null
        : LongTermQuestStartTime + data.longTermPackEnablePeriod * activeLongTermPacks;

    /// <summary>Whether the player can complete a daily quest, because its task is done.</summary>
    public bool CanCompleteDailyQuests => !completed && dailyQuests.quests.Any(state => Quests.InstanceReadonly.CanComplete(state.id));

    public bool CanCompleteLongTermQuests => GetReadyLongTermQuests().Any();

    /// <summary>Whether <see cref="FinishReadyQuests"/> has something to do: complete quests, or remove daily quests of earlier days.</summary>
    public bool CanCompleteAnyQuest => HasOutdatedDailyQuests || CanCompleteDailyQuests || CanCompleteLongTermQuests;

    /// <summary>Whether there are daily quests of earlier days that <see cref="FinishReadyQuests"/> would remove.</summary>
    bool HasOutdatedDailyQuests => !completed
        && (dailyQuests.quests.Count > data.dailyQuestsGeneratorData.maxQuests || dailyQuests.quests.Exists(state => state.day != dailyQuests.day));

    /// <summary>Returns how many packs of long-term quests have become available.</summary>
    /// <param name="elapsed">The time since the first pack became available.</param>
    public int GetAvailablePacksCount(Duration elapsed)
    {
        int all = data.longTermQuestPacks.Length;
        return data.longTermPackEnablePeriod.IsZero ? all : Math.Clamp((int)MathF.Floor(elapsed / data.longTermPackEnablePeriod) + 1, 0, all);
    }

    public bool CanUpdateDailyQuests(Duration timezone) => GameTime.CorrectPastDay(dailyQuests.day) < GameTime.CurrentDay(timezone.ClampTimezone());

    public Timestamp GetDailyQuestsUpdateTime(Duration timezone) => Timestamp.DayStart(GameTime.CorrectPastDay(dailyQuests.day) + 1, timezone.ClampTimezone());

    public IEnumerable<QuestProgress> GetActiveQuests(IEnumerable<QuestId> ids) => ids.Select(Quests.InstanceReadonly.GetProgress).OfType<QuestProgress>();

    public IEnumerable<QuestProgress> GetActiveLongTermQuests() => GetActiveQuests(completed ? [] : activeLongTermQuests);

    public IEnumerable<QuestProgress> GetReadyToCompleteQuests(IEnumerable<QuestId> ids) => GetActiveQuests(ids).Where(quest => quest.CanComplete);

    public IEnumerable<QuestProgress> GetReadyLongTermQuests() => GetReadyToCompleteQuests(completed ? [] : activeLongTermQuests);

    /// <summary>Starts the quests of all packs that have become available.</summary>
    internal void TryStartLongTermQuests()
    {
        int packs = GetAvailablePacksCount(Timestamp.Now - LongTermQuestStartTime);
        if (packs <= activeLongTermPacks)
            return;
        activeLongTermQuests.AddRange(GetNewLongTermQuests(activeLongTermPacks, packs).Select(quest => quest.questId));
        activeLongTermPacks = packs;
    }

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

    /// <summary>Starts the quests of some packs. Returns those that could be started.</summary>
    /// <param name="fromPacks">The index of the first pack.</param>
    /// <param name="toPacks">The index after the last pack.</param>
    List<QuestProgress> GetNewLongTermQuests(int fromPacks, int toPacks)
    {
        var started = new List<QuestProgress>();
        int level = Inventory.InstanceReadonly.level;
        foreach (var config in data.longTermQuestPacks[fromPacks..toPacks].SelectMany(pack => pack.quests))
        {
            // Older versions of the game stored closed runs without activeLongTermPacks. When such a run is restored, all its packs start again.
            if (completedLongTermQuests.Contains(config) || Quests.Instance.TryStartQuest(config) is not { } quest)
                continue;
            // The target is interpolated between two levels, so it can be a fraction. Without a target for the level, that of the task applies.
            float target = MathF.Ceiling(config.levels.GetAtLevel(level));
            quest.SetTargets(step => new QuestProgress.BaseQuestStepData { value = target > 0 ? target : quest.GetStep(step).GetTargetValue() });
            quest.TrackSeasonOrderNew(daily: false);
            started.Add(quest);
        }
        return started;
    }
}
