namespace Corvane;

// Finds the tutorials about goals of expeditions. They start when a goal becomes active or is completed.
public partial class TutorialData
{
    public ExpeditionTutorialData? GetExpeditionTutorial(TutorialId id) => Array.Find(expeditionTutorials, entry => entry.tutorialId == id);

    /// <summary>Returns the first tutorial that starts when a goal of an expedition becomes active or is completed, or null.</summary>
    public ExpeditionTutorialData? GetExpeditionTutorial(ExpeditionNode node, bool isComplete) =>
        Array.Find(expeditionTutorials, entry => entry.node == node && entry.onComplete == isComplete);

    /// <summary>Returns the tutorials that must be finished before this one, because it builds on them: the earlier ones for the same occasion.</summary>
    public IEnumerable<ExpeditionTutorialData> GetPrevious(ExpeditionTutorialData tutorial) => expeditionTutorials
        .TakeWhile(entry => entry != tutorial)
        .Where(entry => entry.node == tutorial.node && entry.onComplete == tutorial.onComplete);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        for (int i = 0; i < expeditionTutorials.Length; i++)
        {
            bool hasBrokenTarget = Array.Exists(expeditionTutorials[i].targets ?? [], target => target.Empty);
            if (hasBrokenTarget)
                // For the game designers, in their language: "Broken references at index …".
                result.LogError($"Битые ссылки под индексом {i}", Validation.Flags.Default);
        }
    }
}

/// <summary>A tutorial about a goal of an expedition.</summary>
public class ExpeditionTutorialData
{
    public TutorialId tutorialId;
    public ExpeditionNode? node;

    /// <summary>Whether the tutorial starts when <see cref="node"/> is completed. Otherwise, it starts when the node becomes active.</summary>
    public bool onComplete;

    /// <summary>The objects on the map at which the tutorial points, in the order of its steps.</summary>
    public SceneIdRef[]? targets;

    /// <summary>Returns whether the tutorial can start while <see cref="node"/> is in this state.</summary>
    public bool CanStart(NodeState state) => onComplete ? state == NodeState.Completed : state is not (NodeState.NotStarted or NodeState.Closed);
}
