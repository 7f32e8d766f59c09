namespace Corvane;

/// <summary>An obstacle on the map of an expedition, such as reeds. The player pays to clear it, and gets a reward.</summary>
/// <remarks>A player with too little energy can pay a part of it, and the rest later: see <see cref="PartialObstacle"/>.</remarks>
public class ExpeditionObstacleData : ExpeditionEntityData
{
    /// <summary>The price. It contains at most one stack of expedition energy, and can also contain items.</summary>
    public ItemStack[] cost = [];

    /// <summary>What the player gets for the whole price. For a part of the energy, the player gets the same share of the reward.</summary>
    public ItemStack[] reward = [];

    /// <summary>The time that it takes to clear the obstacle, in seconds.</summary>
    public float demolishTime = 1;

    public string AnalyticsCaption => name;

    /// <summary>The energy that the whole obstacle costs. The amount is 0 if it costs only items.</summary>
    public ItemStack EnergyCost => ItemStack.ExpeditionEnergy(cost.Where(IsEnergy).Sum(stack => stack.amount));

    public IEnumerable<ItemStack> CostExceptEnergy => cost.Where(stack => stack.exists && !IsEnergy(stack));

    /// <summary>Returns the part of the price that the player still has to pay. If all energy is paid, its stack stays, with the amount 0.</summary>
    /// <param name="energySpent">The energy that the player has already paid for the obstacle.</param>
    public IEnumerable<ItemStack> GetCost(int energySpent) => cost.Where(stack => stack.exists)
        .Select(stack => IsEnergy(stack) ? stack.WithAmount(Math.Max(stack.amount - energySpent, 0)) : stack);

    static bool IsEnergy(ItemStack stack) => stack.exists && stack.IsCurrency(CurrencyType.ExpeditionEnergy);
}
