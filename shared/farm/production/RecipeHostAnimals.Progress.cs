using Corvane.Modules;

namespace Corvane;

// Which animals have finished, and when the others will. The result depends on the game's clock, so it is calculated each time.
public sealed partial class RecipeHostAnimals
{
    public override bool Finished => FindFinishedSlot() >= 0;

    public bool AllActiveFinished => ActiveSlots.All(IsFinishedSlot);

    public override Timestamp FinishTime
    {
        get
        {
            var first = Timestamp.Null;
            foreach (var slot in slots)
            {
                var finish = GetFinishTime(slot);
                if (finish.IsActive && (first.IsNull || finish < first))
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

    /// <summary>Returns the time at which the recipe in the slot ends, or null if the slot is free.</summary>
    public Timestamp GetFinishTime(Slot slot) =>
        Recipe(slot) is { } recipe ? Recipes.InstanceReadonly.GetFinishTime(recipe, slot.start) : Timestamp.Null;

    public bool IsFinishedSlot(Slot slot) => GetFinishTime(slot) is { IsNull: false, Passed: true };

    public override bool IsFinishSlot(int slot) => IsFinishedSlot(GetSlot(slot));

    public override int FindFinishedSlot()
    {
        // A loop, because Array.FindIndex would allocate a delegate at each call.
        for (int i = 0; i < slots.Length; i++)
            if (IsFinishedSlot(slots[i]))
                return i;
        return -1;
    }

    /// <summary>Returns the recipe in a slot. Null if the slot is free, or if the game no longer has the recipe.</summary>
    RecipeData? Recipe(Slot slot) => slot.IsFree ? null : data[slot.recipe];

    IEnumerable<ItemStack> Rewards(Slot slot) => Recipe(slot)?.rewards ?? [];
}
