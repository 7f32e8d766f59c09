namespace Corvane;

/// <summary>An obstacle that isn't cleared yet because the player has paid only a part of its energy.</summary>
[SharedSerializable]
public sealed class PartialObstacle
{
    /// <summary>The sum of all energy that the player has paid for the obstacle so far.</summary>
    public int energySpent { get; internal set; }

    /// <summary>The part of the obstacle's reward that the player has already received.</summary>
    public List<ItemStack> awardsTaken { get; internal set; } = [];

    /// <summary>Records a payment that doesn't clear the obstacle yet.</summary>
    /// <returns>The same share of the reward, rounded down, which the caller must give to the player.</returns>
    internal List<ItemStack> AddPayment(int energy, ExpeditionObstacleData obstacle)
    {
        energySpent += energy;
        float share = (float)energy / obstacle.EnergyCost.amount;
        var received = new List<ItemStack>();
        foreach (var stack in obstacle.reward)
        {
            int amount = (int)MathF.Floor(share * stack.amount);
            // If an update has raised the price or lowered the reward since an earlier payment, too little may be left. The last payment then brings it.
            if (amount <= 0 || amount >= GetRest(stack).amount)
                continue;
            received.Add(stack.WithAmount(amount));
            awardsTaken.Add(stack.WithAmount(amount));
        }
        awardsTaken = [.. awardsTaken.Group()];
        return received;
    }

    /// <summary>Returns what the player hasn't received yet of one stack of the obstacle's reward.</summary>
    internal ItemStack GetRest(ItemStack reward)
    {
        var taken = awardsTaken.Find(stack => stack.EqualsType(reward));
        return reward.WithAmount(reward.amount - taken.amount);
    }
}
