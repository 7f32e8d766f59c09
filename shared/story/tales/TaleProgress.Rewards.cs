using Corvane.Modules;

namespace Corvane;

// The items of the tale. Orders give cost items, with which the player pays for actions. Actions give reward items, which bring one chest after another.
// Example for the three amounts of reward items: the player has 5, can collect 2 for completed actions, and will get 3 for the paid actions that are left.
// Then the current amount is 5, the earned amount is 7, and the sure amount is 10.
public sealed partial class TaleProgress
{
    /// <summary>The number of reward items in the wallet, which is the tale's progress.</summary>
    public int CurrentRewardAmount => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.rewardItem!, 1));

    /// <summary>The number of reward items, including those for completed actions that the player hasn't collected yet.</summary>
    public int EarnedRewardAmount => CurrentRewardAmount + actions.Values.Where(action => action.CanClaimReward).Sum(action => action.RewardAmount);

    /// <summary>The number of reward items that the player will have at the end even if all timed actions expire.</summary>
    int SureRewardAmount => EarnedRewardAmount + PaidActionsLeft.Sum(action => action.RewardAmount);

    /// <summary>The first chest that the player hasn't received yet, with the progress that it requires. Null after the last one.</summary>
    TaleData.ProgressReward? NextReward => id.rewards.At(rewards); // The property "rewards" is the number of received chests.

    public bool ReceivedLastReward => NextReward is null;

    /// <summary>Whether the player will get the last chest even without further timed actions.</summary>
    public bool IsLastRewardSure => ReceivedLastReward || SureRewardAmount >= id.TotalRewardAmount;

    /// <summary>The number of items that the player still lacks to pay for all remaining paid actions.</summary>
    public int MissingCostAmount =>
        Math.Max(0, PaidActionsLeft.Sum(action => action.costAmount) - Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.costItem!, 1)));

    /// <summary>Returns the amount of <see cref="TaleData.costItem"/> that an order gives besides its own reward. Empty if the player needs no more.</summary>
    /// <param name="orderExp">The experience in the order's own reward.</param>
    public ItemStack GetOrderReward(int orderExp)
    {
        int missing = MissingCostAmount;
        if (missing == 0)
            return ItemStack.None;
        int amount = id.orderExpPerItem > 0 ? IntMath.Truncate(MathF.Round((float)orderExp / id.orderExpPerItem)) : 1;
        return ItemStack.SpecialItem(id.costItem!, Math.Clamp(amount, 1, missing));
    }

    /// <summary>Returns the next chest if the tale's progress is high enough for it, otherwise null.</summary>
    public FixedChest? GetProgressReward() => NextReward is { } next && CurrentRewardAmount >= next.amount ? next.reward : null;

    /// <summary>Gives the player all chests that the tale's progress has reached.</summary>
    /// <param name="info">The reason, for analytics.</param>
    /// <param name="openChest">Whether to give the contents of the chests. Otherwise, the player receives the chests and opens them later.</param>
    public void ClaimRewards(TransactionInfo info, bool openChest)
    {
        while (GetProgressReward() is { } chest)
        {
            ItemStack[] items = openChest ? chest.rewards : [ItemStack.Chest(chest, 1)];
            Inventory.Instance.Award(items, checkStorage: false, info);
            rewards++; // The next chest can be due, too.
        }
    }

    /// <summary>Gives the player the reward items of all completed actions.</summary>
    /// <returns>The actions for which the player received reward items.</returns>
    internal List<TaleActionData> ClaimActionRewards()
    {
        var rewarded = new List<TaleActionData>();
        foreach (var record in actions.Values.Where(record => record.CanClaimReward))
        {
            var action = record.actionData;
            Inventory.Instance.Award(action.Reward, new TransactionInfo(TransactionSource.TaleActionReward, action));
            // Only paid actions have a question. Answering it with yes brings an additional reward.
            if (record.choiceResult && action is DefaultTaleActionData paid)
                Inventory.Instance.Award(paid.ChoiceReward, new TransactionInfo(TransactionSource.TaleActionChoice, action));
            record.flags |= TaleActionProgress.Flags.Rewarded;
            rewarded.Add(action);
        }
        return rewarded;
    }
}
