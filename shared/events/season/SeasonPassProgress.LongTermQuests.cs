using Corvane.Modules;

namespace Corvane;

// The season's long-term quests. They start in packs, the first one immediately and another one after each period, and stay until the end of the season.
public sealed partial class SeasonPassProgress
{
    /// <summary>Whether the packs start at the same times for all players. Otherwise, the times depend on when the player has joined the season.</summary>
    public bool UseEventStartFromLongTermQuests => data.useTimeFromEventStart;

    /// <summary>The time at which the first pack becomes available.</summary>
    public Timestamp LongTermQuestStartTime => UseEventStartFromLongTermQuests ? StartTime : playerStartTime;

    /// <summary>The time at which the next pack becomes available. Null if all packs have started.</summary>
    public Timestamp NextLongTermQuestStartTime => activeLongTermPacks >= data.longTermQuestPacks.Length
        ? Timestamp.Null
        : LongTermQuestStartTime + data.longTermPackEnablePeriod * activeLongTermPacks;

    public bool CanStartLongTermQuests => activeLongTermPacks < AvailablePacks;

    public bool CanCompleteLongTermQuests => GetReadyLongTermQuests().Any();

    /// <summary>The ids of the quests that are still running. Empty after the season's end, because other quests may have got these ids.</summary>
    IEnumerable<QuestId> RunningLongTermIds => completed ? [] : activeLongTermQuests;

    /// <summary>The number of packs that are available now, whether or not they have already started.</summary>
    int AvailablePacks => GetAvailablePacksCount(Timestamp.Now - LongTermQuestStartTime);

    public IEnumerable<QuestProgress> GetActiveLongTermQuests() => GetActiveQuests(RunningLongTermIds);

    public IEnumerable<QuestProgress> GetReadyLongTermQuests() => GetReadyToCompleteQuests(RunningLongTermIds);

    /// <summary>Returns how many packs are available after a certain time.</summary>
    /// <param name="elapsed">The time since <see cref="LongTermQuestStartTime"/>. Negative before that.</param>
    public int GetAvailablePacksCount(Duration elapsed)
    {
        int all = data.longTermQuestPacks.Length;
        if (data.longTermPackEnablePeriod.IsZero)
            return all;
        // Must be rounded down, not towards 0, so that there is no pack during the last period before the start.
        int periods = (int)MathF.Floor(elapsed / data.longTermPackEnablePeriod);
        return Math.Clamp(periods + 1, 0, all);
    }

    /// <summary>Starts the quests of all packs that have become available since the last call.</summary>
    internal void TryStartLongTermQuests()
    {
        int packs = AvailablePacks;
        if (packs <= activeLongTermPacks)
            return;
        var started = GetNewLongTermQuests(activeLongTermPacks, packs);
        activeLongTermQuests.AddRange(started.Select(quest => quest.questId));
        activeLongTermPacks = packs;
    }

    /// <summary>Completes the quests whose tasks are done.</summary>
    void CompleteLongTermQuests()
    {
        foreach (var quest in GetReadyLongTermQuests().ToArray())
        {
            if (!Quests.Instance.TryCompleteQuest(quest.questId, force: false))
                continue;
            quest.TrackSeasonOrderComplete(daily: false);
            activeLongTermQuests.Remove(quest.questId);
            completedLongTermQuests.Add((LongTermQuestData)quest.data);
        }
    }

    /// <summary>Starts the new quests of some packs, and returns them. Quests that the player has already completed in this season aren't new.</summary>
    /// <remarks>Packs start again if the season was restored from an older profile that doesn't contain <see cref="activeLongTermPacks"/>.</remarks>
    /// <param name="fromPacks">The index of the first pack.</param>
    /// <param name="toPacks">The index after the last pack.</param>
    List<QuestProgress> GetNewLongTermQuests(int fromPacks, int toPacks)
    {
        int level = Inventory.InstanceReadonly.level;
        var started = new List<QuestProgress>();
        foreach (var config in data.longTermQuestPacks[fromPacks..toPacks].SelectMany(pack => pack.quests))
            if (!completedLongTermQuests.Contains(config) && StartForLevel(config, level) is { } quest)
                started.Add(quest);
        return started;
    }

    /// <summary>Starts a quest whose target depends on the player's level.</summary>
    /// <returns>The quest's progress, or null if the quest is already running.</returns>
    static QuestProgress? StartForLevel(LongTermQuestData config, int level)
    {
        if (Quests.Instance.TryStartQuest(config) is not { } quest)
            return null;
        // Between two configured levels, the target is interpolated, so it can be a fraction. If it is 0, that of the task applies.
        float target = MathF.Ceiling(config.levels.GetAtLevel(level));
        quest.SetTargets(step => new QuestProgress.BaseQuestStepData { value = target > 0 ? target : quest.GetStep(step).GetTargetValue() });
        quest.TrackSeasonOrderNew(daily: false);
        return quest;
    }
}
