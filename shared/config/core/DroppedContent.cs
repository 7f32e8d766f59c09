using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>Finds what an old profile contains although the game no longer has it, so that the profile can be read without it.</summary>
/// <remarks>
/// The callers remove the reference, or the whole entry that makes no sense without it, such as an order for a deleted item. Only profiles may
/// contain such references. Anywhere else, as in a request, an unknown id is an error.
/// </remarks>
public static class DroppedContent
{
    /// <summary>Returns the record with the given id. While a profile is being read, returns null if the record no longer exists.</summary>
    /// <exception cref="ItemNotFoundException">The record doesn't exist, and no profile is being read.</exception>
    public static T? Find<T>(ItemId id) where T : GameItemBase
    {
        var found = GameData.Get<T>(id, throwOnNotFound: ProfileReading.Current == null);
        if (found is null)
            LogReference(id);
        return found;
    }

    /// <summary>Returns whether the list is missing or contains a stack that the game can't use. The caller must then remove the entry with the list.</summary>
    public static bool IsIn([NotNullWhen(false)] IEnumerable<ItemStack>? stacks)
    {
        if (stacks == null)
        {
            Logger.Current.LogWarning("The profile lacks a list of stacks, so the entry with the list is removed");
            return true;
        }
        foreach (var stack in stacks)
            if (FindFault(stack) is { } fault)
            {
                Logger.Current.LogWarning($"The profile contains a stack with {fault}, so the entry with the stack is removed");
                return true;
            }
        return false;
    }

    /// <summary>Like <see cref="IsIn"/>, but for a price. The price also can't contain empty stacks, because the player couldn't pay them.</summary>
    public static bool IsInCost([NotNullWhen(false)] IEnumerable<ItemStack>? stacks) =>
        IsIn(stacks) || stacks.Any(stack => stack.stackType == StackType.Nothing);

    /// <summary>Removes the elements of a collection whose record no longer exists.</summary>
    /// <param name="elements">The collection.</param>
    /// <param name="getId">Returns the id of an element's record. An element without an id is removed, too.</param>
    public static void Remove<TKey, TValue>(Collection<TKey, TValue> elements, Func<TValue, ItemId> getId) where TKey : notnull
    {
        foreach (var (key, element) in elements.Where(pair => !Exists(getId(pair.Value))).ToArray())
        {
            LogReference(getId(element));
            elements.Remove(key);
        }
    }

    /// <summary>Returns what is wrong with a stack, as text for the log. Null if the game can use the stack.</summary>
    static string? FindFault(ItemStack stack)
    {
        if (!Enum.IsDefined(stack.stackType))
            return $"the unknown type {stack.stackType}";
        if (stack.amount < 0)
            return $"the amount {stack.amount}";
        if (stack.stackType == StackType.Currency && (stack.index < 0 || stack.index >= CurrencyAmount.Array.keys.Length))
            return $"the unknown currency {stack.index}";
        if (stack.itemId == ItemId.None)
            return stack.IsAnyItem ? $"the type {stack.stackType}, but without a record" : null;
        return Exists(stack.itemId) ? null : $"the record {stack.itemId.ToKeyString()}, which doesn't exist any more";
    }

    static bool Exists(ItemId id) => GameData.Raw<GameItemBase>(id) != null;

    static void LogReference(ItemId id) =>
        Logger.Current.LogWarning($"The profile refers to the record {id.ToKeyString()}, which doesn't exist any more. The reference is removed");
}
