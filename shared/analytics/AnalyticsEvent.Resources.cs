/*
 * Builds the event that reports one change to the amount of an item or currency, and works out the
 * resource type under which a stack is reported. Transaction gets that type and the item id from
 * GetStackData, which asks the GetResourceType overload for stacks. That one hands currencies on
 * to the overload for CurrencyType.
 */
namespace Corvane;

// Analytics events about items and currencies that the player gains or spends.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent Transaction(ItemStack stack, TransactionInfo info, int amountAfter, TransactionType type)
    {
        // Any type without its own case here, including one added later, is reported as Income.
        var action = type switch
        {
            TransactionType.Outcome => ActionType.Outcome,
            TransactionType.BarnIncome => ActionType.BarnIncome,
            _ => ActionType.Income,
        };
        var result = new AnalyticsEvent(Type.Resource, action, info.Location);
        GetStackData(stack, out var resource, out string? itemId);
        result.AddData("resource_type", resource);
        result.AddData("item_id", itemId);
        result.AddData("amount", stack.amount);
        result.AddData("amount_after", amountAfter);
        result.AddData("source", info.source);
        if (info.id is { } id)
            result.AddData("source_id", id);
        if (info.fid is { } fileId)
            result.AddData("source_extra", fileId);
        // The client only predicts changes, so it has no transaction id.
        if (Profile.current is ServerProfile server)
            result.AddData("transaction_id", server.TransactionId);
        result.AddData("details", info.details);
        return result;
    }

    public static void GetStackData(ItemStack stack, out ResourceType? resource, out string? itemId)
    {
        resource = GetResourceType(stack);
        // Null for a stack that isn't an item, so only the resource type then tells what changed.
        itemId = stack.IsAnyItem ? stack.itemId.ToKeyString() : null;
    }

    /// <summary>
    /// Null means that the currency has no case here. Transaction still creates the event then.
    /// </summary>
    public static ResourceType? GetResourceType(CurrencyType currency) => currency switch
    {
        CurrencyType.Cash => ResourceType.Cash,
        CurrencyType.Money => ResourceType.Money,
        CurrencyType.BlastEnergy => ResourceType.BlastEnergy,
        CurrencyType.StoryPoints => ResourceType.StoryPoints,
        CurrencyType.ExpeditionEnergy => ResourceType.ExpeditionEnergy,
        _ => null,
    };

    /// <summary>
    /// The index is read as a CurrencyType only for currency stacks, so one with the index of Cash
    /// gives ResourceType.Cash. Stack types without a case are looked up by item id, and give null
    /// if no GameItem is found.
    /// </summary>
    public static ResourceType? GetResourceType(ItemStack stack) => stack.stackType switch
    {
        StackType.BlastMoves => ResourceType.BlastMoves,
        StackType.Experience => ResourceType.Experience,
        StackType.Currency => GetResourceType((CurrencyType)stack.index),
        _ => GameData.Get<GameItem>(stack.itemId) is { } item ? ItemStackExtensions.GetResourceType(item) : null,
    };
}
