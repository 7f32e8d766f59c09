using Corvane.Modules;

namespace Corvane;

/// <summary>The daily quests of a season. The player gets a few new ones each day, such as harvesting wheat.</summary>
/// <remarks>
/// The <see cref="Quests"/> module runs the quests. This class chooses those of a new day, and stores which quests they are. They can only advance until the
/// next day's quests start, but stay in the list until the next call of <see cref="CompleteQuests"/>.
/// </remarks>
[SharedSerializable]
public sealed partial class SeasonPassDailyQuests
{
    /// <summary>The weights of items that quests have already asked for. High weights are chosen first. Items that aren't listed have the maximum.</summary>
    public ItemCollection<ItemData, int> itemsWeights { get; internal set; } = new();

    /// <summary>The weights of quests that were already given. High weights are chosen first. Quests that aren't listed have the maximum.</summary>
    public ItemCollection<QuestBaseData, int> questTypesWeights { get; internal set; } = new();

    /// <summary>The player's daily quests. The oldest ones come first.</summary>
    public List<QuestState> quests { get; internal set; } = [];

    /// <summary>The day of the newest quests, in days since 1970.</summary>
    public int day { get; internal set; }

    /// <summary>The number of days for which the season has generated quests.</summary>
    public int generationsCount { get; internal set; }

    /// <summary>Returns the state of a daily quest, or null if the id doesn't belong to one. Called very often, so it allocates nothing.</summary>
    public QuestState? GetState(QuestId id)
    {
        foreach (var state in quests)
            if (state.id == id)
                return state;
        return null;
    }

    /// <summary>Returns whether the task of a daily quest is done, so that the player can get the reward.</summary>
    public bool CanCompleteQuest(QuestState state) => state.ready || Quests.InstanceReadonly.CanComplete(state.id);

    public bool CanCompleteQuest(QuestId id) => GetState(id) is { } state && CanCompleteQuest(state);

    /// <summary>Returns whether a daily quest can still advance: its task isn't done yet, and the next daily quests haven't started.</summary>
    public bool CanUpdateProgress(QuestState state) => state.day == day && !CanCompleteQuest(state);

    /// <summary>Returns whether the season allows a quest to advance. Always true for quests that aren't daily quests of the season.</summary>
    public bool CanUpdateProgress(QuestId id) => GetState(id) is not { } state || CanUpdateProgress(state);

    /// <summary>Returns whether the next generated daily quests are the easier ones of the season's first days.</summary>
    public bool IsInitialCreation(SeasonPassData season) => generationsCount < season.dailyQuestsGeneratorData.initialQuests;

    /// <summary>Completes the quests whose tasks are done, and removes unfinished quests of earlier days.</summary>
    internal void CompleteQuests()
    {
        var dropped = new List<QuestId>();
        foreach (var state in quests.ToArray())
        {
            var quest = Quests.InstanceReadonly.GetProgress(state.id);
            // QuestState.ready isn't enough. If an update of the game has changed the task after it was done, the quest can't be completed any more.
            bool isDone = quest is { CanComplete: true } && Quests.Instance.TryCompleteQuest(state.id, force: false);
            if (isDone)
                quest!.TrackSeasonOrderComplete(daily: true);
            if (isDone || state.day != day)
                dropped.Add(state.id);
        }
        Remove(dropped);
    }

    /// <summary>Removes the quests about an event that has ended, except for those whose tasks are done.</summary>
    /// <returns>Whether any quest was removed.</returns>
    internal bool TryRemoveEventQuests(TLEEventPromoProgress race)
    {
        List<QuestId> ended = [.. quests.Select(state => state.id).Where(id =>
            Quests.InstanceReadonly.GetProgress(id) is MinigameQuestProgress { CanComplete: false } quest && quest.promoEventGuid == race.guid)];
        Remove(ended);
        return ended.Count > 0;
    }

    /// <summary>Replaces the ids of the quests, and removes quests that have no new id.</summary>
    /// <param name="newIds">The new ids, by the old ones.</param>
    internal void ReplaceIds(Dictionary<QuestId, QuestId> newIds)
    {
        quests.RemoveAll(state => !newIds.ContainsKey(state.id));
        foreach (var state in quests)
            state.id = newIds[state.id];
    }

    internal void Repair()
    {
        // Members that the stored profile lacks are null after reading.
        itemsWeights ??= new();
        questTypesWeights ??= new();
        quests ??= [];
        quests.RemoveAll(state => state is null);
    }

    /// <summary>Removes quests from this list and from the <see cref="Quests"/> module.</summary>
    void Remove(List<QuestId> ids)
    {
        quests.RemoveAll(state => ids.Contains(state.id));
        Quests.Instance.RemoveQuests(ids);
    }

    /// <summary>What the season stores about one daily quest. Its task and progress are in the <see cref="Quests"/> module.</summary>
    [SharedSerializable]
    public sealed class QuestState
    {
        public QuestId id { get; internal set; }

        /// <summary>Whether the quest's task was done when the next daily quests were generated. False until they are generated.</summary>
        public bool ready { get; internal set; }

        /// <summary>The index of the quest among those of its day.</summary>
        public int index { get; internal set; }

        /// <summary>The day on which the quest started, in days since 1970.</summary>
        public int day { get; internal set; }
    }
}
