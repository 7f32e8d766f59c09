using Corvane.Modules;

namespace Corvane;

/// <summary>The production of a pen, in which each animal has one slot.</summary>
public sealed class RecipeHostAnimals : RecipeHost
{
    /// <summary>The stored slots. <see cref="slotCount"/> can be higher, if the configuration has given the pen more slots since.</summary>
    public Slot[] slots { get; internal set; } = [];

    public new AnimalsRecipesData data => (AnimalsRecipesData)base.data;

    /// <summary>The number and prices of slots in this pen. The player's second pen of the same kind can have other prices than the first.</summary>
    public AnimalsRecipesData.PerInstanceData InstanceData =>
        data.perInstanceData.GetClamped(PlayerMap.InstanceReadonly.objects.GetEntityOrder(sceneId))!;

    public override int BaseSlotCount => InstanceData.baseSlotCount;

    public override int MaxSlotCount => InstanceData.MaxSlotCount;

    public override int slotCount => Math.Max(slots.Length, BaseSlotCount);

    public override bool CanStart => FindFreeSlot() >= 0;

    public override bool IsEmpty => CountActive == 0;

    public override bool Finished => FindFinishedSlot() >= 0;

    public override Timestamp FinishTime
    {
        get
        {
            var first = Timestamp.Null;
            foreach (var slot in slots)
            {
                var finish = GetFinishTime(slot);
                if (!finish.IsNull && !finish.Passed && (first.IsNull || finish < first))
                    first = finish;
            }
            return first;
        }
    }

    public override IEnumerable<(RecipeData Recipe, Timestamp FinishTime)> RunningRecipes =>
        from slot in ActiveSlots
        let finish = GetFinishTime(slot)
        where finish.IsActive
        select (Recipe(slot)!, finish);

    public override IEnumerable<ItemStack> AllReadyItems => slots.Where(IsFinishedSlot).SelectMany(Rewards);

    public override IEnumerable<ItemStack> AllPendingItems => ActiveSlots.SelectMany(Rewards);

    public IEnumerable<Slot> EnumerableSlots => Enumerable.Range(0, slotCount).Select(GetSlot);

    public IEnumerable<Slot> ActiveSlots => slots.Where(slot => slot.recipe != FileId.None);

    public int CountActive => slots.Count(slot => slot.recipe != FileId.None);

    public bool AllActiveFinished => ActiveSlots.All(IsFinishedSlot);

    /// <summary>The price of the next slot, or <see cref="ItemStack.None"/> if the player has bought all slots.</summary>
    public ItemStack UpgradeCost => InstanceData.upgradeQueueCost.GetOrDefault(slotCount - BaseSlotCount, ItemStack.None);

    public Slot GetSlot(int index)
    {
        CheckSlot(index);
        return slots.At(index);
    }

    /// <summary>Returns the time at which the recipe in the slot ends, or null if the slot is free.</summary>
    public Timestamp GetFinishTime(Slot slot) =>
        Recipe(slot) is { } recipe ? Recipes.InstanceReadonly.GetFinishTime(recipe, slot.start) : Timestamp.Null;

    public bool IsFinishedSlot(Slot slot) => GetFinishTime(slot) is { IsNull: false, Passed: true };

    public override void Create(ItemId id, SceneId sceneId)
    {
        base.Create(id, sceneId);
        slots = new Slot[BaseSlotCount];
    }

    internal override void Repair() => slots ??= new Slot[BaseSlotCount];

    internal override void CorrectStartTimes(Func<Timestamp, Timestamp> correct)
    {
        for (int i = 0; i < slots.Length; i++)
            slots[i].start = correct(slots[i].start);
    }

    public override void AddRecipe(FileId recipeId, int slot)
    {
        if (slot == -1)
            Fail("No free slots");
        ref var free = ref At(slot);
        RecipesUtils.GenericStartRecipe(data[recipeId]!, ref free.recipe, ref free.start);
    }

    public override bool PrepareCollect(int slot, int cash)
    {
        ref var animal = ref At(slot);
        // In the first tutorial, speeding up and collecting are separate steps.
        bool speedupOnly = Tutorial.InstanceReadonly.InProgress(TutorialId.FirstStartCowshed);
        return RecipesUtils.GenericCollectRecipe(data, ref animal.recipe, ref animal.start, GetFinishTime(animal), cash, speedupOnly);
    }

    public override RecipeData? RecipeFromSlot(int slot) => Recipe(GetSlot(slot));

    public override bool IsFinishSlot(int slot) => IsFinishedSlot(GetSlot(slot));

    public override void UpgradeQueue()
    {
        if (!data.SlotRequirements.Satisfied())
            Fail("Slot has requirements");
        var cost = UpgradeCost;
        if (!cost.exists)
            Fail(QUEUE_SIZE_LIMIT);
        Inventory.Instance.Spend(cost, new TransactionInfo(TransactionSource.RecipeQueueUpgrade, id));
        Resize(slotCount + 1);
    }

    public override int FindFinishedSlot()
    {
        // Array.FindIndex would allocate a delegate at each call.
        for (int i = 0; i < slots.Length; i++)
            if (IsFinishedSlot(slots[i]))
                return i;
        return -1;
    }

    public override int FindFreeSlot()
    {
        int free = Array.FindIndex(slots, slot => slot.recipe == FileId.None);
        return free < 0 && slots.Length < slotCount ? slots.Length : free;
    }

    RecipeData? Recipe(Slot slot) => slot.recipe == FileId.None ? null : data[slot.recipe];

    IEnumerable<ItemStack> Rewards(Slot slot) => Recipe(slot)?.rewards ?? [];

    void CheckSlot(int index)
    {
        if (index < 0 || index >= slotCount)
            Fail($"The slot index {index} is outside the range from 0 to {slotCount - 1}");
    }

    /// <summary>Returns a slot for writing. Stores missing slots in the profile, so only requests may call it.</summary>
    ref Slot At(int index)
    {
        CheckSlot(index);
        Resize(slotCount);
        return ref slots[index];
    }

    void Resize(int count)
    {
        if (count > slots.Length)
            slots = [.. slots, .. new Slot[count - slots.Length]];
    }

    [SharedSerializable]
    public struct Slot
    {
        /// <summary>The recipe with which the animal was fed, or <see cref="FileId.None"/> if the slot is free.</summary>
        public FileId recipe;

        public Timestamp start;
    }
}
