using Corvane.Modules;

namespace Corvane;

// The items of the tale. Orders give cost items, with which the player pays for actions. Actions give reward items, which open one chest after another.
// The property "rewards" in the main part of this class is the number of chests that the player has received.
public sealed partial class TaleProgress
{
    /// <summary>The number of reward items in the wallet, which is the tale's progress.</summary>
    public int CurrentRewardAmount => Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(id.rewardItem!, 1));

    /// <summary>The number of reward items, including those for completed actions that the player hasn't collected yet.</summary>
    public int EarnedRewardAmount => CurrentRewardAmount + actions.Values.Where(action => action.CanClaimReward).Sum(action => action.RewardAmount);

    /// <summary>The number of reward items that the player will have at the end even if all timed actions expire.</summary>
    int SureRewardAmount => EarnedRewardAmount + PaidActionsLeft.Sum(action => action.RewardAmount);

    public bool ReceivedLastReward => rewards >= id.rewards.Length;

    /// <summary>Whether the player will get the last chest even without further timed actions.</summary>
    public bool IsLastRewardSure => ReceivedLastReward || SureRewardAmount >= id.TotalRewardAmount;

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
    public FixedChest? GetProgressReward()
    {
        bool isDue = !ReceivedLastReward && CurrentRewardAmount >= id.rewards[rewards].amount;
        return isDue ? id.rewards[rewards].reward : null;
    }

    /// <summary>Gives the player all chests that the tale's progress has reached.</summary>
    /// <param name="info">The reason, for analytics.</param>
    /// <param name="openChest">Whether to give the contents of the chests. Otherwise, the player receives the chests and opens them later.</param>
    public void ClaimRewards(TransactionInfo info, bool openChest)
    {
        while (GetProgressReward() is { } chest)
        {
            Inventory.Instance.Award(openChest ? chest.rewards : [ItemStack.Chest(chest, 1)], checkStorage: false, info);
            rewards++;
        }
    }

    /// <summary>Gives the player the reward items of all completed actions.</summary>
    /// <returns>The actions for which the player received reward items.</returns>
    internal List<TaleActionData> ClaimActionRewards()
    {
        var rewarded = new List<TaleActionData>();
        foreach (var record in actions.Values)
        {
            var action = record.actionData;
            if (!record.CanClaimReward)
                continue;
            Inventory.Instance.Award(action.Reward, new TransactionInfo(TransactionSource.TaleActionReward, action));
            if (record.choiceResult && action is DefaultTaleActionData paid)
                Inventory.Instance.Award(paid.ChoiceReward, new TransactionInfo(TransactionSource.TaleActionChoice, action));
            record.flags |= TaleActionProgress.Flags.Rewarded;
            rewarded.Add(action);
        }
        return rewarded;
    }
}
