namespace Corvane;

/// <summary>The state of a factory at one moment, for its panel.</summary>
/// <param name="readyBuffer">The products on the shelf. Free slots are null.</param>
/// <param name="queue">The recipe in production, followed by the waiting recipes. Free slots are null or have no recipe.</param>
/// <param name="canUpgrade">Whether the player can buy more queue slots.</param>
public sealed record RecipesHostFactorySnapState(IdRecipeData?[] readyBuffer, IdRecipeData?[] queue, bool canUpgrade);
