using Corvane.Shell;

namespace Corvane.Games;

// Starts the tutorials that belong to nodes of an expedition.
public sealed partial class ExpeditionSystem
{
    /// <summary>Starts the tutorial about a node that has just started or was completed, unless the player has already seen it.</summary>
    public static void TryStartTutorial(ExpeditionNode node, bool isComplete)
    {
        // After the automatic screens, TryStartAnyTutorial is called.
        if (AutoScreenSystem.InProgress || TutorialData.Instance.GetExpeditionTutorial(node, isComplete) is not { } tutorial)
            return;
        if (Tutorial.InstanceReadonly.GetState(tutorial.tutorialId) == TutorialState.Unseen && IsDue(tutorial))
            ExpeditionTutorial.StartTutorial(tutorial.tutorialId).Forget();
    }

    /// <summary>Starts the first unfinished tutorial that suits the current map and the state of its nodes.</summary>
    public static Task TryStartAnyTutorial()
    {
        var due = Array.Find(TutorialData.Instance.expeditionTutorials, tutorial => !IsFinished(tutorial) && IsDue(tutorial));
        return due is null ? Task.CompletedTask : ExpeditionTutorial.StartTutorial(due.tutorialId);
    }

    static bool IsFinished(ExpeditionTutorialData tutorial) => Tutorial.InstanceReadonly.IsFinished(tutorial.tutorialId);

    static bool IsDue(ExpeditionTutorialData tutorial)
    {
        if (tutorial.node is not { } node || Here?.Data != node.owner)
            return false;
        if (!TutorialData.Instance.GetPrevious(tutorial).All(IsFinished))
            return false;
        // The tutorial waits as long as the object that it explains is under the clouds.
        if (tutorial.targets is [var first, ..] && ExpeditionPlayerMap.Get()?.GetEntity(first) is { IsDiscovered: false })
            return false;
        return tutorial.CanStart(Expeditions.InstanceReadonly.GetNodeState(node));
    }
}
