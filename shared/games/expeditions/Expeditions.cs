namespace Corvane.Modules;

/// <summary>The player's running expeditions, and the results of those that have ended.</summary>
public sealed partial class Expeditions : Module<Expeditions>, IModuleValidate
{
    public ItemCollection<ExpeditionData, ExpeditionProgress> progress { get; internal set; } = new();

    public ItemCollection<ExpeditionData, ExpeditionResult> completed { get; internal set; } = new();

    /// <summary>Whether an expedition is still running although its event isn't running any more.</summary>
    public bool NeedValidate
    {
        get
        {
            foreach (var data in progress.Keys)
                if (HasLostEvent(data))
                    return true;
            return false;
        }
    }

    /// <summary>Returns the analytics data of the expedition's event as JSON, or null if no such event is running.</summary>
    public static string? GetEventDetails(ExpeditionData expedition) => Promotions.InstanceReadonly.GetExpeditionEventProgress(expedition)?.AnalyticsGuidJson;

    /// <summary>Returns the state of an expedition. If a completed one is running again, it counts as active.</summary>
    public ExpeditionState GetExpeditionState(ExpeditionData? data) =>
        data is null ? ExpeditionState.NotStarted
        : progress.ContainsKey(data) ? ExpeditionState.Active
        : completed.ContainsKey(data) ? ExpeditionState.Completed
        : ExpeditionState.NotStarted;

    public bool IsExpeditionCompleted(ExpeditionData data) => completed.ContainsKey(data);

    public bool TryGetExpeditionProgress(ExpeditionData data, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ExpeditionProgress? run) =>
        progress.TryGetValue(data, out run);

    public NodeState GetNodeState(ExpeditionNode? node) => GetNodeState(node, out _);

    /// <summary>Returns the state of a goal.</summary>
    /// <param name="node">The goal. Null counts as not started.</param>
    /// <param name="nodeProgress">The goal's progress, or null if the goal isn't in progress.</param>
    public NodeState GetNodeState(ExpeditionNode? node, out ExpeditionNodeProgress? nodeProgress)
    {
        nodeProgress = null;
        if (node is null)
            return NodeState.NotStarted;
        if (progress.TryGetValue(node.owner, out var run))
            return run.GetNodeState(node, out nodeProgress);
        return completed.ContainsKey(node.owner) ? NodeState.Closed : NodeState.NotStarted;
    }

    /// <inheritdoc cref="ExpeditionProgress.IsNodeUnlocked"/>
    public bool IsNodeUnlocked(ExpeditionNode? node, out ExpeditionNodeProgress? nodeProgress)
    {
        nodeProgress = null;
        if (node is null)
            return false;
        return progress.TryGetValue(node.owner, out var run) ? run.IsNodeUnlocked(node, out nodeProgress) : completed.ContainsKey(node.owner);
    }

    public bool IsNodeCompleted(ExpeditionNode? node) => GetNodeState(node) >= NodeState.Completed;

    /// <summary>Returns the quests that the player must complete before a goal can start. Instead of a locked quest, returns those that unlock it.</summary>
    public IEnumerable<ENodeQuest> GetQuestsBefore(ExpeditionNode node)
    {
        foreach (var parent in node.Parents)
        {
            // A goal that isn't a quest itself counts as its quest.
            if (IsNodeCompleted(parent) || (parent as ENodeQuest ?? parent.ParentQuest) is not { } quest)
                continue;
            foreach (var open in IsNodeUnlocked(quest, out _) ? [quest] : GetQuestsBefore(quest))
                yield return open;
        }
    }

    /// <summary>Returns how many of the items that a goal yields are still needed by other goals.</summary>
    public int CountRemainExpeditionItemConsumers(ExpeditionNode producer)
    {
        var stack = ItemStack.ExpeditionItem(producer, 1);
        int count = 0;
        foreach (var node in producer.owner.elements)
            if (node is IExpeditionItemConsumer consumer && GetNodeState(node, out var record) != NodeState.Completed)
                count += consumer.GetRemainingCount(record, stack);
        return count;
    }

    /// <summary>Starts an expedition.</summary>
    /// <param name="expedition">The expedition. It must not be running already.</param>
    /// <param name="endTime">The time at which the expedition ends, or null if it has no end.</param>
    public void TryStartExpedition(ExpeditionData expedition, Timestamp endTime)
    {
        if (progress.ContainsKey(expedition))
            RequestBase.Fail("Expedition already started");
        // The requirements of an event's expedition are those of the event.
        if (expedition.accessibility == ObjectAccessibility.AutoStart && expedition.GetRequirement() is { } missing)
            RequestBase.Fail($"Cannot start expedition {expedition}: need requirement {missing}");
        progress[expedition] = ExpeditionProgress.Create(expedition, endTime);
    }

    /// <summary>Changes the end of a running expedition because the end of its event has changed.</summary>
    public void UpdateEndTime(ExpeditionData data, Timestamp endTime)
    {
        if (progress.TryGetValue(data, out var run))
            run.endTime = endTime;
    }

    /// <summary>Ends a running expedition. Quests that are done give their rewards. All other progress is lost.</summary>
    public void TryCompleteExpedition(ExpeditionData data)
    {
        if (!progress.TryGetValue(data, out var run))
            return;
        foreach (var quest in run.progress.Values.OfType<ENodeQuestProgress>().ToArray())
        {
            if (!quest.Data.CanComplete(quest))
                continue;
            bool isCompleted = true;
            quest.Complete(ref isCompleted);
            if (isCompleted)
                ForceCompleteNode(quest.Data);
        }
        progress.Remove(data);
        completed[data] = ExpeditionResult.Create(run);
        ResetScenes(data);
    }

    /// <summary>Completes a goal without checking whether it is done.</summary>
    public void ForceCompleteNode(ExpeditionNode node)
    {
        if (!progress.TryGetValue(node.owner, out var run) || run.IsNodeCompleted(node))
            return;
        node.CreateCompleteEvent(run.progress[node.fileId]?.startTime ?? Timestamp.Null).ServerTrack();
        DispatchServerEvent(new ENodeComplete(node));
        run.RemoveCompletedNode(node);
    }

    /// <summary>Returns the progress of an available goal. Creates it if the player hasn't started the goal yet.</summary>
    internal ExpeditionNodeProgress GetOrCreateRecord(ExpeditionNode node)
    {
        var run = progress[node.owner]!;
        if (!run.progress.TryGetValue(node.fileId, out var record))
            run.progress[node.fileId] = record = ExpeditionNodeProgress.Create(node);
        return record;
    }

    /// <summary>Ends expeditions without a running event. Gives no rewards and stores no result, unlike <see cref="TryCompleteExpedition"/>.</summary>
    public void Validate(bool reconnecting)
    {
        foreach (var data in progress.Keys.Where(HasLostEvent).ToArray())
        {
            ResetScenes(data);
            progress.Remove(data);
        }
    }

    public override void Deserialize(SerializeMode mode)
    {
        progress ??= new();
        completed ??= new();
        foreach (var run in progress.Values)
            run.Repair();
    }

    static bool HasLostEvent(ExpeditionData data) =>
        data.accessibility == ObjectAccessibility.SpecialEvent && Promotions.InstanceReadonly.GetExpeditionEventProgress(data) is null;

    static void ResetScenes(ExpeditionData data)
    {
        foreach (var scene in data.AllScenes)
            ExpeditionScenes.Instance.ResetProgress(scene);
    }

    /// <summary>Raised when a goal of an expedition is completed.</summary>
    public readonly record struct ENodeComplete(ExpeditionNode node) : IServerEvent;
}
