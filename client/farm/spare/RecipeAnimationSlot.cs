using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>The state of one slot in a pen, for display.</summary>
/// <param name="host">The production of the pen.</param>
/// <param name="callback">Called when the player wants the product, with the slot's index and whether the player pays diamonds to finish it first.</param>
public readonly record struct RecipeAnimationSlot(RecipeHostAnimals host, int slotId, Action<int, bool> callback) : ISpeedable
{
    public bool NeedBuySlot => slotId >= host.slotCount;

    /// <summary>The recipe in the slot. Null if the animal is hungry, or if the player hasn't bought the slot.</summary>
    public RecipeData? Recipe => NeedBuySlot ? null : host.RecipeFromSlot(slotId);

    public Duration Duration => Recipe is { } recipe ? Recipes.InstanceReadonly.GetDuration(recipe, host.GetSlot(slotId).start) : Duration.Zero;
    public Timestamp FinishTime => Recipe == null ? Timestamp.Null : host.GetSlot(slotId).start + Duration;
    public bool Finished => Recipe != null && FinishTime.Passed;

    public void Collect() => callback(slotId, false);
    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(FinishTime);

    public Task<bool> DoSpeedup()
    {
        callback(slotId, true);
        return Task.FromResult(true);
    }
}
