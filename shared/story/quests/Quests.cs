namespace Corvane.Modules;

/// <summary>The progress of the player's running quests, and the times at which quests were completed.</summary>
/// <remarks>
/// Ordinary quests run only once. Persistent quests can start again after they were completed. Generic quests are templates: they can run several times at
/// once, and their completion isn't stored.
/// </remarks>
public sealed partial class Quests : Module<Quests>, IAllEventsObserver, IModuleValidate
{
    /// <summary>The time at which each quest was last completed.</summary>
    public ItemCollection<QuestBaseData, Timestamp> completed { get; internal set; } = new();

    public ActiveQuestCollection progress { get; internal set; } = new();

    /// <summary>Whether one of the running quests is no longer available in the game.</summary>
    public bool NeedValidate => progress.Values.Any(quest => !quest.data.IsEnabled);

    public QuestState GetQuestState(QuestBaseData quest)
    {
        if (Find(quest) != null)
            return QuestState.Active;
        if (!quest.persistent && IsCompleted(quest))
            return QuestState.Completed;
        return quest.GetRequirement().Satisfied() ? QuestState.NotStarted : QuestState.Unavailible;
    }

    public bool IsCompleted(QuestBaseData quest) => completed.ContainsKey(quest);

    /// <summary>Returns the progress of a quest, or null if the quest isn't running.</summary>
    public QuestProgress? GetProgress(QuestId id) => progress.TryGetValue(id, out var quest) ? quest : null;

    public bool CanComplete(QuestId id) => GetProgress(id) is { CanComplete: true };

    /// <summary>Returns the progress of the running quest with the given record, or null. If a generic quest runs several times, returns the first.</summary>
    public QuestProgress? Find(QuestBaseData data)
    {
        foreach (var (_, quest) in progress)
            if (quest.dataId == data.itemId)
                return quest;
        return null;
    }

    /// <summary>Returns whether a running quest asks for the building on the given lot.</summary>
    public bool HasQuestForBuilding(SceneId slot) =>
        progress.Values.Any(quest =>
            quest.GetProgressFor<HaveCityBuildingsStep>() is { step: HaveCityBuildingsStep step } part && step.GetSlotId(part) == slot);

    /// <summary>Starts a quest.</summary>
    /// <returns>The progress of the quest, or null if it was already running.</returns>
    /// <exception cref="SharedLogicException">The player doesn't meet the quest's requirements.</exception>
    public QuestProgress? TryStartQuest(QuestBaseData data)
    {
        if (!data.isGeneric && Find(data) != null)
            return null;
        if (data.GetRequirement() is { } missing)
            throw new SharedLogicException(ErrorType.PrerequisitesError, missing.ToString());
        var quest = (QuestProgress)SharedUtils.New(data.ProfileQuestType);
        AddGenericQuest(quest);
        quest.Init(data);
        quest.started = Timestamp.Now;
        quest.Start();
        return quest;
    }

    public QuestProgress?[] StartQuests(IEnumerable<QuestBaseData> quests) => [.. quests.Select(TryStartQuest)];

    /// <summary>Adds the progress of a new or resumed quest, generic or not, and gives it an id.</summary>
    /// <remarks>A resumed quest gets a new id, because another quest may have got its old one.</remarks>
    public void AddGenericQuest(QuestProgress quest)
    {
        Profile.current!.MarkAsDirty(this);
        quest.questId = FindFreeId();
        progress[quest.questId] = quest;
    }

    /// <summary>Removes a running quest without completing it.</summary>
    public void RemoveQuest(QuestId id)
    {
        if (progress.Remove(id))
            Profile.current!.MarkAsDirty(this);
    }

    /// <summary>Removes running quests without completing them.</summary>
    public void RemoveQuests(IEnumerable<QuestId>? ids)
    {
        foreach (var id in ids ?? [])
            RemoveQuest(id);
    }

    /// <summary>Completes a quest and gives the player its awards.</summary>
    /// <returns>False if the quest isn't running.</returns>
    /// <exception cref="NotSupportedException">A task isn't done, and <paramref name="force"/> is false.</exception>
    public bool TryCompleteQuest(QuestId id, bool force)
    {
        if (GetProgress(id) is not { } quest)
            return false;
        Profile.current!.MarkAsDirty(this);
        var data = quest.data;
        quest.CompleteRequest(force);
        progress.Remove(id);
        if (data.isGeneric)
            return true; // It can run several times, so its record is never completed.
        completed[data] = quest.CompletionTime;
        // The next repetition of the quest keeps the id. If the id disappeared, the client would treat the quest as ended and try to start it again.
        if (quest.Next is { } next)
        {
            next.questId = id;
            progress[id] = next;
        }
        DispatchServerEvent(new QuestCompletedEvent(data));
        return true;
    }

    /// <summary>Returns the lowest id that no running quest has. The ids of quests that have ended are used again.</summary>
    public QuestId FindFreeId()
    {
        var id = QuestId.None + 1;
        while (progress.ContainsKey(id))
            id++;
        return id;
    }

    public override void Deserialize(SerializeMode mode)
    {
        completed ??= new();
        progress ??= new();
    }

    public void Validate(bool reconnecting) =>
        RemoveQuests([.. from pair in progress where !pair.Value.data.IsEnabled select pair.Key]);

    /// <summary>Passes an event to all running quests, whose tasks count it. Must be fast, because it runs for every event.</summary>
    void IAllEventsObserver.Event<T>(T data, out bool changed)
    {
        changed = false;
        if (!CountedEvent<T>.Exists)
            return;
        foreach (var (_, quest) in progress)
            foreach (var step in quest.data.elements)
                if (step is IQuestStepCaptureEvent<T> counting)
                    changed |= TryCount(quest, step, counting, data);
    }

    /// <summary>Lets a task count an event. Returns whether this has changed the task's progress.</summary>
    static bool TryCount<T>(QuestProgress quest, QuestStep step, IQuestStepCaptureEvent<T> counting, T data) where T : IServerEvent
    {
        var counted = quest.GetCountingStep(step);
        // Quests of the season stop when they are done, and its daily quests also at the end of their day.
        if (counted.IsDisabled || counted.CanComplete || !SeasonPass.InstanceReadonly.CanUpdateQuestProgress(quest))
            return false;
        bool hasCounted = counting.Capture(data, counted);
        if (hasCounted)
            quest.Store(counted);
        return hasCounted;
    }

    /// <summary>The running quests by their ids.</summary>
    public sealed class ActiveQuestCollection : EnumIntCollection<QuestId, QuestProgress>
    {
        public override QuestProgress DefaultValue(QuestId key) => throw new InvalidOperationException($"Quest {key} is not active");
    }
}
