namespace Corvane.Gui;

/// <summary>Extension methods that describe a stack, and buy it.</summary>
public static class ItemStackExtensions
{
    public static LString GetName(this ItemStack stack) => Describe(stack, item => item.caption, look => look.GetName(stack), GlobalKeys.Currency);

    /// <summary>Returns the description of the stack's item. Currencies have none, so the result is their name.</summary>
    public static LString GetDescription(this ItemStack stack) =>
        Describe(stack, item => item.description, look => look.GetDescription(stack), GlobalKeys.Currency);

    public static LString GetSeasonPassDescription(this ItemStack stack) =>
        Describe(
            stack,
            item => item is ISeasonPassAwardItem award ? award.GetSeasonPassDescription() : item.description,
            look => look.GetDescription(stack),
            GlobalKeys.CurrencyDesc);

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

    static LString Describe(ItemStack stack, Func<GameItem, LString> ofItem, Func<IStackLook, LString?> ofLook, LkeyCollection<CurrencyType> ofCurrency) =>
        stack.stackType switch
        {
            StackType.Experience => GlobalKeys.Experience,
            StackType.Currency => ofCurrency[stack.currencyType],
            _ when stack.IsAnyItem => GameData.As<GameItem>(stack.itemId) is { } item ? ofItem(item) : null,
            _ => StackLooks.Of(stack) is { } look ? ofLook(look) : null,
        } ?? GlobalKeys.Unknown;
}
