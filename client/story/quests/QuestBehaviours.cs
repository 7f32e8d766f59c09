using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Keeps a behaviour for each quest that is running or waits to start, from one login to the next.</summary>
/// <remarks>Quests can start or end while their behaviours are created or updated, so the loops of this class use copies of the collections.</remarks>
sealed class QuestBehaviours
{
    bool _isUpdating;

    /// <summary>Whether the quests have changed since <see cref="UpdateQuests"/> last began to look at them.</summary>
    bool _isOutOfDate;

    /// <summary>The quests that start automatically and aren't completed yet, whether they are running or not.</summary>
    public Dictionary<QuestBaseData, ClientQuestBehaviour> Available { get; } = new(GameItemComparer.Default);

    /// <summary>The running quests. Those that are also in <see cref="Available"/> have the same behaviour there, except for generic quests.</summary>
    public Dictionary<QuestId, ClientQuestBehaviour> Active { get; } = [];

    /// <summary>Creates the behaviours after the login, and updates them from then on.</summary>
    public void Init()
    {
        Clear();
        UpdateProgress();
        foreach (var data in QuestsData.Instance.Quests.Where(data => data.autoStart && !QuestSystem.Completed(data)).ToArray())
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
            DropEnded();
            foreach (var quest in UpdateProgress())
                quest.Init();
        }
    }

    void DropEnded()
    {
        foreach (var (id, quest) in Active.ToArray())
        {
            // Another quest may already use the same id.
            bool isRunning = Quests.InstanceReadonly.GetProgress(id) is { } progress && progress.dataId == quest.data.itemId;
            if (isRunning)
                continue;
            Active.Remove(id);
            quest.UpdateProgress(null);
            // The daily quest stays available, and its behaviour starts it again.
            if (quest.data.persistent)
                continue;
            quest.Dispose();
            if (Available.GetValueOrDefault(quest.data) == quest)
                Available.Remove(quest.data);
        }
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
                quest = Active[id] = GetBehaviour(progress);
                begun.Add(quest);
            }
            quest.UpdateProgress(progress);
        }
        foreach (var quest in begun.Where(quest => quest is { CanComplete: false, ShowInTodoList: true }))
            QuestPopupView.ShowQuest(quest);
        return begun;
    }

    /// <summary>Returns the behaviour that has waited for the quest to begin, or a new one.</summary>
    ClientQuestBehaviour GetBehaviour(QuestProgress progress)
    {
        // A generic quest can run several times at once, so each run gets a behaviour of its own.
        var waiting = progress.data.isGeneric ? null : Available.GetValueOrDefault(progress.data);
        return waiting ?? QuestSystem.CreateQuest(progress.data, progress);
    }
}
