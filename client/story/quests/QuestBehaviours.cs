using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>The quest behaviours of one login.</summary>
/// <remarks>Quests can start or end while their behaviours are created or updated, so the loops of this class use copies of the collections.</remarks>
sealed class QuestBehaviours
{
    /// <summary>Whether <see cref="UpdateQuests"/> is running, and whether the quests have changed since its last pass.</summary>
    bool _isUpdating, _isOutOfDate;

    /// <summary>The quests that start automatically and aren't completed yet, whether they are running or not.</summary>
    public Dictionary<QuestBaseData, ClientQuestBehaviour> Available { get; } = new(GameItemComparer.Default);

    /// <summary>The running quests. If a quest is also in <see cref="Available"/>, both usually contain the same behaviour.</summary>
    public Dictionary<QuestId, ClientQuestBehaviour> Active { get; } = [];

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

    /// <summary>Removes the behaviours of quests that have ended, even if another quest already uses the same id.</summary>
    void DropEnded()
    {
        foreach (var (id, quest) in Active.ToArray())
        {
            if (Quests.InstanceReadonly.GetProgress(id) is { } progress && progress.dataId == quest.data.itemId)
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

    /// <summary>Passes the saved progress to the behaviours of all running quests. Announces quests that have begun, and returns their behaviours.</summary>
    List<ClientQuestBehaviour> UpdateProgress()
    {
        List<ClientQuestBehaviour> begun = [];
        foreach (var (id, progress) in Quests.InstanceReadonly.progress.ToArray())
        {
            if (Active.TryGetValue(id, out var running))
            {
                running.UpdateProgress(progress);
                continue;
            }
            // A generic quest can run several times at once, so each run gets a behaviour of its own.
            var waiting = progress.data.isGeneric ? null : Available.GetValueOrDefault(progress.data);
            var quest = Active[id] = waiting ?? QuestSystem.CreateQuest(progress.data, progress);
            begun.Add(quest);
            quest.UpdateProgress(progress);
            if (quest is { CanComplete: false, ShowInTodoList: true })
                QuestPopupView.ShowQuest(quest);
        }
        return begun;
    }
}
