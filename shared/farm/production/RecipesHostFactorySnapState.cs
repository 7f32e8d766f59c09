namespace Corvane;

/// <summary>A factory at one moment.</summary>
/// <param name="readyBuffer">One entry for each place on the shelf; null where it is free.</param>
/// <param name="queue">One entry for each place of the queue, the good in production first; null where it is free.</param>
/// <param name="canUpgrade">More places can be bought.</param>
public sealed record RecipesHostFactorySnapState(IdRecipeData?[] readyBuffer, IdRecipeData?[] queue, bool canUpgrade);
