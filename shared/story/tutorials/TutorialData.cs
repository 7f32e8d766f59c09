using System.Numerics;

namespace Corvane;

/// <summary>The settings of tutorials: the items that they require, their rewards, and the prices that they set.</summary>
/// <remarks>
/// For example, players get enough feed for the cows when the tutorial about the cowshed starts. The client's code contains the steps of each tutorial, and
/// the module <see cref="Modules.Tutorial"/> stores which tutorials a player has completed.
/// </remarks>
public partial class TutorialData : GameItemSingleton<TutorialData>
{
    /// <summary>The point to which the camera moves when the player should build the bakery, in cells. Zero leaves the camera where it is.</summary>
    public Vector2 bakeryCameraFocus;

    /// <summary>The tutorials that set a price for speed-ups, usually 0. A speed-up ends a waiting time, such as that of a construction.</summary>
    public TutorialSpeedup[] customSpeedups = [];

    /// <summary>The tutorials that are offered again if the player leaves the game during them. All others are aborted.</summary>
    public TutorialId[] resetOnValidate = [];

    /// <summary>Half the height of the view when the tutorials for new players start or continue, in world units.</summary>
    public float startTutorCamSize = 2.5f;

    /// <summary>The rewards for completing tutorials.</summary>
    public TutorialResources[] rewards = [];

    /// <summary>The items that the player needs at the start of tutorials.</summary>
    public TutorialResources[] requiredItems = [];

    /// <summary>The tutorials about goals of expeditions. TutorialData.Expeditions.cs tells when they start.</summary>
    public ExpeditionTutorialData[] expeditionTutorials = [];

    /// <summary>Returns the items that the player gets for completing a tutorial, or null if there is no reward.</summary>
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

    TutorialResources? FindRequired(TutorialId id) => Array.Find(requiredItems, entry => entry.id == id);
}

/// <summary>The price of speed-ups during a tutorial.</summary>
public class TutorialSpeedup
{
    public TutorialId id;

    /// <summary>The price in diamonds, or 0 for free speed-ups.</summary>
    public int cashCost;

    /// <summary>The number of speed-ups that still have this price after the tutorial if the player hasn't used them before.</summary>
    public int count;
}
