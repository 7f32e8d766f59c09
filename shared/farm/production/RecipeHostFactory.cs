using Corvane.Modules;

namespace Corvane;

/// <summary>
/// A factory. It works off a queue and puts the goods on a shelf, where they wait to be collected; a full shelf halts it.
/// </summary>
/// <remarks>
/// Only requests write the state. What happened since the last one is worked out by <see cref="Collapse"/> when somebody
/// asks, so no timer has to run while the player is away.
/// </remarks>
public sealed class RecipeHostFactory : RecipeHost
{
    /// <summary>Entries at the front of <see cref="queue"/> that were finished as of <see cref="start"/>.</summary>
    internal int ready;

    /// <summary>When the entry at <see cref="ready"/> started.</summary>
    internal Timestamp start;

    /// <summary>The last entry number handed out.</summary>
    internal int lastId;

    /// <summary>The shelf, then the queue. An empty place is null or has no recipe.</summary>
    internal IdFileId?[] queue = [];

    /// <summary>Places bought; -1 until the first purchase counts them.</summary>
    internal int buySlots = -1;

    [NonSerialized] int collapseReady;
    [NonSerialized] Timestamp collapseStart;

    public new FactoryRecipesData data => (FactoryRecipesData)base.data;

    /// <summary>Goods on the shelf, as of the last <see cref="Collapse"/>.</summary>
    public int Ready => collapseReady;

    /// <summary>When the good in production started, as of the last <see cref="Collapse"/>.</summary>
    public Timestamp Start => collapseStart;

    public override int BaseSlotCount => data.baseSlotCount;

    public override int MaxSlotCount => GlobalConfigs.Instance.factoryMaxSlots;

    /// <summary>The configuration may have given the factory more places, or a longer shelf, since its queue was stored. What was paid for comes on top.</summary>
    public override int slotCount => Math.Max(queue.Length - GetUpgradedStorageCount(), BaseSlotCount + Math.Max(buySlots, 0));

    public override bool CanStart
    {
        get
        {
            Collapse();
            int taken = 0;
            foreach (var entry in queue)
                if (IsTaken(entry))
                    taken++;
            return taken - collapseReady < slotCount;
        }
    }

    public override bool IsEmpty => !Array.Exists(queue, IsTaken);

    public override bool Finished
    {
        get
        {
            Collapse();
            return collapseReady > 0;
        }
    }

    public override Timestamp FinishTime
    {
        get
        {
            Collapse();
            return FinishOf(collapseReady, collapseStart);
        }
    }

    public bool IsFullStorage
    {
        get
        {
            Collapse();
            return collapseReady >= GetUpgradedStorageCount();
        }
    }

    public override IEnumerable<ItemStack> AllReadyItems
    {
        get
        {
            Collapse();
            return queue.Take(collapseReady).Where(IsTaken).SelectMany(Rewards);
        }
    }

    public override IEnumerable<ItemStack> AllPendingItems => queue.Where(IsTaken).SelectMany(Rewards);

    /// <summary>The price of the next place in the queue; null past the end of the table.</summary>
    public RecipesSlotData? NextSlotInfo => GlobalConfigs.Instance.factorySlotCosts.At(slotCount - BaseSlotCount);

    /// <summary>What the player still lacks to upgrade the factory; null when nothing, or when it has no upgrades.</summary>
    public Requirement? UpgradesRequirement => data.upgrades is not { } upgrades
        ? null
        : AcademyRequirement() + BlastData.Instance.GetRequirement() + upgrades.GetRequirement();

    /// <summary>Works out how far production has come by now. Timers call it in every frame.</summary>
    public void Collapse()
    {
        int shelf = GetUpgradedStorageCount();
        collapseReady = ready;
        collapseStart = start;
        while (collapseReady < shelf)
        {
            // Each good starts when the one before it is done.
            var finish = FinishOf(collapseReady, collapseStart);
            if (finish.IsNull || !finish.Passed)
                break;
            collapseReady++;
            collapseStart = finish;
        }
    }

    public void CollapseAndApply()
    {
        // Whoever only looks at the factory adds no places: client and server would come to hold different profiles.
        ResizeQueue(slotCount, GetUpgradedStorageCount());
        Collapse();
        ready = collapseReady;
        start = collapseStart;
    }

    public void StartNow() => start = Timestamp.Now;

    public int GetUpgradedStorageCount() =>
        Recipes.InstanceReadonly.GetUpgraded(data, data.bufferStorage, RecipesUpgradeType.Storage);

    public override void Create(ItemId id, SceneId sceneId)
    {
        base.Create(id, sceneId);
        queue = new IdFileId?[slotCount + GetUpgradedStorageCount()];
    }

    /// <remarks>The next order in the factory makes its places.</remarks>
    internal override void Repair()
    {
        queue ??= [];
        buySlots = Math.Clamp(buySlots, -1, MaxSlotCount);
    }

    internal override void CorrectStartTimes(Func<Timestamp, Timestamp> correct) => start = correct(start);

    /// <param name="recipeId">The recipe.</param>
    /// <param name="slot">Ignored: it goes to the first free place of the queue.</param>
    public override void AddRecipe(FileId recipeId, int slot)
    {
        CollapseAndApply();
        int place = ready;
        while (IsTaken(queue.At(place)))
            place++;
        if (place >= Math.Min(ready + slotCount, queue.Length))
            Fail(QUEUE_FULL);
        RecipesUtils.CheckRecipe(data[recipeId]!);
        queue[place] = new() { id = ++lastId, fileId = recipeId };
        if (place == ready)
            StartNow();
    }

    /// <summary>Any good on the shelf can be taken, and the one in production for cash; those behind it close up.</summary>
    public override bool PrepareCollect(int slot, int cash)
    {
        CollapseAndApply();
        if (slot < 0 || slot > ready || !IsTaken(queue.At(slot)))
            Fail(RECIPE_NOT_READY);
        var entry = queue[slot]!;

        if (slot == ready)
        {
            var info = new TransactionInfo(TransactionSource.RecipeSpeedup, id, entry.fileId);
            if (!SharedUtils.TrySpeedup(FinishOf(slot, start), cash, info))
                Fail("Not enough cash to speed up");
            ready++;
            StartNow();
        }
        if (ready == GetUpgradedStorageCount())
            StartNow(); // The shelf was full: production goes on now.

        var recipe = data[entry.fileId];
        TrackShelfToBarn(recipe);
        ready--;
        queue.AsSpan(slot + 1).CopyTo(queue.AsSpan(slot));
        queue[^1] = null;
        Collapse();
        return recipe != null;
    }

    public override RecipeData? RecipeFromSlot(int slot) => queue.At(slot) is { } entry && IsTaken(entry) ? data[entry.fileId] : null;

    public override bool IsFinishSlot(int slot)
    {
        Collapse();
        if (slot != collapseReady)
            return slot < collapseReady;
        // A full shelf keeps a finished good in its place.
        var finish = FinishOf(slot, collapseStart);
        return !finish.IsNull && finish.Passed;
    }

    public override void UpgradeQueue()
    {
        var (slots, next) = (slotCount, NextSlotInfo);
        if (next == null || slots >= MaxSlotCount)
            Fail(QUEUE_SIZE_LIMIT);
        buySlots = (buySlots == -1 ? slots - BaseSlotCount : buySlots) + 1;
        Inventory.Instance.Spend(next.cost, new TransactionInfo(TransactionSource.FactorySlotPurchase, id, buySlots));
        ResizeQueue(slots + 1, GetUpgradedStorageCount());
    }

    /// <summary>Adds places at the end; never takes any away.</summary>
    public void ResizeQueue(int slots, int storage)
    {
        if (slots + storage > queue.Length)
            Array.Resize(ref queue, slots + storage);
    }

    /// <summary>Enlarges the shelf by one step, which is not counted yet.</summary>
    public void UpgradeStorage()
    {
        int slots = slotCount;
        var upgrade = data.upgrades!.GetUpgrade(RecipesUpgradeType.Storage)!;
        int steps = Recipes.InstanceReadonly.GetUpgradeSteps(data, upgrade.fileId);
        int current = upgrade.GetUpgraded(data.bufferStorage, steps);
        int next = upgrade.GetUpgraded(data.bufferStorage, steps + 1);
        if (next > data.MaxStorageCount)
            Fail(QUEUE_SIZE_LIMIT);

        CollapseAndApply();
        if (ready == current)
            StartNow();
        ResizeQueue(slots, next);
    }

    public bool CanUpgrade(RecipesUpgradeType type) =>
        data.upgrades?.GetUpgrade(type) is { } upgrade
        && Recipes.InstanceReadonly.GetUpgradeSteps(data, upgrade.fileId) < upgrade.MaxSteps;

    public bool HasAny(ItemData item) => AllPendingItems.Any(stack => stack.itemId == item.itemId);

    public bool HasReady(ItemData item) => AllReadyItems.Any(stack => stack.itemId == item.itemId);

    /// <summary>The factory as its screen shows it.</summary>
    public RecipesHostFactorySnapState SnapState()
    {
        Collapse();
        var shelf = new IdRecipeData?[GetUpgradedStorageCount()];
        for (int i = 0; i < shelf.Length && i < collapseReady; i++)
            shelf[i] = Snap(i);
        var waiting = new IdRecipeData?[slotCount];
        for (int i = 0; i < waiting.Length; i++)
            waiting[i] = Snap(collapseReady + i);
        return new(shelf, waiting, canUpgrade: slotCount < MaxSlotCount);
    }

    static bool IsTaken(IdFileId? entry) => entry is { fileId: not FileId.None };

    IdRecipeData? Snap(int index) => queue.At(index) is { } entry ? new(entry.id, RecipeFromSlot(index)) : null;

    IEnumerable<ItemStack> Rewards(IdFileId? entry) => data[entry!.fileId]?.rewards ?? [];

    /// <summary>Null for an empty place. What the configuration no longer knows is done at once, or it would halt the factory for ever.</summary>
    Timestamp FinishOf(int index, Timestamp started)
    {
        if (!IsTaken(queue.At(index)))
            return Timestamp.Null;
        return RecipeFromSlot(index) is { } recipe ? Recipes.InstanceReadonly.GetFinishTime(recipe, started) : started;
    }

    void TrackShelfToBarn(RecipeData? recipe)
    {
        if (recipe == null)
            return;
        var info = new TransactionInfo(TransactionSource.ShelfToBarn, recipe);
        foreach (var stack in recipe.rewards)
            if (stack.stackType == StackType.Item)
                AnalyticsEvent.Transaction(stack, info, Inventory.InstanceReadonly.Count(stack), TransactionType.BarnIncome).ServerTrack();
    }

    static Requirement? AcademyRequirement() =>
        CityData.Instance.GetFirstSceneId(GlobalConfigs.Instance.slots.academy) is var academy and not SceneId.None
            ? Requirement.CityBuildingUnlockedAndBuilt(academy)
            : null;
}
