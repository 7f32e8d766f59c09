namespace Corvane.Gui;

/// <summary>Extension methods for stacks: their texts, how the player gets them, and which rewards are worth showing.</summary>
public static class ItemStackExtensions
{
    public static LString GetName(this ItemStack stack) => stack.stackType switch
    {
        StackType.Experience => GlobalKeys.Experience,
        StackType.Currency => GlobalKeys.Currency[stack.currencyType],
        _ => FindItem(stack)?.caption ?? StackLooks.Of(stack)?.GetName(stack),
    } ?? GlobalKeys.Unknown;

    /// <summary>Returns the description of the stack's item. Experience and currencies have none, so the result is their name.</summary>
    public static LString GetDescription(this ItemStack stack) => stack.stackType switch
    {
        StackType.Experience or StackType.Currency => stack.GetName(),
        _ => FindItem(stack)?.description ?? StackLooks.Of(stack)?.GetDescription(stack),
    } ?? GlobalKeys.Unknown;

    /// <summary>Returns the text for the season pass. Currencies and many items have a text of their own there, the others their description.</summary>
    public static LString GetSeasonPassDescription(this ItemStack stack) =>
        stack.stackType == StackType.Currency ? GlobalKeys.CurrencyDesc[stack.currencyType] ?? GlobalKeys.Unknown
            : FindItem(stack) is ISeasonPassAwardItem award ? award.GetSeasonPassDescription()
            : stack.GetDescription();

    /// <summary>Returns the stack's text in the season pass or, if that is empty, its description. Null if both are empty.</summary>
    public static LString? GetExplanation(this ItemStack stack) =>
        new[] { stack.GetSeasonPassDescription(), stack.GetDescription() }.FirstOrDefault(text => text is not Lkey { EmptyKey: true } && $"{text}" != "");

    /// <summary>Whether the item can only be found or made on an expedition, so that it isn't for sale.</summary>
    public static bool IsFromExpedition(this ItemStack stack) => stack.stackType is StackType.ExpeditionItem or StackType.ExpeditionCommonItem;

    /// <summary>Creates the request that buys this stack with diamonds.</summary>
    public static Inventory.Buy BuyRequest(this ItemStack stack, LocationType? location = null) =>
        new() { stacks = stack, location = location ?? LocationType.Main };

    /// <summary>Returns these rewards without experience if the player has reached the highest level. Otherwise returns all of them.</summary>
    public static IEnumerable<ItemStack> WithoutUselessExperience(this IEnumerable<ItemStack> rewards) =>
        rewards.Where(stack => stack.stackType != StackType.Experience || Inventory.InstanceReadonly is not { MaxLevelReached: true });

    static GameItem? FindItem(ItemStack stack) => stack.IsAnyItem ? GameData.As<GameItem>(stack.itemId) : null;
}
