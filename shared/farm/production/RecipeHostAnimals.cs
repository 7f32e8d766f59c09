using Corvane.Modules;

namespace Corvane;

/// <summary>The production of a pen, in which each animal has one slot.</summary>
/// <remarks>This file contains the slots, and what requests do with them. RecipeHostAnimals.Progress.cs calculates which animals have finished.</remarks>
public sealed partial class RecipeHostAnimals : RecipeHost
{
    /// <summary>The stored slots. If a new version of the game gives the pen more slots, they are free, and stored with the next change of a slot.</summary>
    public Slot[] slots { get; internal set; } = [];

    public new AnimalsRecipesData data => (AnimalsRecipesData)base.data;

    /// <summary>The number and prices of slots in this pen. The player's second pen of the same kind can have other prices than the first.</summary>
    public AnimalsRecipesData.PerInstanceData InstanceData =>
        data.perInstanceData.GetClamped(PlayerMap.InstanceReadonly.objects.GetEntityOrder(sceneId))!;

    public override int BaseSlotCount => InstanceData.baseSlotCount;

    public override int MaxSlotCount => InstanceData.MaxSlotCount;

    public override int slotCount => Math.Max(slots.Length, BaseSlotCount);

    /// <summary>The price of the next slot, or <see cref="ItemStack.None"/> if the player has bought all slots.</summary>
    public ItemStack UpgradeCost => InstanceData.upgradeQueueCost.GetOrDefault(slotCount - BaseSlotCount, ItemStack.None);

    public override bool CanStart => FindFreeSlot() >= 0;

    public override bool IsEmpty => CountActive == 0;

    // Doesn't use ActiveSlots, which would allocate memory at each call.
    public int CountActive => slots.Count(slot => !slot.IsFree);

    public IEnumerable<Slot> ActiveSlots => slots.Where(slot => !slot.IsFree);

    /// <summary>All slots of the pen, including free ones that aren't stored yet.</summary>
    public IEnumerable<Slot> EnumerableSlots => Enumerable.Range(0, slotCount).Select(GetSlot);

    public override void Create(ItemId id, SceneId sceneId)
    {
        base.Create(id, sceneId);
        slots = new Slot[BaseSlotCount];
    }

    // The slots can be null in a damaged profile.
    internal override void Repair() => slots ??= new Slot[BaseSlotCount];

    internal override void CorrectStartTimes(Func<Timestamp, Timestamp> correct)
    {
        for (int i = 0; i < slots.Length; i++)
            slots[i].start = correct(slots[i].start);
    }

    public Slot GetSlot(int index)
    {
        CheckSlot(index);
        // At returns a free slot if this one isn't stored yet.
        return slots.At(index);
    }

    public override RecipeData? RecipeFromSlot(int slot) => Recipe(GetSlot(slot));

    public override int FindFreeSlot()
    {
        int free = Array.FindIndex(slots, slot => slot.IsFree);
        if (free >= 0)
            return free;
        bool hasUnstoredSlot = slots.Length < slotCount;
        return hasUnstoredSlot ? slots.Length : -1;
    }

    public override void AddRecipe(FileId recipeId, int slot)
    {
        if (slot == -1)
            Fail("No free slots");
        ref var free = ref GetStoredSlot(slot);
        RecipesUtils.GenericStartRecipe(data[recipeId]!, ref free.recipe, ref free.start);
    }

    public override bool PrepareCollect(int slot, int cash)
    {
        ref var animal = ref GetStoredSlot(slot);
        // In this tutorial, speeding up and collecting are separate steps.
        bool speedupOnly = Tutorial.InstanceReadonly.InProgress(TutorialId.FirstStartCowshed);
        return RecipesUtils.GenericCollectRecipe(data, ref animal.recipe, ref animal.start, GetFinishTime(animal), cash, speedupOnly);
    }

    public override void UpgradeQueue()
    {
        if (!data.SlotRequirements.Satisfied())
            Fail("Slot has requirements");
        var cost = UpgradeCost;
        if (!cost.exists)
            Fail(QUEUE_SIZE_LIMIT);
        Inventory.Instance.Spend(cost, new TransactionInfo(TransactionSource.RecipeQueueUpgrade, id));
        GrowTo(slotCount + 1);
    }

    /// <summary>Returns a slot that the caller can change. Only requests may call this method, because it stores missing slots.</summary>
    ref Slot GetStoredSlot(int index)
    {
        CheckSlot(index);
        GrowTo(slotCount);
        return ref slots[index];
    }

    /// <summary>Adds free slots until this many are stored.</summary>
    void GrowTo(int count)
    {
        if (count > slots.Length)
            slots = [.. slots, .. new Slot[count - slots.Length]];
    }

    void CheckSlot(int index)
    {
        if (index < 0 || index >= slotCount)
            Fail($"The slot index {index} is outside the range from 0 to {slotCount - 1}");
    }

    [SharedSerializable]
    public struct Slot
    {
        /// <summary>The recipe with which the animal was fed, or <see cref="FileId.None"/> if the slot is free.</summary>
        public FileId recipe;

        /// <summary>The time at which the animal was fed. With null, the recipe counts as finished.</summary>
        public Timestamp start;

        public readonly bool IsFree => recipe == FileId.None;
    }
}
