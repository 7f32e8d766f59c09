using System.Text.RegularExpressions;
using Corvane.Modules;

namespace Corvane;

/// <summary>What things cost in cash, how waiting times are bought off, and small tools that many rules share.</summary>
public static partial class SharedUtils
{
    /// <summary>The price of what is not for sale.</summary>
    public const int NotForSale = int.MaxValue;

    /// <summary>The cash value of a stack; <see cref="NotForSale"/> for what has none.</summary>
    public static int GetCashCost(ItemStack stack) => stack.stackType switch
    {
        StackType.Currency => ItemsMap.Instance.Exchange(stack.currencyType)?.GetCashCost(stack.amount) ?? NotForSale,
        StackType.Item => WalletMath.Saturate((long)MathF.Ceiling(stack.item!.cashCost * stack.amount)),
        StackType.BlastExpendableItem => WalletMath.Multiply(stack.BlastExpendableItem.cashCost, stack.amount),
        StackType.EventCostItem => EventCostItemAmount.GetExchangeInfo(stack.eventCostItem)?.GetCashCost(stack.amount) ?? NotForSale,
        _ => NotForSale,
    };

    public static int GetCashCost(IEnumerable<ItemStack> stacks) =>
        WalletMath.Saturate(stacks.Sum(stack => (long)GetCashCost(stack)));

    /// <summary>Blast energy can be paid with tickets; nothing else can.</summary>
    public static ItemStack GetTicketCost(ItemStack stack) => stack.IsCurrency(CurrencyType.BlastEnergy)
        ? ItemStack.Ticket(BlastData.EnergyTicketId, stack.amount)
        : ItemStack.None;

    public static int GetCurrentCount(ItemStack stack) => Inventory.InstanceReadonly.Count(stack);

    /// <summary>What the player lacks of each stack.</summary>
    public static IEnumerable<ItemStack> GetMissingItems(IEnumerable<ItemStack> stacks) => stacks
        .Select(stack => stack.WithAmount(Math.Max(stack.amount - GetCurrentCount(stack), 0)))
        .Where(stack => stack.exists);

    public static int GetMissingCashCost(IEnumerable<ItemStack> stacks) => GetCashCost(GetMissingItems(stacks));

    public static bool IsAnyExists(IEnumerable<ItemStack>? stacks) => stacks?.Any(stack => stack.exists) ?? false;

    public static bool IsEmpty(IEnumerable<ItemStack>? stacks) => !IsAnyExists(stacks);

    /// <summary>The price of ending a wait at once.</summary>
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

    /// <summary>Pays for ending a wait.</summary>
    /// <param name="endTime">The end of the wait.</param>
    /// <param name="cash">The price that the player was shown. It is taken whole, even if the price has fallen since.</param>
    /// <param name="info">Why.</param>
    /// <param name="type">Which prices hold.</param>
    /// <returns>False when the offer is too low; then nothing is paid.</returns>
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

    /// <summary>An empty chain of requirements: nothing stands in the way.</summary>
    public static bool Satisfied(this Requirement? requirement) => requirement == null;

    public static void MustBeSatisfied(Requirement? requirement)
    {
        if (!Satisfied(requirement))
            RequestBase.Fail("Requirements not met: " + requirement);
    }

    /// <summary>A new object of a class that is only known by its type.</summary>
    public static object New(Type type) => Activator.CreateInstance(type, nonPublic: true)!;

    /// <summary>Replaces whatever is not a letter, a digit or an underscore.</summary>
    public static string ToSlug(string text, string replacement = "") => NonWord().Replace(text, replacement);

    /// <summary>Stores don't allow blanks in product ids.</summary>
    public static void MakeIAPValid(ref string productId) => productId = Blanks().Replace(productId, "");

    /// <summary>The first lines of a stack trace, without those of the framework unless there are no others.</summary>
    public static string GetStackTrace(Exception exception, int maxFrames = 10)
    {
        string trace = exception.StackTrace ?? "";
        string[] lines = [.. trace.Split('\n').Where(line => !FrameworkLine().IsMatch(line.Trim())).Take(maxFrames)];
        return lines.Length == 0 ? trace : string.Join('\n', lines);
    }

    [GeneratedRegex(@"\W+")]
    private static partial Regex NonWord();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();

    [GeneratedRegex(@"\bSystem\.|---")]
    private static partial Regex FrameworkLine();
}
