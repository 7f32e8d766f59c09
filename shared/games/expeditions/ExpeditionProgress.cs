using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in a running expedition. Its goals are the nodes of a graph, so the code calls them nodes.</summary>
[SharedSerializable]
public sealed class ExpeditionProgress
{
    public ItemId dataId { get; internal set; }

    public Timestamp started { get; internal set; }

    /// <summary>The time at which the expedition ends, or null if it has no end.</summary>
    [Deadline] public Timestamp endTime { get; internal set; }

    /// <summary>Whether each goal is completed. The index is the <c>fileId</c> of the goal.</summary>
    public FileIdBitArray completed { get; internal set; } = new();

    /// <summary>The goals that have been started and aren't completed yet. The first request for a goal adds it.</summary>
    public FileIdCollection<ExpeditionNodeProgress> progress { get; internal set; } = new();

    public ExpeditionData Data => GameData.As<ExpeditionData>(dataId, throwOnNotFound: true)!;

    public IEnumerable<ExpeditionNodeProgress> ActiveNodes => progress.Values;

    /// <summary>Whether the expedition's time is up.</summary>
    public bool IsOver => !endTime.IsNull && endTime.Passed;

    /// <summary>Creates the progress of an expedition that starts now, and reports its first goals to analytics.</summary>
    public static ExpeditionProgress Create(ExpeditionData data, Timestamp endTime)
    {
        var run = new ExpeditionProgress { dataId = data.itemId, started = Timestamp.Now, endTime = endTime };
        // Goals with autoStart are reported even if they are still locked, and again when they become available.
        foreach (var node in data.elements)
            if (node.autoStart || run.AllParentsCompleted(node))
                TrackNodeStart(node);
        return run;
    }

    /// <summary>Returns the state of a goal.</summary>
    /// <param name="node">A goal of this expedition.</param>
    /// <param name="nodeProgress">The goal's progress, or null if the goal isn't in progress.</param>
    public NodeState GetNodeState(ExpeditionNode node, out ExpeditionNodeProgress? nodeProgress)
    {
        nodeProgress = null;
        if (IsNodeCompleted(node))
            return NodeState.Completed;
        return progress.TryGetValue(node.fileId, out nodeProgress) ? NodeState.InProgress : NodeState.NotStarted;
    }

    /// <summary>Returns whether a goal is available or already completed.</summary>
    /// <param name="node">A goal of this expedition.</param>
    /// <param name="nodeProgress">The goal's progress, or null if the goal isn't in progress.</param>
    public bool IsNodeUnlocked(ExpeditionNode node, out ExpeditionNodeProgress? nodeProgress) =>
        progress.TryGetValue(node.fileId, out nodeProgress) || AllParentsCompleted(node);

    public bool AllParentsCompleted(ExpeditionNode node)
    {
        foreach (var parent in node.parents)
            if (!completed[parent.fileId])
                return false;
        return true;
    }

    public bool IsNodeCompleted(ExpeditionNode node) => completed[node.fileId];

    public bool NodeHasProgress(ExpeditionNode node) => progress.ContainsKey(node.fileId);

    public int CountStartedQuests() => Data.elements.OfType<ENodeQuest>().Count(quest => IsNodeCompleted(quest) || NodeHasProgress(quest));

    public int CountCompletedQuests() => Data.elements.OfType<ENodeQuest>().Count(IsNodeCompleted);

    /// <summary>Marks a goal as completed and deletes its progress.</summary>
    internal void RemoveCompletedNode(ExpeditionNode node)
    {
        progress.Remove(node.fileId);
        completed[node.fileId] = true;
    }

    /// <summary>Reports to analytics that a goal has become available. Ignores quests, which send an event of their own when they start.</summary>
    internal static void TrackNodeStart(ExpeditionNode node)
    {
        if (node is not ENodeQuest)
            AnalyticsEvent.ExpeditionNodeStart(
                node, node.ParentQuest, Inventory.InstanceReadonly.expeditionEnergy, Expeditions.GetEventDetails(node.owner)).ServerTrack();
    }

    /// <summary>Creates the collections if an old profile lacks them, and removes progress that doesn't belong to a goal of this expedition.</summary>
    /// <remarks>Called whenever the profile was read.</remarks>
    internal void Repair()
    {
        completed ??= new();
        progress ??= new();
        foreach (var (id, record) in progress.ToArray())
            if (record?.data is null || record.data.fileId != id || !record.data.owner.itemId.Equals(dataId))
                progress.Remove(id);
    }
}

/// <summary>The result of an expedition that has ended.</summary>
[SharedSerializable]
public sealed class ExpeditionResult
{
    public ItemId dataId { get; internal set; }

    /// <summary>The time at which the expedition ended.</summary>
    public Timestamp completed { get; internal set; }

    public static ExpeditionResult Create(ExpeditionProgress run) => new() { dataId = run.dataId, completed = Timestamp.Now };
}

/// <summary>The state of an expedition, which <see cref="Expeditions.GetExpeditionState"/> returns.</summary>
public enum ExpeditionState
{
    NotStarted = 1,

    /// <summary>The expedition is running, perhaps not for the first time.</summary>
    Active = 2,

    /// <summary>The expedition has ended, and isn't running again.</summary>
    Completed = 3,
}
