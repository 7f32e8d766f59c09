using System.Numerics;

namespace Corvane;

/// <summary>What tutorials need and give, and what they change about the rules while they run.</summary>
public class TutorialData : GameItemSingleton<TutorialData>
{
    /// <summary>Where the first tutorial leads the player to build the bakery.</summary>
    public Vector2 bakeryCameraFocus;

    public TutorialSpeedup[] customSpeedups = [];

    /// <summary>Offered again when the player left in the middle; all others are given up.</summary>
    public TutorialId[] resetOnValidate = [];

    public float startTutorCamSize = 2.5f;

    /// <summary>For the end of each tutorial.</summary>
    public TutorialResources[] rewards = [];

    /// <summary>What the player must have when each tutorial starts.</summary>
    public TutorialResources[] requiredItems = [];

    public ExpeditionTutorialData[] expeditionTutorials = [];

    public ItemStack[]? GetReward(TutorialId id) => Array.Find(rewards, entry => entry.id == id)?.items;

    public ItemStack[]? GetRequired(TutorialId id, out bool alwaysAdd)
    {
        var found = Array.Find(requiredItems, entry => entry.id == id);
        alwaysAdd = found is { alwaysAdd: true };
        return found?.items;
    }

    public ExpeditionTutorialData? GetExpeditionTutorial(TutorialId id) => Array.Find(expeditionTutorials, entry => entry.tutorialId == id);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        for (int i = 0; i < expeditionTutorials.Length; i++)
            if (Array.Exists(expeditionTutorials[i].targets ?? [], target => target.Empty))
                result.LogError($"Битые ссылки под индексом {i}", Validation.Flags.Default);
    }
}

/// <summary>While the tutorial runs, every speed-up has this price.</summary>
public class TutorialSpeedup
{
    public TutorialId id;
    public int cashCost;
}

public class TutorialResources
{
    public TutorialId id;

    /// <summary>Given in any case, instead of only what the player lacks.</summary>
    public bool alwaysAdd;

    public ItemStack[] items = [];
}

/// <summary>A tutorial that belongs to a place of an expedition.</summary>
public class ExpeditionTutorialData
{
    public TutorialId tutorialId;
    public ExpeditionNode? node;

    /// <summary>It comes when the place is done, instead of when it opens.</summary>
    public bool onComplete;

    public SceneIdRef[]? targets;
}
