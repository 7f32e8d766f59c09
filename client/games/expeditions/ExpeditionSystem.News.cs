using Corvane.Modules;
using Corvane.Story;

namespace Corvane.Games;

// What the player hasn't seen yet of the quests of an expedition.
public sealed partial class ExpeditionSystem
{
    /// <summary>Progress since the player last looked.</summary>
    public static int QuestUpdateCount { get; private set; }

    static List<NotifyQuestState> NotifyQuests => ExpeditionQuestStorage.Player();

    /// <summary>A quest of an expedition has made progress, or is new.</summary>
    public readonly record struct QuestUpdateIncrement : EventManager.IEvent;

    /// <summary>A quest of this map wants to begin or to end now.</summary>
    public static bool CanShowAnyQuestAutoScreen([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ENodeQuestBehaviour? quest)
    {
        quest = TutorialSystem.active ? null : Here?.GetActiveNodes<ENodeQuestBehaviour>().FirstOrDefault(quest => quest.CanShowAutoScreen);
        return quest != null;
    }

    /// <param name="quest">None: nobody asked for it.</param>
    /// <param name="updateNotify">It is told of by name.</param>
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

    /// <summary>The player has looked at the quests of an expedition.</summary>
    public static void ResetQuestUpdateCount(ExpeditionData expedition)
    {
        NotifyQuests.RemoveAll(news => news.quest is null || news.quest.owner == expedition);
        QuestUpdateCount = 0;
    }

    public static IEnumerable<ENodeQuest> GetAllNotifiedQuests(ExpeditionData expedition) =>
        NotifyQuests.Select(news => news.quest).OfType<ENodeQuest>().Where(quest => quest.owner == expedition);

    /// <summary>The quest that the player should look at first: the newest, or else one that has made progress. Of those that have come together, the first.</summary>
    public static ENodeQuestBehaviour? FindNews(ActiveExpedition expedition) => NotifyQuests.OrderByDescending(news => news.isNew).ThenByDescending(news => news.questsBefore)
        .Select(news => news.quest is { } quest ? expedition.GetNodeBehaviour(quest) : null).OfType<ENodeQuestBehaviour>().FirstOrDefault();

    static void NoteNews(ENodeQuestBehaviour quest)
    {
        var known = NotifyQuests.Find(news => news.quest == quest.Node);
        if (known is null)
            NotifyQuests.Add(new() { quest = quest.Node, isNew = !quest.Viewed, questsBefore = quest.Expedition.Progress?.CountCompletedQuests() ?? 0 });
        else if (quest.Viewed)
            known.isNew = false;
    }

    static void ForgetFinishedQuests() => NotifyQuests.RemoveAll(news => news.quest is null || Expeditions.InstanceReadonly.GetNodeState(news.quest) > NodeState.InProgress);

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class NotifyQuestState
    {
        public ENodeQuest? quest;

        /// <summary>The player hadn't met it yet.</summary>
        public bool isNew;

        /// <summary>So many others were done when it came.</summary>
        public int questsBefore;
    }

    sealed class ExpeditionQuestStorage : LocalStorage.LocalStorageData<ExpeditionSystem, List<NotifyQuestState>>;
}
