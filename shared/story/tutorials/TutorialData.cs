using System.Numerics;
using Corvane.Modules;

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

    /// <summary>With what the player is led to buy, at its price of now.</summary>
    public ItemStack[]? GetRequired(TutorialId id, out bool alwaysAdd)
    {
        var found = Array.Find(requiredItems, entry => entry.id == id);
        alwaysAdd = found is { alwaysAdd: true };
        return found == null ? null : [.. found.items.Concat(found.GetPrices()).Group()];
    }

    /// <summary>Those of the town that it leads the player to begin.</summary>
    public CityBuildingSlotData[] GetBuildings(TutorialId id) => Array.Find(requiredItems, entry => entry.id == id)?.buildings ?? [];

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

    /// <summary>How many the lesson is about. Whoever leaves it early keeps what they haven't used.</summary>
    public int count;
}

public class TutorialResources
{
    public TutorialId id;

    /// <summary>Given in any case, instead of only what the player lacks.</summary>
    public bool alwaysAdd;

    public ItemStack[] items = [];

    /// <summary>The player is led to place another one of each on the farm.</summary>
    public PlayerEntityData[] entities = [];

    /// <summary>The player is led to begin each of them, unless they have.</summary>
    public CityBuildingSlotData[] buildings = [];

    internal IEnumerable<ItemStack> GetPrices() => entities.SelectMany(entity => entity.GetPerInstanceData(-1).shopCost)
        .Concat(buildings.Where(building => PlayerCity.InstanceReadonly.slots.GetBuilding(building, out _) is not ({ IsBuilt: true } or { BuildInProgress: true }))
            .SelectMany(building => building.levels[0].cost));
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
