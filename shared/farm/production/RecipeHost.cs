using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>The production of one building: which recipes run in it, and which are ready to be collected.</summary>
/// <remarks>No clock runs here. A host stores when things started and answers from the game time.</remarks>
[SharedSerializable, InitializeType]
public abstract class RecipeHost
{
    protected const string RECIPE_NOT_READY = "Recipe not ready";
    protected const string QUEUE_FULL = "Queue full";
    protected const string QUEUE_SIZE_LIMIT = "Queue size limit";

    // The building's recipes name the class of the host that a document is read into.
    static RecipeHost() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<RecipeHost, ItemId>("id", id => DroppedContent.Find<BuildingRecipesData>(id)?.RecipeHostType));

    /// <summary>The building's recipes, which also name the class of its host.</summary>
    public ItemId id { get; internal set; }

    public SceneId sceneId { get; internal set; }

    public BuildingRecipesData data => Data(id);

    /// <summary>Another recipe can be started now.</summary>
    public abstract bool CanStart { get; }

    /// <summary>Nothing runs or waits here.</summary>
    public abstract bool IsEmpty { get; }

    /// <summary>Something is ready to be collected.</summary>
    public abstract bool Finished { get; }

    /// <summary>When the next running recipe ends; null when none runs.</summary>
    public abstract Timestamp FinishTime { get; }

    /// <summary>The rewards of all recipes that are ready.</summary>
    public abstract IEnumerable<ItemStack> AllReadyItems { get; }

    /// <summary>The rewards of all recipes, running or ready.</summary>
    public abstract IEnumerable<ItemStack> AllPendingItems { get; }

    public virtual int BaseSlotCount => 1;

    public virtual int MaxSlotCount => 1;

    public virtual int slotCount => 1;

    public bool AnySlotBought => slotCount > BaseSlotCount;

    /// <summary>Makes anew what a stored host lacks.</summary>
    internal virtual void Repair() { }

    /// <inheritdoc cref="IStoresStartTimes.CorrectStartTimes"/>
    internal abstract void CorrectStartTimes(Func<Timestamp, Timestamp> correct);

    /// <summary>Starts a recipe. The request that calls it takes the cost.</summary>
    public abstract void AddRecipe(FileId recipeId, int slot);

    /// <summary>Takes a recipe out, finishing it for cash first where that is needed.</summary>
    /// <returns>Whether its rewards are to be given.</returns>
    public abstract bool PrepareCollect(int slot, int cash);

    /// <summary>Finishes the running recipe for cash.</summary>
    public virtual void Speedup(int cash) { }

    public abstract RecipeData? RecipeFromSlot(int slot);

    public abstract bool IsFinishSlot(int slot);

    /// <summary>Buys one more slot.</summary>
    public abstract void UpgradeQueue();

    /// <summary>Sets up the host of a building that was just placed.</summary>
    public virtual void Create(ItemId id, SceneId sceneId)
    {
        this.id = id;
        this.sceneId = sceneId;
    }

    public virtual int FindFinishedSlot() => 0;

    public virtual int FindFreeSlot() => 0;

    [DoesNotReturn]
    protected static void Fail(string reason) => throw new AssertionException(reason);

    static BuildingRecipesData Data(ItemId id) => GameData.Get<BuildingRecipesData>(id, throwOnNotFound: true)!;
}
