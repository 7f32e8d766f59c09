using Corvane.Modules;

namespace Corvane;

// The season's long-term quests. They start in packs, one after each period, and stay until the end of the season.
public sealed partial class SeasonPassProgress
{
    /// <summary>Whether the packs start at the same times for all players. Otherwise, the times depend on when the player has joined the season.</summary>
    public bool UseEventStartFromLongTermQuests => data.useTimeFromEventStart;

    public Timestamp LongTermQuestStartTime => UseEventStartFromLongTermQuests ? StartTime : playerStartTime;

    public bool CanStartLongTermQuests => activeLongTermPacks < GetAvailablePacksCount(Timestamp.Now - LongTermQuestStartTime);

    /// <summary>The time at which the next pack becomes available. Null if all packs have started.</summary>
    public Timestamp NextLongTermQuestStartTime => activeLongTermPacks >= data.longTermQuestPacks.Length
        ? Timestamp.Null
        : LongTermQuestStartTime + data.longTermPackEnablePeriod * activeLongTermPacks;

    public bool CanCompleteLongTermQuests => GetReadyLongTermQuests().Any();

    /// <summary>The ids of the running quests. Empty after the season's end, because other quests may use the same ids.</summary>
    IEnumerable<QuestId> RunningLongTermIds => completed ? [] : activeLongTermQuests;

    public IEnumerable<QuestProgress> GetActiveLongTermQuests() => GetActiveQuests(RunningLongTermIds);

    public IEnumerable<QuestProgress> GetReadyLongTermQuests() => GetReadyToCompleteQuests(RunningLongTermIds);

    /// <summary>Returns how many packs have become available.</summary>
    /// <param name="elapsed">The time since the first pack became available.</param>
    public int GetAvailablePacksCount(Duration elapsed)
    {
        int all = data.longTermQuestPacks.Length;
        return data.longTermPackEnablePeriod.IsZero ? all : Math.Clamp((int)MathF.Floor(elapsed / data.longTermPackEnablePeriod) + 1, 0, all);
    }

    /// <summary>Starts the quests of all packs that have become available.</summary>
    internal void TryStartLongTermQuests()
    {
        int packs = GetAvailablePacksCount(Timestamp.Now - LongTermQuestStartTime);
        if (packs <= activeLongTermPacks)
            return;
        activeLongTermQuests.AddRange(GetNewLongTermQuests(activeLongTermPacks, packs).Select(quest => quest.questId));
        activeLongTermPacks = packs;
    }

    /// <summary>Starts the quests of some packs, one each time that the result is enumerated further. Returns those that could be started.</summary>
    /// <param name="fromPacks">The index of the first pack.</param>
    /// <param name="toPacks">The index after the last pack.</param>
    IEnumerable<QuestProgress> GetNewLongTermQuests(int fromPacks, int toPacks)
    {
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
            yield return quest;
        }
    }
}
