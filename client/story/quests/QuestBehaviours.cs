using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Keeps a behaviour for each quest that is running or waits to start, from one login to the next.</summary>
/// <remarks>Behaviours can start and end quests while they are created or updated, so the loops of this class use copies of the collections.</remarks>
sealed class QuestBehaviours
{
    UpdateState _state;

    /// <summary>What <see cref="UpdateQuests"/> is doing. If a behaviour changes the quests during an update, the update must be repeated.</summary>
    enum UpdateState { Idle, Updating, MustRepeat }

    /// <summary>The quests that start automatically or are offered to the player. They stay until they are completed, and persistent ones always.</summary>
    public Dictionary<QuestBaseData, ClientQuestBehaviour> Available { get; } = new(GameItemComparer.Default);

    /// <summary>All running quests. Those from <see cref="Available"/> keep their behaviour. Other features start the rest, such as the season.</summary>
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

    /// <summary>Ends and begins behaviours after the player's quests have changed, until no behaviour changes them again.</summary>
    void UpdateQuests()
    {
        if (_state != UpdateState.Idle)
        {
            _state = UpdateState.MustRepeat;
            return;
        }
        using var end = new Finally(() => _state = UpdateState.Idle);
        do
        {
            _state = UpdateState.Updating;
            foreach (var (id, quest) in Active.ToArray())
                if (!IsRunning(id, quest.data))
                    End(id, quest);
            // Init does nothing for quests from Available, for which it was called before.
            UpdateProgress().ForEach(quest => quest.Init());
        }
        while (_state == UpdateState.MustRepeat);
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

    /// <summary>Passes the saved progress to all running quests. Creates behaviours for those that have begun, announces them, and returns them.</summary>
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
        begun.ForEach(QuestPopupView.ShowQuest);
        return begun;
    }
}
