using Corvane.Modules;

namespace Corvane;

// Long-term quests, and the season's quests together.
public sealed partial class SeasonPassProgress
{
    public bool UseEventStartFromLongTermQuests => data.useTimeFromEventStart;

    public Timestamp LongTermQuestStartTime => UseEventStartFromLongTermQuests ? StartTime : playerStartTime;

    public bool CanStartLongTermQuests => activeLongTermPacks < GetAvailablePacksCount(Timestamp.Now - LongTermQuestStartTime);

    /// <summary>Null when all have opened.</summary>
    public Timestamp NextLongTermQuestStartTime => activeLongTermPacks >= data.longTermQuestPacks.Length
        ? Timestamp.Null
        : LongTermQuestStartTime + data.longTermPackEnablePeriod * activeLongTermPacks;

    /// <summary>Some small task is done.</summary>
    public bool CanCompleteDailyQuests => !completed && dailyQuests.quests.Any(state => Quests.InstanceReadonly.CanComplete(state.id));

    public bool CanCompleteLongTermQuests => GetReadyLongTermQuests().Any();

    /// <summary>There is something to hand in, or to clear away.</summary>
    public bool CanCompleteAnyQuest =>
        !completed && (dailyQuests.quests.Count > data.dailyQuestsGeneratorData.maxQuests || dailyQuests.quests.Exists(state => state.day != dailyQuests.day))
        || CanCompleteDailyQuests || CanCompleteLongTermQuests;

    /// <summary>Packs of quests that are open after so long.</summary>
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

    internal void TryStartLongTermQuests()
    {
        int packs = GetAvailablePacksCount(Timestamp.Now - LongTermQuestStartTime);
        if (packs <= activeLongTermPacks)
            return;
        activeLongTermQuests.AddRange(GetNewLongTermQuests(activeLongTermPacks, packs).Select(quest => quest.questId));
        activeLongTermPacks = packs;
    }

    /// <summary>Hands in all quests that are done. Their points light stages at once.</summary>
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

    /// <summary>Its time is over: the player can't go on with its quests, and they are kept as they are.</summary>
    internal void CloseQuests()
    {
        openQuests = [.. GetActiveQuests(GetQuestIds())];
        RemoveQuests();
    }

    /// <summary>Gives back the quests that <see cref="CloseQuests"/> has kept. Others may have got their numbers meanwhile.</summary>
    void ResumeQuests()
    {
        var numbers = new Dictionary<QuestId, QuestId>();
        foreach (var quest in openQuests.Where(quest => quest is not MinigameQuestProgress { IsLost: true }))
        {
            var before = quest.questId;
            Quests.Instance.AddGenericQuest(quest);
            numbers[before] = quest.questId;
        }
        openQuests = [];
        activeLongTermQuests = [.. activeLongTermQuests.Where(numbers.ContainsKey).Select(id => numbers[id])];
        dailyQuests.Renumber(numbers);
    }

    /// <summary>Takes the season's quests from the player.</summary>
    internal void RemoveQuests() => Quests.Instance.RemoveQuests(GetQuestIds().ToArray());

    /// <summary>None once the season is over: other quests may have the numbers by then.</summary>
    IEnumerable<QuestId> GetQuestIds() => completed ? [] : dailyQuests.quests.Select(state => state.id).Concat(activeLongTermQuests);

    IEnumerable<QuestProgress> GetNewLongTermQuests(int fromPacks, int toPacks)
    {
        int level = Inventory.InstanceReadonly.level;
        // Who comes back into a season has done some of them before.
        foreach (var config in data.longTermQuestPacks[fromPacks..toPacks].SelectMany(pack => pack.quests).Where(quest => !completedLongTermQuests.Contains(quest)))
        {
            if (Quests.Instance.TryStartQuest(config) is not { } quest)
                continue;
            // Between two levels lies a fraction, but players count whole things.
            float target = MathF.Ceiling(config.levels.GetAtLevel(level));
            quest.SetTargets(step => new QuestProgress.BaseQuestStepData { value = target > 0 ? target : quest.GetStep(step).GetTargetValue() });
            quest.TrackSeasonOrderNew(daily: false);
            yield return quest;
        }
    }
}
