using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Keeps a behaviour for each quest that is running or waits to start, from one login to the next.</summary>
/// <remarks>Behaviours can start and end quests while they are created or updated, so the loops of this class use copies of the collections.</remarks>
sealed class QuestBehaviours
{
    /// <summary>Whether <see cref="UpdateQuests"/> is running, and whether the quests have changed since it last began to look at them.</summary>
    bool _isUpdating, _isOutOfDate;

    /// <summary>The quests that start automatically or are offered to the player. They stay here until they are completed, and persistent ones always.</summary>
    public Dictionary<QuestBaseData, ClientQuestBehaviour> Available { get; } = new(GameItemComparer.Default);

    /// <summary>All running quests. Those that have waited in <see cref="Available"/> keep their behaviour. Other features start the others.</summary>
    public Dictionary<QuestId, ClientQuestBehaviour> Active { get; } = [];

    /// <summary>Creates the behaviours after the login, and updates them from then on.</summary>
    public void Init()
    {
        Clear();
        UpdateProgress();
        foreach (var data in QuestsData.Instance.Quests)
            if (data.autoStart && !QuestSystem.Completed(data))
                Available[data] = Active.Values.FirstOrDefault(quest => quest.data.Equals(data)) ?? QuestSystem.CreateQuest(data, null);
        // Init can immediately start a quest. Everything that reacts to that must find the behaviours of all quests.
        // The season's tasks need no Init, because their progress doesn't depend on other modules.
        foreach (var quest in Available.Values.ToArray())
            quest.Init();
        // This also calls UpdateQuests at once, which handles the quests that have just started.
        Quests.Changed += UpdateQuests;
    }

    public void Clear()
    {
        Quests.Changed -= UpdateQuests;
        foreach (var quest in Available.Values.Union(Active.Values).ToArray())
            quest.Dispose();
        Available.Clear();
        Active.Clear();
    }

    /// <summary>Updates the behaviours after the player's quests have changed. If an update changes them again, another pass follows.</summary>
    void UpdateQuests()
    {
        _isOutOfDate = true;
        if (_isUpdating)
            return;
        _isUpdating = true;
        using var end = new Finally(() => _isUpdating = false);
        while (_isOutOfDate)
        {
            _isOutOfDate = false;
            foreach (var (id, quest) in Active.ToArray())
                if (!IsRunning(id, quest.data))
                    End(id, quest);
            foreach (var quest in UpdateProgress())
                quest.Init();
        }
    }

    /// <summary>Returns whether a quest is still running. Another quest may already use its id.</summary>
    static bool IsRunning(QuestId id, QuestBaseData data) => Quests.InstanceReadonly.GetProgress(id)?.dataId == data.itemId;

    void End(QuestId id, ClientQuestBehaviour quest)
    {
        Active.Remove(id);
        quest.UpdateProgress(null);
        // A persistent quest, such as the daily one, stays available. Its behaviour starts it again.
        if (quest.data.persistent)
            return;
        quest.Dispose();
        if (Available.GetValueOrDefault(quest.data) == quest)
            Available.Remove(quest.data);
    }

    /// <summary>Passes the saved progress to the behaviours of all running quests. Quests that have begun get a behaviour first, and are announced.</summary>
    /// <returns>The behaviours of the quests that have begun since the last call.</returns>
    List<ClientQuestBehaviour> UpdateProgress()
    {
        List<ClientQuestBehaviour> begun = [];
        foreach (var (id, progress) in Quests.InstanceReadonly.progress.ToArray())
        {
            if (!Active.TryGetValue(id, out var quest))
            {
                // A generic quest can run several times at once, so each run gets a behaviour of its own.
                var waiting = progress.data.isGeneric ? null : Available.GetValueOrDefault(progress.data);
                quest = waiting ?? QuestSystem.CreateQuest(progress.data, progress);
                Active[id] = quest;
                begun.Add(quest);
            }
            quest.UpdateProgress(progress);
        }
        foreach (var quest in begun)
            if (quest is { CanComplete: false, ShowInTodoList: true })
                QuestPopupView.ShowQuest(quest);
        return begun;
    }
}
