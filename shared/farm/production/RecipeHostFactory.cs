namespace Corvane;

/// <summary>The production of a factory: it makes the recipes in its queue one after another and puts the products on a shelf.</summary>
/// <remarks>
/// <para>The products wait on the shelf to be collected. While it is full, production stops.</para>
/// <para>Only requests change the stored state. RecipeHostFactory.Progress.cs calculates what the factory has produced since the last one. For example,
/// <see cref="CountReady"/> returns how many products are on the shelf now.</para>
/// </remarks>
public sealed partial class RecipeHostFactory : RecipeHost
{
    /// <summary>The number of products that were on the shelf after the last request. They are the first entries of <see cref="queue"/>.</summary>
    internal int ready;

    /// <summary>The time at which the running recipe started, as of the last request.</summary>
    internal Timestamp start;

    /// <summary>The id of the newest queue entry. Each new entry gets the next higher one.</summary>
    internal int lastId;

    /// <summary>The products on the shelf, followed by the running recipe and the waiting ones. A free slot is null or has no recipe.</summary>
    /// <remarks>
    /// If the shelf has room for 4 products, and the factory has 3 queue slots, the array has 7 entries. When a recipe is finished, its entry stays where
    /// it is, and <see cref="ready"/> grows. The entries behind it move up when the product is collected.
    /// </remarks>
    internal IdFileId?[] queue = [];

    /// <summary>The number of queue slots that the player has bought, or <see cref="NotCounted"/> before the first purchase.</summary>
    internal int buySlots = NotCounted;

    public new FactoryRecipesData data => (FactoryRecipesData)base.data;

    public override bool CanStart
    {
        get
        {
            int unfinished = queue.Count(HasRecipe) - CountReady();
            return unfinished < slotCount;
        }
    }

    public override bool IsEmpty => !queue.Any(HasRecipe);

    public override bool Finished => CountReady() > 0;

    /// <summary>Whether the shelf is full, so that production has stopped.</summary>
    public bool IsFullStorage => CountReady() >= GetUpgradedStorageCount();

    public override IEnumerable<ItemStack> AllReadyItems => GetRewards(queue.Take(CountReady()));

    /// <summary>The rewards of all recipes in the factory, including the products on the shelf.</summary>
    public override IEnumerable<ItemStack> AllPendingItems => GetRewards(queue);

    public override void Create(ItemId id, SceneId sceneId)
    {
        base.Create(id, sceneId);
        ResizeQueue(slotCount, GetUpgradedStorageCount());
    }

    /// <remarks>Replaces a missing queue with an empty one. <see cref="CollapseAndApply"/> adds its slots later.</remarks>
    internal override void Repair()
    {
        queue ??= [];
        buySlots = Math.Clamp(buySlots, NotCounted, MaxSlotCount);
    }

    internal override void CorrectStartTimes(Func<Timestamp, Timestamp> correct) => start = correct(start);

    /// <summary>Adds a recipe to the end of the queue. It starts immediately if no other one is running.</summary>
    /// <param name="recipeId">The recipe.</param>
    /// <param name="slot">Ignored, because the recipe always gets the first free slot.</param>
    public override void AddRecipe(FileId recipeId, int slot)
    {
        CollapseAndApply();
        // The queue slots begin behind the products that are on the shelf now.
        int firstSlot = ready;
        int free = Array.FindIndex(queue, firstSlot, entry => !HasRecipe(entry));
        if (free < 0 || free >= firstSlot + slotCount)
            Fail(QUEUE_FULL);
        RecipesUtils.CheckRecipe(data[recipeId]!);
        lastId++;
        queue[free] = new() { id = lastId, fileId = recipeId };
        bool isOnlyRecipe = free == firstSlot;
        if (isOnlyRecipe)
            StartNow();
    }

    /// <summary>Sets the start of the running recipe to the current time.</summary>
    public void StartNow() => start = Timestamp.Now;

    /// <param name="slot">An index in <see cref="queue"/>.</param>
    public override RecipeData? RecipeFromSlot(int slot) => queue.At(slot) is { } entry && HasRecipe(entry) ? data[entry.fileId] : null;

    /// <summary>Returns whether an item is on the shelf, or the factory is going to make it.</summary>
    public bool HasAny(ItemData item) => AllPendingItems.Any(stack => stack.itemId == item.itemId);

    /// <summary>Returns whether an item is on the shelf.</summary>
    public bool HasReady(ItemData item) => AllReadyItems.Any(stack => stack.itemId == item.itemId);

    static bool HasRecipe(IdFileId? entry) => entry is { fileId: not FileId.None };

    /// <summary>Returns the rewards of some queue entries. Free slots and recipes that no longer exist have none.</summary>
    IEnumerable<ItemStack> GetRewards(IEnumerable<IdFileId?> entries) =>
        entries.Where(HasRecipe).SelectMany(entry => data[entry!.fileId]?.rewards ?? []);
}
