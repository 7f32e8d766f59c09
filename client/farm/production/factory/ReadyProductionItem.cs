namespace Corvane.Gui.Farm;

/// <summary>A slot on the shelf of a factory.</summary>
/// <param name="Recipe">The recipe whose product is in the slot, or null if the slot is free.</param>
/// <param name="SlotId">The index of the slot in the factory's production.</param>
/// <param name="IsHidden">Whether the product is invisible, because it is still flying from the machine or the player has just taken it.</param>
public sealed record ReadyProductionItem(RecipeData? Recipe, int SlotId, bool IsHidden);
