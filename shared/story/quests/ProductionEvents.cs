namespace Corvane;

/// <summary>A recipe was started that many times.</summary>
public readonly record struct StartRecipeEvent(RecipeData recipe, int count) : IServerEvent;

/// <summary>The recipes were collected.</summary>
public readonly record struct CollectRecipesEvent(RecipeData[] recipes) : IServerEvent;

/// <summary>A factory's recipes were upgraded.</summary>
public readonly record struct UpgradeRecipesEvent : IServerEvent;
