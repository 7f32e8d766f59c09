using Corvane.Modules;

namespace Corvane;

/// <summary>The production of a factory: it makes the products in its queue one after another and puts them on a shelf.</summary>
/// <remarks>
/// The products wait on the shelf to be collected. While it is full, production stops. Upgrades can enlarge the shelf; its current size is
/// <see cref="GetUpgradedStorageCount"/>.
/// Only requests change the stored state. <see cref="Collapse"/> calculates the progress since the last request.
/// </remarks>
public sealed partial class RecipeHostFactory : RecipeHost
{
    /// <summary>The number of products on the shelf after the last request. They are the first entries of <see cref="queue"/>.</summary>
    internal int ready;

    /// <summary>The time at which the running recipe started, as of the last request. <see cref="Start"/> is up to date.</summary>
    internal Timestamp start;

    /// <summary>The number of the newest queue entry.</summary>
    internal int lastId;

    /// <summary>The products on the shelf, followed by the running recipe and the waiting ones. A free slot is null or has no recipe.</summary>
    internal IdFileId?[] queue = [];

    /// <summary>The number of queue slots that the player has bought. If -1, it is calculated from the length of the queue.</summary>
    /// <remarks>
    /// An example: a factory starts with 2 slots (<see cref="BaseSlotCount"/>), the player has bought 1, and the shelf has room for 4 products. Then
    /// <see cref="slotCount"/> is 3, and <see cref="queue"/> has 7 entries.
    /// </remarks>
    internal int buySlots = -1;

    public new FactoryRecipesData data => (FactoryRecipesData)base.data;

    public override int BaseSlotCount => data.baseSlotCount;

    public override int MaxSlotCount => GlobalConfigs.Instance.factoryMaxSlots;

    /// <summary>The number of queue slots, without the shelf. Includes slots that the configuration has added since the queue was stored.</summary>
    public override int slotCount => Math.Max(queue.Length - GetUpgradedStorageCount(), BaseSlotCount + Math.Max(buySlots, 0));

    public override bool CanStart
    {
        get
        {
            int taken = 0;
            foreach (var entry in queue)
                if (IsTaken(entry))
                    taken++;
            return taken - CountReady() < slotCount;
        }
    }

    public override bool IsEmpty => !Array.Exists(queue, IsTaken);

    public override bool Finished => CountReady() > 0;

    public bool IsFullStorage => CountReady() >= GetUpgradedStorageCount();

    public override IEnumerable<ItemStack> AllReadyItems => queue.Take(CountReady()).Where(IsTaken).SelectMany(Rewards);

    /// <summary>The rewards of all recipes in the queue, including finished ones.</summary>
    public override IEnumerable<ItemStack> AllPendingItems => queue.Where(IsTaken).SelectMany(Rewards);

    /// <summary>The price of the next queue slot, or null if the price list has no more entries.</summary>
    public RecipesSlotData? NextSlotInfo => GlobalConfigs.Instance.factorySlotCosts.At(slotCount - BaseSlotCount);

    public void StartNow() => start = Timestamp.Now;

    public override void Create(ItemId id, SceneId sceneId)
    {
        base.Create(id, sceneId);
        queue = new IdFileId?[slotCount + GetUpgradedStorageCount()];
    }

    /// <remarks>Replaces a missing queue with an empty one. <see cref="CollapseAndApply"/> adds its slots later.</remarks>
    internal override void Repair()
    {
        queue ??= [];
        buySlots = Math.Clamp(buySlots, -1, MaxSlotCount);
    }

    internal override void CorrectStartTimes(Func<Timestamp, Timestamp> correct) => start = correct(start);

    /// <summary>Adds a recipe to the end of the queue.</summary>
    /// <param name="recipeId">The recipe.</param>
    /// <param name="slot">Ignored.</param>
    public override void AddRecipe(FileId recipeId, int slot)
    {
        CollapseAndApply();
        int index = ready;
        while (IsTaken(queue.At(index)))
            index++;
        if (index >= Math.Min(ready + slotCount, queue.Length))
            Fail(QUEUE_FULL);
        RecipesUtils.CheckRecipe(data[recipeId]!);
        lastId++;
        queue[index] = new() { id = lastId, fileId = recipeId };
        bool canStartAtOnce = index == ready;
        if (canStartAtOnce)
            StartNow();
    }

    /// <summary>Removes a product from the shelf. If the slot contains the running recipe, the player first pays diamonds to finish it.</summary>
    public override bool PrepareCollect(int slot, int cash)
    {
        CollapseAndApply();
        if (slot < 0 || slot > ready || !IsTaken(queue.At(slot)))
            Fail(RECIPE_NOT_READY);
        var entry = queue[slot]!;

        bool isRunning = slot == ready;
        if (isRunning)
            FinishRunning(entry.fileId, cash);
        if (ready == GetUpgradedStorageCount())
            StartNow(); // Production had stopped because the shelf was full. It continues now.

        var recipe = data[entry.fileId];
        TrackShelfToBarn(recipe);
        ready--;
        queue.AsSpan(slot + 1).CopyTo(queue.AsSpan(slot));
        queue[^1] = null;
        Collapse();
        // A recipe that no longer exists has no rewards.
        return recipe != null;
    }

    /// <summary>Finishes the running recipe for diamonds. It costs nothing if the product is done and only waits for room on the shelf.</summary>
    void FinishRunning(FileId recipe, int cash)
    {
        var info = new TransactionInfo(TransactionSource.RecipeSpeedup, id, recipe);
        if (!SharedUtils.TrySpeedup(FinishOf(ready, start), cash, info))
            Fail("Not enough cash to speed up");
        ready++;
        StartNow();
    }

    public override RecipeData? RecipeFromSlot(int slot) => queue.At(slot) is { } entry && IsTaken(entry) ? data[entry.fileId] : null;

    public override void UpgradeQueue()
    {
        int slots = slotCount;
        var next = NextSlotInfo;
        if (next == null || slots >= MaxSlotCount)
            Fail(QUEUE_SIZE_LIMIT);
        buySlots = (buySlots == -1 ? slots - BaseSlotCount : buySlots) + 1;
        Inventory.Instance.Spend(next.cost, new TransactionInfo(TransactionSource.FactorySlotPurchase, id, buySlots));
        ResizeQueue(slots + 1, GetUpgradedStorageCount());
    }

    /// <summary>Adds free slots at the end of the queue. Never removes any.</summary>
    public void ResizeQueue(int slots, int storage)
    {
        if (slots + storage > queue.Length)
            Array.Resize(ref queue, slots + storage);
    }

    public bool HasAny(ItemData item) => AllPendingItems.Any(stack => stack.itemId == item.itemId);

    public bool HasReady(ItemData item) => AllReadyItems.Any(stack => stack.itemId == item.itemId);

    static bool IsTaken(IdFileId? entry) => entry is { fileId: not FileId.None };

    IEnumerable<ItemStack> Rewards(IdFileId? entry) => data[entry!.fileId]?.rewards ?? [];

    void TrackShelfToBarn(RecipeData? recipe)
    {
        if (recipe == null)
            return;
        var info = new TransactionInfo(TransactionSource.ShelfToBarn, recipe);
        foreach (var stack in recipe.rewards)
            if (stack.stackType == StackType.Item)
                AnalyticsEvent.Transaction(stack, info, Inventory.InstanceReadonly.Count(stack), TransactionType.BarnIncome).ServerTrack();
    }
}
