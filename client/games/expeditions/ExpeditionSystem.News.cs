using Corvane.Story;

namespace Corvane.Games;

// Remembers which quests of an expedition have news that the player hasn't seen yet.
public sealed partial class ExpeditionSystem
{
    /// <summary>How often quests have changed since the player last opened the logbook, which lists them.</summary>
    public static int QuestUpdateCount { get; private set; }

    static List<NotifyQuestState> NotifyQuests => ExpeditionQuestStorage.Player();

    /// <summary>Dispatched when a quest of an expedition is new or has made progress.</summary>
    public readonly record struct QuestUpdateIncrement : EventManager.IEvent;

    /// <summary>Returns whether a quest on the current map is ready to start or to be completed.</summary>
    public static bool CanShowAnyQuestAutoScreen([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ENodeQuestBehaviour? quest)
    {
        quest = TutorialSystem.active ? null : Here?.GetActiveNodes<ENodeQuestBehaviour>().FirstOrDefault(quest => quest.CanShowAutoScreen);
        return quest != null;
    }

    /// <summary>Counts a new or changed quest as news for the logbook. Ignores quests whose tasks are all done: they are completed automatically.</summary>
    /// <param name="quest">The quest. If null, nothing happens.</param>
    /// <param name="updateNotify">Whether to remember the quest, so that the logbook opens at its page.</param>
    public static void IncrementQuestUpdateCount(ENodeQuestBehaviour? quest, bool updateNotify)
    {
        if (quest is null || quest.CanComplete)
            return;
        if (updateNotify)
            NoteNews(quest);
        QuestUpdateCount++;
        EventManager.Instance.Dispatch(new QuestUpdateIncrement());
    }

    public static void RemoveNotifyQuest(ENodeQuest quest) => NotifyQuests.RemoveAll(news => news.quest == quest);

    /// <summary>Marks all changes of an expedition's quests as seen. Called when the player clicks the button of the logbook.</summary>
    public static void ResetQuestUpdateCount(ExpeditionData expedition)
    {
        NotifyQuests.RemoveAll(news => news.quest is null || news.quest.owner == expedition);
        QuestUpdateCount = 0;
    }

    public static IEnumerable<ENodeQuest> GetAllNotifiedQuests(ExpeditionData expedition) =>
        NotifyQuests.Select(news => news.quest).OfType<ENodeQuest>().Where(quest => quest.owner == expedition);

    /// <summary>Returns the quest at which the logbook opens: the latest new one, otherwise the latest with progress. Null if there is no news.</summary>
    public static ENodeQuestBehaviour? FindNews(ActiveExpedition expedition) => NotifyQuests
        .OrderByDescending(news => news.isNew)
        .ThenByDescending(news => news.questsBefore)
        .Select(news => news.quest is { } quest ? expedition.GetNodeBehaviour(quest) : null)
        .OfType<ENodeQuestBehaviour>()
        .FirstOrDefault();

    static void NoteNews(ENodeQuestBehaviour quest)
    {
        var known = NotifyQuests.Find(news => news.quest == quest.Node);
        if (known is null)
            NotifyQuests.Add(new() { quest = quest.Node, isNew = !quest.Viewed, questsBefore = quest.Expedition.Progress?.CountCompletedQuests() ?? 0 });
        else if (quest.Viewed)
            known.isNew = false;
    }

    static void ForgetFinishedQuests() =>
        NotifyQuests.RemoveAll(news => news.quest is null || Expeditions.InstanceReadonly.GetNodeState(news.quest) > NodeState.InProgress);

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class NotifyQuestState
    {
        public ENodeQuest? quest;

        /// <summary>Whether the quest hasn't been introduced to the player yet.</summary>
        public bool isNew;

        /// <summary>The number of quests that the player had completed when this quest was added to the news. The latest news has the highest number.</summary>
        public int questsBefore;
    }

    sealed class ExpeditionQuestStorage : LocalStorage.LocalStorageData<ExpeditionSystem, List<NotifyQuestState>>;
}
