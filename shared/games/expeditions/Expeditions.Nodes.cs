namespace Corvane.Modules;

// The states of the goals of all expeditions. The goals are the nodes of a graph: each becomes available when its parents are completed.
// A quest is a goal that consists of other goals.
public sealed partial class Expeditions
{
    public NodeState GetNodeState(ExpeditionNode? node) => GetNodeState(node, out _);

    /// <summary>Returns the state of a goal. After the end of its expedition, each goal is closed, even if the player hasn't reached it.</summary>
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

    /// <summary>Returns whether a goal is available, completed or closed.</summary>
    /// <param name="node">The goal. Null counts as locked.</param>
    /// <param name="nodeProgress">The goal's progress, or null if the goal isn't in progress.</param>
    public bool IsNodeUnlocked(ExpeditionNode? node, out ExpeditionNodeProgress? nodeProgress)
    {
        nodeProgress = null;
        if (node is null)
            return false;
        return progress.TryGetValue(node.owner, out var run) ? run.IsNodeUnlocked(node, out nodeProgress) : completed.ContainsKey(node.owner);
    }

    /// <summary>Returns whether a goal is completed or closed.</summary>
    public bool IsNodeCompleted(ExpeditionNode? node) => GetNodeState(node) is NodeState.Completed or NodeState.Closed;

    /// <summary>Returns the unlocked quests that the player must work on before a goal can start.</summary>
    public IEnumerable<ENodeQuest> GetQuestsBefore(ExpeditionNode node)
    {
        foreach (var parent in node.Parents)
        {
            if (IsNodeCompleted(parent))
                continue;
            var quest = parent as ENodeQuest ?? parent.ParentQuest;
            if (quest is null)
                continue;
            foreach (var open in IsNodeUnlocked(quest, out _) ? [quest] : GetQuestsBefore(quest))
                yield return open;
        }
    }

    /// <summary>Returns how many of the items that a goal yields are still needed by other goals of its expedition.</summary>
    public int CountRemainExpeditionItemConsumers(ExpeditionNode producer)
    {
        var stack = ItemStack.ExpeditionItem(producer, 1);
        int count = 0;
        foreach (var node in producer.owner.elements)
        {
            // Closed goals count with everything that they needed, because their progress is no longer known.
            if (node is IExpeditionItemConsumer consumer && GetNodeState(node, out var record) != NodeState.Completed)
                count += consumer.GetRemainingCount(record, stack);
        }
        return count;
    }

    /// <summary>Completes a goal without checking whether it is done. Does nothing if it is already completed or its expedition isn't running.</summary>
    public void ForceCompleteNode(ExpeditionNode node)
    {
        if (!progress.TryGetValue(node.owner, out var run) || run.IsNodeCompleted(node))
            return;
        // Analytics must come first: the number of a quest is the number of those completed before it, plus 1.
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

    /// <summary>Completes the started quests whose goals are all completed, and gives their rewards.</summary>
    void CompleteReadyQuests(ExpeditionProgress run)
    {
        // A copy, because completed quests are removed from the progress.
        foreach (var quest in run.progress.Values.OfType<ENodeQuestProgress>().ToArray())
        {
            if (!quest.Data.CanComplete(quest))
                continue;
            bool isCompleted = true;
            quest.Complete(ref isCompleted); // Gives the rewards.
            if (isCompleted)
                ForceCompleteNode(quest.Data);
        }
    }

    /// <summary>Raised when a goal of an expedition is completed.</summary>
    public readonly record struct ENodeComplete(ExpeditionNode node) : IServerEvent;
}
