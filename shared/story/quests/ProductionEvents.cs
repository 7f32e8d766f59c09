namespace Corvane;

/// <summary>Raised when the player has started a recipe, <c>count</c> times at once.</summary>
public readonly record struct StartRecipeEvent(RecipeData recipe, int count) : IServerEvent;

/// <summary>Raised when the player has collected the products of recipes.</summary>
public readonly record struct CollectRecipesEvent(RecipeData[] recipes) : IServerEvent;

/// <summary>Raised when the player has bought an upgrade for a factory.</summary>
public readonly record struct UpgradeRecipesEvent : IServerEvent;
