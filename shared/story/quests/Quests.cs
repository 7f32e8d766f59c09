namespace Corvane.Modules;

/// <summary>The player's quests: those that run, and when the others were completed.</summary>
public sealed partial class Quests : Module<Quests>, IAllEventsObserver, IModuleValidate
{
    /// <summary>When each quest was last completed.</summary>
    public ItemCollection<QuestBaseData, Timestamp> completed { get; internal set; } = new();

    public ActiveQuestCollection progress { get; internal set; } = new();

    /// <summary>A quest runs that is no longer in play.</summary>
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

    /// <summary>None when the quest doesn't run.</summary>
    public QuestProgress? GetProgress(QuestId id) => progress.TryGetValue(id, out var quest) ? quest : null;

    public bool CanComplete(QuestId id) => GetProgress(id) is { CanComplete: true };

    /// <summary>The running quest of that configuration; of a generic one the first.</summary>
    public QuestProgress? Find(QuestBaseData data)
    {
        foreach (var (_, quest) in progress)
            if (quest.dataId == data.itemId)
                return quest;
        return null;
    }

    /// <summary>A running quest asks for the building on that lot.</summary>
    public bool IsAbout(SceneId slot) =>
        progress.Values.Any(quest => quest.GetProgressFor<HaveCityBuildingsStep>() is { step: HaveCityBuildingsStep step } part && step.GetSlotId(part) == slot);

    /// <returns>None when it runs already.</returns>
    /// <exception cref="SharedLogicException">The player may not have it yet.</exception>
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

    /// <summary>Takes in a quest that was made or begun elsewhere, and gives it a number.</summary>
    public void AddGenericQuest(QuestProgress quest)
    {
        Profile.current!.MarkAsDirty(this);
        quest.questId = FindFreeId();
        progress[quest.questId] = quest;
    }

    /// <summary>Drops a quest that the player hasn't completed.</summary>
    public void RemoveQuest(QuestId id)
    {
        if (progress.Remove(id))
            Profile.current!.MarkAsDirty(this);
    }

    /// <inheritdoc cref="RemoveQuest"/>
    public void RemoveQuests(IEnumerable<QuestId>? ids)
    {
        foreach (var id in ids ?? [])
            RemoveQuest(id);
    }

    /// <returns>Whether there was such a quest.</returns>
    /// <exception cref="NotSupportedException">There is still something to do.</exception>
    public bool TryCompleteQuest(QuestId id, bool force)
    {
        if (GetProgress(id) is not { } quest)
            return false;
        Profile.current!.MarkAsDirty(this);
        var data = quest.data;
        quest.CompleteRequest(force);
        progress.Remove(id);
        if (data.isGeneric)
            return true;
        completed[data] = quest.CompletionTime;
        // Its number stays, too: whoever follows that would think it free, and begin the quest anew.
        if (quest.Next is { } next)
        {
            next.questId = id;
            progress[id] = next;
        }
        DispatchServerEvent(new QuestCompletedEvent(data));
        return true;
    }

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

    /// <summary>Counts the event for all running quests. It runs for everything that a player does, so it must cost next to nothing.</summary>
    void IAllEventsObserver.Event<T>(T data, out bool changed)
    {
        changed = false;
        if (!CountedEvent<T>.Exists)
            return;
        foreach (var (_, quest) in progress)
        {
            foreach (var step in quest.data.elements)
            {
                if (step is not IQuestStepCaptureEvent<T> counting)
                    continue;
                var counted = quest.GetCounting(step);
                if (counted.progress < 0 || counted.CanComplete || !SeasonPass.InstanceReadonly.CanUpdateQuestProgress(quest)
                    || !counting.Capture(data, counted))
                    continue;
                quest.Store(counted);
                changed = true;
            }
        }
    }

    /// <summary>The quests that run.</summary>
    public sealed class ActiveQuestCollection : EnumIntCollection<QuestId, QuestProgress>
    {
        public override QuestProgress DefaultValue(QuestId key) => throw new InvalidOperationException($"Quest {key} is not active");
    }
}
