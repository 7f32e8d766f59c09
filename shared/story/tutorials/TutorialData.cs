using System.Numerics;

namespace Corvane;

/// <summary>The settings of tutorials: the items that they require, their rewards, and the prices that they set.</summary>
public class TutorialData : GameItemSingleton<TutorialData>
{
    /// <summary>The point to which the camera moves when the player should build the bakery, in cells. Zero leaves the camera where it is.</summary>
    public Vector2 bakeryCameraFocus;

    public TutorialSpeedup[] customSpeedups = [];

    /// <summary>The tutorials that are offered again if the player leaves the game during them. All others are aborted.</summary>
    public TutorialId[] resetOnValidate = [];

    /// <summary>Half the height of the view when the tutorials for new players start or continue, in world units.</summary>
    public float startTutorCamSize = 2.5f;

    /// <summary>The rewards for completing tutorials.</summary>
    public TutorialResources[] rewards = [];

    /// <summary>The items that the player needs at the start of tutorials.</summary>
    public TutorialResources[] requiredItems = [];

    public ExpeditionTutorialData[] expeditionTutorials = [];

    public ItemStack[]? GetReward(TutorialId id) => Array.Find(rewards, entry => entry.id == id)?.items;

    /// <summary>Returns the items that the player needs for a tutorial, including the price of each building to buy. Null if the player needs none.</summary>
    /// <param name="id">The tutorial.</param>
    /// <param name="alwaysAdd">Whether the player is given all of these items. Otherwise, the player is given only the missing ones.</param>
    public ItemStack[]? GetRequired(TutorialId id, out bool alwaysAdd)
    {
        var found = FindRequired(id);
        alwaysAdd = found is { alwaysAdd: true };
        return found == null ? null : [.. found.items.Concat(found.GetPrices()).Group()];
    }

    /// <summary>Returns the buildings in the town that the player should build during a tutorial.</summary>
    public CityBuildingSlotData[] GetBuildings(TutorialId id) => FindRequired(id)?.buildings ?? [];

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

    TutorialResources? FindRequired(TutorialId id) => Array.Find(requiredItems, entry => entry.id == id);
}

/// <summary>The price of speed-ups during a tutorial.</summary>
public class TutorialSpeedup
{
    public TutorialId id;
    public int cashCost;

    /// <summary>The number of speed-ups that still have this price after the tutorial if the player hasn't used them before.</summary>
    public int count;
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
