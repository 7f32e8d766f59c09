using Corvane.Modules;

namespace Corvane;

/// <summary>The small tasks of a season: a few new ones each day, and those that are still to be handed in.</summary>
[SharedSerializable]
public sealed partial class SeasonPassDailyQuests
{
    /// <summary>How fresh the goods are that tasks have asked for. Those that aren't here are as fresh as can be.</summary>
    public ItemCollection<ItemData, int> itemsWeights { get; internal set; } = new();

    /// <summary>The same for the tasks.</summary>
    public ItemCollection<QuestBaseData, int> questTypesWeights { get; internal set; } = new();

    /// <summary>The oldest first.</summary>
    public List<QuestState> quests { get; internal set; } = [];

    /// <summary>The day on which the last ones came.</summary>
    public int day { get; internal set; }

    /// <summary>So many days have brought some.</summary>
    public int generationsCount { get; internal set; }

    /// <summary>None when the quest is no small task of the season.</summary>
    public QuestState? GetState(QuestId id)
    {
        foreach (var state in quests)
            if (state.id == id)
                return state;
        return null;
    }

    public bool CanCompleteQuest(QuestState state) => state.ready || Quests.InstanceReadonly.CanComplete(state.id);

    public bool CanCompleteQuest(QuestId id) => GetState(id) is { } state && CanCompleteQuest(state);

    /// <summary>It counts on its own day, until it is done.</summary>
    public bool CanUpdateProgress(QuestState state) => state.day == day && !CanCompleteQuest(state);

    public bool CanUpdateProgress(QuestId id) => GetState(id) is not { } state || CanUpdateProgress(state);

    /// <summary>The first days have easier tasks.</summary>
    public bool IsInitialCreation(SeasonPassData season) => generationsCount < season.dailyQuestsGeneratorData.initialQuests;

    /// <summary>Hands in what is done, and drops what is left of earlier days.</summary>
    internal void CompleteQuests()
    {
        var dropped = new List<QuestId>();
        foreach (var state in quests.ToArray())
        {
            var quest = Quests.InstanceReadonly.GetProgress(state.id);
            bool isDone = CanCompleteQuest(state) && Quests.Instance.TryCompleteQuest(state.id, force: false);
            if (isDone)
                quest!.TrackSeasonOrderComplete(daily: true);
            if (isDone || state.day != day)
                dropped.Add(state.id);
        }
        quests.RemoveAll(state => dropped.Contains(state.id));
        Quests.Instance.RemoveQuests(dropped);
    }

    /// <summary>Drops the tasks of an event that has ended, unless they are done.</summary>
    /// <returns>Whether there were any.</returns>
    internal bool TryRemoveEventQuests(TLEEventPromoProgress race)
    {
        var ended = quests.FindAll(state =>
            Quests.InstanceReadonly.GetProgress(state.id) is MinigameQuestProgress { CanComplete: false } quest && quest.promoEventGuid == race.guid);
        quests.RemoveAll(ended.Contains);
        Quests.Instance.RemoveQuests(ended.Select(state => state.id));
        return ended.Count > 0;
    }

    /// <summary>The tasks have got other numbers, and those that haven't are gone.</summary>
    internal void Renumber(Dictionary<QuestId, QuestId> numbers)
    {
        quests.RemoveAll(state => !numbers.ContainsKey(state.id));
        foreach (var state in quests)
            state.id = numbers[state.id];
    }

    internal void Repair()
    {
        itemsWeights ??= new();
        questTypesWeights ??= new();
        quests ??= [];
        quests.RemoveAll(state => state is null);
    }

    [SharedSerializable]
    public sealed class QuestState
    {
        public QuestId id { get; internal set; }

        /// <summary>It was done when the next day began, and can still be handed in.</summary>
        public bool ready { get; internal set; }

        /// <summary>Its place among those of its day.</summary>
        public int index { get; internal set; }

        public int day { get; internal set; }
    }
}
