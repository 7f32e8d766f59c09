using Corvane.Modules;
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
        var lesson = Array.Find(TutorialData.Instance.expeditionTutorials, lesson => lesson.node == node && lesson.onComplete == isComplete);
        if (lesson is not null && Tutorial.InstanceReadonly.GetState(lesson.tutorialId) == TutorialState.Unseen && IsDue(lesson))
            ExpeditionTutorial.StartTutorial(lesson.tutorialId).Forget();
    }

    /// <summary>Starts the first unfinished tutorial that suits the current map and the state of its nodes.</summary>
    public static Task TryStartAnyTutorial() =>
        Array.Find(TutorialData.Instance.expeditionTutorials, lesson => !Tutorial.InstanceReadonly.IsFinished(lesson.tutorialId) && IsDue(lesson)) is { } due
            ? ExpeditionTutorial.StartTutorial(due.tutorialId)
            : Task.CompletedTask;

    static bool IsDue(ExpeditionTutorialData lesson)
    {
        if (lesson.node is not { } node || Here?.Data != node.owner)
            return false;
        // Tutorials about the same node build on each other, so the earlier ones must be finished first.
        if (TutorialData.Instance.expeditionTutorials.TakeWhile(before => before != lesson).Any(before => before.node == node && before.onComplete == lesson.onComplete && !Tutorial.InstanceReadonly.IsFinished(before.tutorialId)))
            return false;
        // The tutorial waits as long as the object that it explains is under the clouds.
        if (lesson.targets is [var first, ..] && ExpeditionPlayerMap.Get()?.GetEntity(first) is { IsDiscovered: false })
            return false;
        var state = Expeditions.InstanceReadonly.GetNodeState(node);
        return lesson.onComplete ? state == NodeState.Completed : state is not (NodeState.NotStarted or NodeState.Closed);
    }
}
