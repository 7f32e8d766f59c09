using Corvane.Modules;

namespace Corvane;

// Prices in diamonds, for stacks and for ending waiting times.
public static partial class SharedUtils
{
    /// <summary>The price of things that can't be bought.</summary>
    public const int NotForSale = int.MaxValue;

    /// <summary>Returns the price of a stack in diamonds, or <see cref="NotForSale"/>. Throws if a currency is only sold in packs of other sizes.</summary>
    public static int GetCashCost(ItemStack stack) => stack.stackType switch
    {
        StackType.Currency => ItemsMap.Instance.Exchange(stack.currencyType)?.GetCashCost(stack.amount) ?? NotForSale,
        StackType.Item => WalletMath.Saturate((long)MathF.Ceiling(stack.item!.cashCost * stack.amount)),
        StackType.BlastExpendableItem => WalletMath.Multiply(stack.BlastExpendableItem.cashCost, stack.amount),
        StackType.EventCostItem => EventCostItemAmount.GetExchangeInfo(stack.eventCostItem)?.GetCashCost(stack.amount) ?? NotForSale,
        _ => NotForSale,
    };

    /// <summary>Returns the total amount of a currency.</summary>
    public static int Sum(this IEnumerable<ItemStack> stacks, CurrencyType currency) =>
        WalletMath.Saturate(stacks.Where(stack => stack.IsCurrency(currency)).Sum(stack => (long)stack.amount));

    public static int GetCashCost(IEnumerable<ItemStack> stacks) =>
        WalletMath.Saturate(stacks.Sum(stack => (long)GetCashCost(stack)));

    /// <summary>Returns the price in tickets. Only energy for the sorting yard has one: for other stacks, returns <see cref="ItemStack.None"/>.</summary>
    public static ItemStack GetTicketCost(ItemStack stack) => stack.IsCurrency(CurrencyType.BlastEnergy)
        ? ItemStack.Ticket(BlastData.EnergyTicketId, stack.amount)
        : ItemStack.None;

    public static int GetCurrentCount(ItemStack stack) => Inventory.InstanceReadonly.Count(stack);

    /// <summary>Returns the amount of each stack that the player lacks. Stacks that the player has in full are left out.</summary>
    public static IEnumerable<ItemStack> GetMissingItems(IEnumerable<ItemStack> stacks) => stacks
        .Select(stack => stack.WithAmount(Math.Max(stack.amount - GetCurrentCount(stack), 0)))
        .Where(stack => stack.exists);

    public static int GetMissingCashCost(IEnumerable<ItemStack> stacks) => GetCashCost(GetMissingItems(stacks));

    /// <summary>Returns the price in diamonds for ending a waiting time now.</summary>
    public static int GetSpeedupCashCost(Timestamp endTime, SpeedupType type = SpeedupType.Default)
    {
        if (endTime.Passed)
            return 0;
        if (Tutorial.InstanceReadonly.TryGetSpeedupCost(endTime, out int tutorialCost))
            return Math.Max(tutorialCost, 0);

        var left = endTime.TimeLeft;
        var costs = GlobalConfigs.Instance.GetSpeedupCosts(type);
        foreach (var cost in costs)
            if (cost.timeLeft >= left)
                return cost.cash;
        return costs[^1].cash;
    }

    /// <summary>Takes the diamonds for ending a waiting time. The caller must end the wait itself.</summary>
    /// <param name="endTime">The end of the waiting time.</param>
    /// <param name="cash">The price that the player was shown. It is taken even if the price has dropped since. Ignored if a tutorial sets the price.</param>
    /// <param name="info">The purpose of the payment, for analytics.</param>
    /// <param name="type">The price list to use.</param>
    /// <returns>False if <paramref name="cash"/> is too low, so that nothing was taken.</returns>
    public static bool TrySpeedup(Timestamp endTime, int cash, TransactionInfo info, SpeedupType type = SpeedupType.Default)
    {
        if (endTime.Passed)
            return true;

        if (Tutorial.InstanceReadonly.TryGetSpeedupCost(endTime, out int tutorialCost))
            cash = tutorialCost;
        else if (cash < GetSpeedupCashCost(endTime, type))
            return false;

        if (cash > 0)
            Inventory.Instance.SpendCash(cash, info);
        Tutorial.UseSpeedup(endTime);
        return true;
    }
}
