namespace Corvane.Gui.Farm;

/// <summary>A place of a factory's shelf.</summary>
/// <param name="Recipe">What lies there; null when it is free.</param>
/// <param name="SlotId">Its place in the factory's queue.</param>
/// <param name="IsHidden">It is still on its way from the machine, or was just taken.</param>
public sealed record ReadyProductionItem(RecipeData? Recipe, int SlotId, bool IsHidden);
