using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>The production of one building: its recipes that are waiting, running or ready to be collected.</summary>
/// <remarks>
/// There are no timers. The profile stores start times, and the state is calculated from the game time whenever it is read.
/// Each recipe is in a slot. Fields and trees have one, pens have one for each animal, and factories have several, which run one after another. Players
/// can buy more slots for pens and factories. In a factory, the products on the shelf have the first indices, although they don't count as slots.
/// </remarks>
[SharedSerializable, InitializeType]
public abstract class RecipeHost
{
    protected const string RECIPE_NOT_READY = "Recipe not ready";
    protected const string QUEUE_FULL = "Queue full";
    protected const string QUEUE_SIZE_LIMIT = "Queue size limit";

    // The profile stores the id of the building's BuildingRecipesData, which determines the subclass to create.
    static RecipeHost() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<RecipeHost, ItemId>(
            "id", id => DroppedContent.Find<BuildingRecipesData>(id)?.RecipeHostType));

    /// <summary>The id of the building's <see cref="BuildingRecipesData"/>, which also determines the subclass of this object.</summary>
    public ItemId id { get; internal set; }

    /// <summary>The id of the building on the farm.</summary>
    public SceneId sceneId { get; internal set; }

    public BuildingRecipesData data => Data(id);

    /// <summary>Whether another recipe can be started now.</summary>
    public abstract bool CanStart { get; }

    /// <summary>Whether the building contains no recipe at all, neither unfinished nor ready to be collected.</summary>
    public abstract bool IsEmpty { get; }

    /// <summary>Whether at least one recipe is ready to be collected.</summary>
    public abstract bool Finished { get; }

    /// <summary>The time at which the running recipe ends, or <see cref="Timestamp.Null"/> if none is running. In a pen, the earliest of these times.</summary>
    /// <remarks>Can be in the past: on fields and trees until the player collects, in factories while the shelf is full.</remarks>
    public abstract Timestamp FinishTime { get; }

    /// <summary>The recipes that are running now, and when each of them ends. Only a pen can have several.</summary>
    public virtual IEnumerable<(RecipeData Recipe, Timestamp FinishTime)> RunningRecipes =>
        FinishTime is { IsActive: true } finish ? [(RecipeFromSlot(0)!, finish)] : [];

    /// <summary>The rewards of all recipes that are ready to be collected.</summary>
    public abstract IEnumerable<ItemStack> AllReadyItems { get; }

    /// <summary>The rewards of all recipes in the building, whether finished or not.</summary>
    public abstract IEnumerable<ItemStack> AllPendingItems { get; }

    /// <summary>The number of slots that the building has without purchases.</summary>
    public virtual int BaseSlotCount => 1;

    /// <summary>The number of slots that the building has when the player has bought all of them.</summary>
    public virtual int MaxSlotCount => 1;

    /// <summary>The number of slots that the building has now.</summary>
    public virtual int slotCount => 1;

    public bool AnySlotBought => slotCount > BaseSlotCount;

    /// <summary>Initializes the production of a new building.</summary>
    public virtual void Create(ItemId id, SceneId sceneId)
    {
        this.id = id;
        this.sceneId = sceneId;
    }

    /// <summary>Replaces data that is missing in a stored profile.</summary>
    internal virtual void Repair() { }

    /// <inheritdoc cref="IStoresStartTimes.CorrectStartTimes"/>
    internal abstract void CorrectStartTimes(Func<Timestamp, Timestamp> correct);

    /// <summary>Returns the recipe in a slot. Null if the slot is free, or if the game no longer has the recipe.</summary>
    public abstract RecipeData? RecipeFromSlot(int slot);

    /// <summary>Returns whether the recipe in a slot is ready to be collected.</summary>
    public abstract bool IsFinishSlot(int slot);

    /// <summary>Returns the index of a recipe that is ready to be collected. Only valid if <see cref="Finished"/> is true.</summary>
    public virtual int FindFinishedSlot() => 0;

    /// <summary>Returns the index to pass to <see cref="AddRecipe"/>. Only valid if <see cref="CanStart"/> is true.</summary>
    public virtual int FindFreeSlot() => 0;

    /// <summary>Starts a recipe, or adds it to the queue. The calling request must pay for it.</summary>
    /// <param name="recipeId">The id of the recipe.</param>
    /// <param name="slot">The index of the slot. Only used by pens.</param>
    public abstract void AddRecipe(FileId recipeId, int slot);

    /// <summary>Removes a recipe from its slot. If it isn't finished, the player pays diamonds to finish it.</summary>
    /// <param name="slot">The index of the slot.</param>
    /// <param name="cash">The price in diamonds that the player was shown. 0 is enough for a finished recipe, or if a tutorial makes speed-ups free.</param>
    /// <returns>Whether the caller must give the player the rewards of the recipe.</returns>
    public abstract bool PrepareCollect(int slot, int cash);

    /// <summary>Speeds up the running recipe. Only fields and trees support this; other buildings ignore it.</summary>
    /// <param name="cash">The price in diamonds that the player was shown, or a negative number to pay <see cref="FarmRecipesData.speedupCost"/>.</param>
    public virtual void Speedup(int cash) { }

    /// <summary>Buys one more slot.</summary>
    public abstract void UpgradeQueue();

    [DoesNotReturn]
    protected static void Fail(string reason) => throw new AssertionException(reason);

    static BuildingRecipesData Data(ItemId id) => GameData.Get<BuildingRecipesData>(id, throwOnNotFound: true)!;
}
