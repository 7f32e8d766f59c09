namespace Corvane;

/// <summary>A field.</summary>
public sealed class RecipeHostFarm : RecipeHostSingle;
