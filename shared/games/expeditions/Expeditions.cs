namespace Corvane.Modules;

/// <summary>The expeditions that the player is on, and those that are over.</summary>
public sealed partial class Expeditions : Module<Expeditions>, IModuleValidate
{
    public ItemCollection<ExpeditionData, ExpeditionProgress> progress { get; internal set; } = new();

    public ItemCollection<ExpeditionData, ExpeditionResult> completed { get; internal set; } = new();

    /// <summary>An expedition runs whose event is gone.</summary>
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

    /// <summary>What statistics want to know of the expedition's event, as JSON. None without one.</summary>
    public static string? GetEventDetails(ExpeditionData expedition) => Promotions.InstanceReadonly.GetExpeditionEventProgress(expedition)?.AnalyticsGuidJson;

    /// <summary>An expedition that was completed can run again.</summary>
    public ExpeditionState GetExpeditionState(ExpeditionData? data) =>
        data is null ? ExpeditionState.NotStarted
        : progress.ContainsKey(data) ? ExpeditionState.Active
        : completed.ContainsKey(data) ? ExpeditionState.Completed
        : ExpeditionState.NotStarted;

    public bool IsExpeditionCompleted(ExpeditionData data) => completed.ContainsKey(data);

    public bool TryGetExpeditionProgress(ExpeditionData data, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out ExpeditionProgress? run) =>
        progress.TryGetValue(data, out run);

    public NodeState GetNodeState(ExpeditionNode? node) => GetNodeState(node, out _);

    /// <param name="node">None has never started.</param>
    /// <param name="nodeProgress">Its record while it is in progress.</param>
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

    /// <summary>So many of the things that the node yields are still needed somewhere.</summary>
    public int CountRemainExpeditionItemConsumers(ExpeditionNode producer)
    {
        var stack = ItemStack.ExpeditionItem(producer, 1);
        int count = 0;
        foreach (var node in producer.owner.elements)
            if (node is IExpeditionItemConsumer consumer && GetNodeState(node, out var record) != NodeState.Completed)
                count += consumer.GetRemainingCount(record, stack);
        return count;
    }

    /// <param name="expedition">Must not run already.</param>
    /// <param name="endTime">None: it has no end.</param>
    public void TryStartExpedition(ExpeditionData expedition, Timestamp endTime)
    {
        if (progress.ContainsKey(expedition))
            RequestBase.Fail("Expedition already started");
        if (expedition.accessibility == ObjectAccessibility.AutoStart && expedition.GetRequirement() is { } missing)
            RequestBase.Fail($"Cannot start expedition {expedition}: need requirement {missing}");
        progress[expedition] = ExpeditionProgress.Create(expedition, endTime);
    }

    /// <summary>The schedule of its event has moved.</summary>
    public void UpdateEndTime(ExpeditionData data, Timestamp endTime)
    {
        if (progress.TryGetValue(data, out var run))
            run.endTime = endTime;
    }

    /// <summary>Ends an expedition that runs. Quests that are done are rewarded, all others are lost.</summary>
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

    /// <summary>Counts a goal as reached without asking for anything.</summary>
    public void ForceCompleteNode(ExpeditionNode node)
    {
        if (!progress.TryGetValue(node.owner, out var run) || run.IsNodeCompleted(node))
            return;
        node.CreateCompleteEvent(run.progress[node.fileId]?.startTime ?? Timestamp.Null).ServerTrack();
        DispatchServerEvent(new ENodeComplete(node));
        run.RemoveCompletedNode(node);
    }

    /// <summary>The record of a goal that is unlocked. What it counts may have begun before the player has met it.</summary>
    internal ExpeditionNodeProgress GetOrCreateRecord(ExpeditionNode node)
    {
        var run = progress[node.owner]!;
        if (!run.progress.TryGetValue(node.fileId, out var record))
            run.progress[node.fileId] = record = ExpeditionNodeProgress.Create(node);
        return record;
    }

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

    /// <summary>A goal was reached.</summary>
    public readonly record struct ENodeComplete(ExpeditionNode node) : IServerEvent;
}
