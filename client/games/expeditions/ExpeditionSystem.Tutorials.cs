using Corvane.Shell;

namespace Corvane.Games;

// Starts the tutorials that belong to nodes of an expedition.
public sealed partial class ExpeditionSystem
{
    /// <summary>Starts the tutorial about a node, unless the player has already seen it.</summary>
    /// <param name="node">The node that has just started or was completed.</param>
    /// <param name="isComplete">Whether the node was completed.</param>
    public static void TryStartTutorial(ExpeditionNode node, bool isComplete)
    {
        if (AutoScreenSystem.InProgress)
            return;
        var tutorial = Array.Find(TutorialData.Instance.expeditionTutorials, tutorial => tutorial.node == node && tutorial.onComplete == isComplete);
        if (tutorial is not null && Tutorial.InstanceReadonly.GetState(tutorial.tutorialId) == TutorialState.Unseen && IsDue(tutorial))
            ExpeditionTutorial.StartTutorial(tutorial.tutorialId).Forget();
    }

    /// <summary>Starts the first unfinished tutorial that suits the current map and the state of its nodes.</summary>
    public static Task TryStartAnyTutorial() =>
        Array.Find(
            TutorialData.Instance.expeditionTutorials,
            tutorial => !Tutorial.InstanceReadonly.IsFinished(tutorial.tutorialId) && IsDue(tutorial))
        is { } due ? ExpeditionTutorial.StartTutorial(due.tutorialId) : Task.CompletedTask;

    static bool IsDue(ExpeditionTutorialData tutorial)
    {
        if (tutorial.node is not { } node || Here?.Data != node.owner)
            return false;
        // Tutorials about the same node build on each other, so the earlier ones must be finished first.
        if (TutorialData.Instance.expeditionTutorials
            .TakeWhile(before => before != tutorial)
            .Any(before => before.node == node && before.onComplete == tutorial.onComplete && !Tutorial.InstanceReadonly.IsFinished(before.tutorialId)))
            return false;
        // The tutorial waits as long as the object that it explains is under the clouds.
        if (tutorial.targets is [var first, ..] && ExpeditionPlayerMap.Get()?.GetEntity(first) is { IsDiscovered: false })
            return false;
        var state = Expeditions.InstanceReadonly.GetNodeState(node);
        return tutorial.onComplete ? state == NodeState.Completed : state is not (NodeState.NotStarted or NodeState.Closed);
    }
}
