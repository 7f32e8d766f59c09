using Corvane.Modules;

namespace Corvane;

/// <summary>An animal house with a slot for each animal.</summary>
public sealed class RecipeHostAnimals : RecipeHost
{
    /// <summary>Those that were stored. The configuration may have given the house more since: <see cref="slotCount"/> has all of them.</summary>
    public Slot[] slots { get; internal set; } = [];

    public new AnimalsRecipesData data => (AnimalsRecipesData)base.data;

    /// <summary>The first house of a kind has other slots and prices than the second.</summary>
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

    public override IEnumerable<ItemStack> AllReadyItems => slots.Where(IsFinishedSlot).SelectMany(Rewards);

    public override IEnumerable<ItemStack> AllPendingItems => ActiveSlots.SelectMany(Rewards);

    public IEnumerable<Slot> EnumerableSlots => Enumerable.Range(0, slotCount).Select(GetSlot);

    public IEnumerable<Slot> ActiveSlots => slots.Where(slot => slot.recipe != FileId.None);

    public int CountActive => slots.Count(slot => slot.recipe != FileId.None);

    public bool AllActiveFinished => ActiveSlots.All(IsFinishedSlot);

    /// <summary>The price of the next slot; it doesn't exist when all are bought.</summary>
    public ItemStack UpgradeCost => InstanceData.upgradeQueueCost.GetOrDefault(slotCount - BaseSlotCount, ItemStack.None);

    public Slot GetSlot(int index)
    {
        CheckSlot(index);
        return slots.At(index);
    }

    /// <summary>Null for a free slot.</summary>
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
        // The first tutorial shows how to speed up and how to collect as two steps.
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
        // Asked for in every frame: a delegate of this object would be made each time.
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
            Fail($"No slot {index}");
    }

    /// <summary>For requests alone: one that was never stored is added.</summary>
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
        /// <summary>None when the animal is not being fed.</summary>
        public FileId recipe;

        public Timestamp start;
    }
}
