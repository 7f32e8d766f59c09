namespace Corvane;

/// <summary>An obstacle that isn't cleared yet because the player has paid only a part of its price.</summary>
[SharedSerializable]
public sealed class PartialObstacle
{
    public int energySpent { get; internal set; }

    /// <summary>The part of the obstacle's reward that the player has already received.</summary>
    public List<ItemStack> awardsTaken { get; internal set; } = [];

    /// <summary>Takes a share of the reward, rounded down. At least one piece of each item is kept for the last payment.</summary>
    /// <param name="reward">The whole reward of the obstacle.</param>
    /// <param name="share">The share, from 0 to 1.</param>
    /// <returns>What the caller must give to the player.</returns>
    internal List<ItemStack> TakeShare(ItemStack[] reward, float share)
    {
        var taken = new List<ItemStack>();
        foreach (var stack in reward)
        {
            int amount = (int)MathF.Floor(share * stack.amount);
            if (amount <= 0 || amount >= GetRest(stack).amount)
                continue;
            taken.Add(stack.WithAmount(amount));
            awardsTaken.Add(stack.WithAmount(amount));
        }
        awardsTaken = [.. awardsTaken.Group()];
        return taken;
    }

    /// <summary>Returns what is left of one stack of the reward.</summary>
    internal ItemStack GetRest(ItemStack reward) => reward.WithAmount(reward.amount - awardsTaken.Find(taken => taken.EqualsType(reward)).amount);

    internal void Repair() => awardsTaken ??= [];
}
