using Corvane.Modules;

namespace Corvane.Gui.Farm;

/// <summary>One place of an animal house, to look at.</summary>
/// <param name="host">The house.</param>
/// <param name="slotId">The place.</param>
/// <param name="callback">Gets the place when the player wants what is there; true to have it before it is done.</param>
public readonly record struct RecipeAnimationSlot(RecipeHostAnimals host, int slotId, Action<int, bool> callback)
{
    public bool NeedBuySlot => slotId >= host.slotCount;

    /// <summary>Null where no animal eats.</summary>
    public RecipeData? Recipe => NeedBuySlot ? null : host.RecipeFromSlot(slotId);

    public Duration Duration => Recipe is { } recipe ? Recipes.InstanceReadonly.GetDuration(recipe, host.GetSlot(slotId).start) : Duration.Zero;

    public Timestamp FinishTime => Recipe == null ? Timestamp.Null : host.GetSlot(slotId).start + Duration;

    public bool Finished => Recipe != null && FinishTime.Passed;
}
