using Corvane.Modules;
using Corvane.Shell;

namespace Corvane.Games;

// Lessons that belong to the goals of an expedition.
public sealed partial class ExpeditionSystem
{
    /// <summary>A goal has begun or was reached: the lesson about it may start, if it never did.</summary>
    public static void TryStartTutorial(ExpeditionNode node, bool isComplete)
    {
        if (AutoScreenSystem.InProgress)
            return;
        var lesson = Array.Find(TutorialData.Instance.expeditionTutorials, lesson => lesson.node == node && lesson.onComplete == isComplete);
        if (lesson is not null && Tutorial.InstanceReadonly.GetState(lesson.tutorialId) == TutorialState.Unseen && IsDue(lesson))
            ExpeditionTutorial.StartTutorial(lesson.tutorialId).Forget();
    }

    /// <summary>The first one that the player hasn't had and that fits to where they are.</summary>
    public static Task TryStartAnyTutorial() =>
        Array.Find(TutorialData.Instance.expeditionTutorials, lesson => !Tutorial.InstanceReadonly.IsFinished(lesson.tutorialId) && IsDue(lesson)) is { } due
            ? ExpeditionTutorial.StartTutorial(due.tutorialId)
            : Task.CompletedTask;

    static bool IsDue(ExpeditionTutorialData lesson)
    {
        if (lesson.node is not { } node || Here?.Data != node.owner)
            return false;
        // Each speaks of what the one before has taught.
        if (TutorialData.Instance.expeditionTutorials.TakeWhile(before => before != lesson).Any(before => before.node == node && before.onComplete == lesson.onComplete && !Tutorial.InstanceReadonly.IsFinished(before.tutorialId)))
            return false;
        // What it is about may still lie below the clouds.
        if (lesson.targets is [var first, ..] && ExpeditionPlayerMap.Get()?.GetEntity(first) is { IsDiscovered: false })
            return false;
        var state = Expeditions.InstanceReadonly.GetNodeState(node);
        return lesson.onComplete ? state == NodeState.Completed : state is not (NodeState.NotStarted or NodeState.Closed);
    }
}
