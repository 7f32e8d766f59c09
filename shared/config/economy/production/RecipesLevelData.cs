/*
 * Holds the price of one upgrade level of a factory.
 */
namespace Corvane;

public class RecipesLevelData
{
    public ItemStack[] cost = [];
}
