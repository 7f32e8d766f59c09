namespace Corvane;

/// <summary>The price of one more place in a factory's queue.</summary>
public class RecipesSlotData
{
    public ItemStack[] cost = [];
}
