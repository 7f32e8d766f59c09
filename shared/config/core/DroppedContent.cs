using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>Finds references to records that no longer exist, so that old profiles can be read without them.</summary>
/// <remarks>Only profiles may contain such references. Anywhere else, as in a request, an unknown id is an error.</remarks>
public static class DroppedContent
{
    /// <summary>Returns the record with the given id. While a profile is being read, returns null if the record no longer exists.</summary>
    /// <exception cref="ItemNotFoundException">The record doesn't exist, and no profile is being read.</exception>
    public static T? Find<T>(ItemId id) where T : GameItemBase
    {
        var found = GameData.Get<T>(id, throwOnNotFound: ProfileReading.Current == null);
        if (found is null)
            Log(id);
        return found;
    }

    /// <summary>True if the entry that needs these stacks must be discarded.</summary>
    /// <remarks>This is so if the list is null, or if a stack has an invalid type or amount, or a record that no longer exists.</remarks>
    public static bool IsIn([NotNullWhen(false)] IEnumerable<ItemStack>? stacks)
    {
        if (stacks == null)
        {
            Logger.Current.LogWarning("The profile lacks a list of stacks. The entry that needs the list is removed");
            return true;
        }
        foreach (var stack in stacks)
        {
            if (IsUsable(stack))
                continue;
            Log(stack.itemId);
            return true;
        }
        return false;
    }

    /// <summary>Like <see cref="IsIn"/>, but for a price, which also can't contain empty stacks.</summary>
    public static bool IsInCost([NotNullWhen(false)] IEnumerable<ItemStack>? stacks) =>
        IsIn(stacks) || stacks.Any(stack => stack.stackType == StackType.Nothing);

    /// <summary>Removes the elements whose record no longer exists. <paramref name="getId"/> returns the id of an element's record.</summary>
    public static void Remove<TKey, TValue>(Collection<TKey, TValue> elements, Func<TValue, ItemId> getId) where TKey : notnull
    {
        foreach (var (key, element) in elements.Where(pair => GameData.Raw<GameItemBase>(getId(pair.Value)) == null).ToArray())
        {
            Log(getId(element));
            elements.Remove(key);
        }
    }

    static bool IsUsable(ItemStack stack)
    {
        if (stack.amount < 0 || !Enum.IsDefined(stack.stackType))
            return false;
        if (stack.stackType == StackType.Currency && (stack.index < 0 || stack.index >= CurrencyAmount.Array.keys.Length))
            return false;
        return stack.itemId == ItemId.None ? !stack.IsAnyItem : GameData.Raw<GameItemBase>(stack.itemId) != null;
    }

    static void Log(ItemId id) =>
        Logger.Current.LogWarning($"The profile refers to the record {id.ToKeyString()}, which doesn't exist any more. The reference is removed");
}
