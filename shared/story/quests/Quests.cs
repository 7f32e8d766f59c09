namespace Corvane.Modules;

/// <summary>The progress of the player's running quests, and the times at which quests were completed.</summary>
/// <remarks>
/// Ordinary quests run only once, or once per season. Persistent quests can start again after they were completed. Generic quests are templates: they can
/// run several times at once, and their completion isn't stored.
/// </remarks>
public sealed partial class Quests : Module<Quests>, IModuleValidate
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
        return quest.GetRequirement() is null ? QuestState.NotStarted : QuestState.Unavailible;
    }

    /// <summary>Whether the player has ever completed a quest. A persistent quest can run again nevertheless.</summary>
    public bool IsCompleted(QuestBaseData quest) => completed.ContainsKey(quest);

    /// <summary>Returns the progress of a quest, or null if the quest isn't running.</summary>
    public QuestProgress? GetProgress(QuestId id) => progress.TryGetValue(id, out var quest) ? quest : null;

    /// <summary>Whether a quest is running and all its tasks are done.</summary>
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
        quest.Init(data);
        quest.started = Timestamp.Now;
        AddGenericQuest(quest);
        quest.Start();
        return quest;
    }

    /// <summary>Starts several quests. The result contains null for each quest that was already running.</summary>
    public QuestProgress?[] StartQuests(IEnumerable<QuestBaseData> quests) => [.. quests.Select(TryStartQuest)];

    /// <summary>Adds the progress of any new or resumed quest, not only of a generic one, and gives it an id.</summary>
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
        quest.CompleteRequest(force);
        progress.Remove(id);
        if (!quest.data.isGeneric)
            StoreCompletion(id, quest);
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

    /// <summary>Removes running quests that are no longer available in the game.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting) =>
        RemoveQuests([.. from pair in progress where !pair.Value.data.IsEnabled select pair.Key]);

    /// <summary>Records that a quest was completed, and continues with its next repetition if the player has already begun that.</summary>
    void StoreCompletion(QuestId id, QuestProgress quest)
    {
        completed[quest.data] = quest.CompletionTime;
        // The next repetition of the quest keeps the id. If the id disappeared, the client would treat the quest as ended and try to start it again.
        if (quest.Next is { } next)
        {
            next.questId = id;
            progress[id] = next;
        }
        DispatchServerEvent(new QuestCompletedEvent(quest.data));
    }

    /// <summary>The running quests by their ids.</summary>
    public sealed class ActiveQuestCollection : EnumIntCollection<QuestId, QuestProgress>
    {
        public override QuestProgress DefaultValue(QuestId key) => throw new InvalidOperationException($"Quest {key} is not active");
    }
}
