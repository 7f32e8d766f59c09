namespace Corvane.Games;

// The logbook's news. The list of quests decides at which page the logbook opens, and adds a mark to its button. The count only announces progress.
public sealed partial class ExpeditionSystem
{
    /// <summary>How often quests have changed since the player last opened a logbook. Counts the quests of all expeditions, and isn't saved.</summary>
    public static int QuestUpdateCount { get; private set; }

    /// <summary>The quests with news, of all expeditions. Changes of the list are saved automatically.</summary>
    static List<NotifyQuestState> NotifyQuests => ExpeditionQuestStorage.Player();

    /// <summary>Dispatched when a quest of an expedition is new or has made progress.</summary>
    public readonly record struct QuestUpdateIncrement : EventManager.IEvent;

    /// <summary>Announces a new or changed quest. Ignores null, and quests whose tasks are all done, because they are completed automatically.</summary>
    /// <param name="updateNotify">Whether to remember the quest, so that the logbook opens at its page.</param>
    public static void IncrementQuestUpdateCount(ENodeQuestBehaviour? quest, bool updateNotify)
    {
        if (quest is null || quest.CanComplete)
            return;
        if (updateNotify)
            AddNews(quest);
        QuestUpdateCount++;
        EventManager.Instance.Dispatch(new QuestUpdateIncrement());
    }

    public static void RemoveNotifyQuest(ENodeQuest quest) => NotifyQuests.RemoveAll(news => news.quest == quest);

    /// <summary>Marks all changes of an expedition's quests as seen, and restarts the count. Called when the player clicks the button of the logbook.</summary>
    public static void ResetQuestUpdateCount(ExpeditionData expedition)
    {
        NotifyQuests.RemoveAll(news => news.quest is null || news.quest.owner == expedition);
        QuestUpdateCount = 0;
    }

    public static IEnumerable<ENodeQuest> GetAllNotifiedQuests(ExpeditionData expedition) =>
        NotifyQuests.Select(news => news.quest).OfType<ENodeQuest>().Where(quest => quest.owner == expedition);

    /// <summary>Returns the quest at which the logbook opens: a new one if possible, otherwise one with progress. Null if there is no news.</summary>
    public static ENodeQuestBehaviour? FindNews(ActiveExpedition expedition) => NotifyQuests
        .OrderByDescending(news => news.isNew)
        .ThenByDescending(news => news.questsBefore)
        .Select(news => news.quest is { } quest ? expedition.GetNodeBehaviour(quest) : null)
        .OfType<ENodeQuestBehaviour>()
        .FirstOrDefault();

    static void AddNews(ENodeQuestBehaviour quest)
    {
        if (NotifyQuests.Find(news => news.quest == quest.Node) is { } known)
            known.isNew &= !quest.Viewed;
        else
            NotifyQuests.Add(new() { quest = quest.Node, isNew = !quest.Viewed, questsBefore = quest.Expedition.Progress?.CountCompletedQuests() ?? 0 });
    }

    /// <summary>Removes quests that are over from the news. Called whenever a scene has loaded.</summary>
    static void ForgetFinishedQuests() =>
        NotifyQuests.RemoveAll(news => news.quest is null || Expeditions.InstanceReadonly.GetNodeState(news.quest) > NodeState.InProgress);

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class NotifyQuestState
    {
        /// <summary>The quest, or null if an update of the game has removed it.</summary>
        public ENodeQuest? quest;

        /// <summary>Whether the quest itself is the news, not only its progress.</summary>
        public bool isNew;

        /// <summary>The number of quests that the player had completed when this quest was added to the news. The latest news has the highest number.</summary>
        public int questsBefore;
    }

    sealed class ExpeditionQuestStorage : LocalStorage.LocalStorageData<ExpeditionSystem, List<NotifyQuestState>>;
}
