using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>
/// Players hold things that the content no longer has. Where a profile names them, they are left out, and the rest stays
/// readable. Anywhere else, as in a request, an unknown item is an error.
/// </summary>
public static class DroppedContent
{
    /// <summary>The item that is referred to; null where it is to be left out.</summary>
    /// <exception cref="ItemNotFoundException">There is none, and this is no profile.</exception>
    public static T? Find<T>(ItemId id) where T : GameItemBase
    {
        var found = GameData.Get<T>(id, throwOnNotFound: ProfileReading.Current == null);
        if (found is null)
            Log(id);
        return found;
    }

    /// <summary>One of the stacks is of a thing that is gone, or can't be given or taken. So can't a list that is missing.</summary>
    public static bool IsIn([NotNullWhen(false)] IEnumerable<ItemStack>? stacks)
    {
        if (stacks == null)
        {
            Logger.Current.LogWarning("The profile lacks a list of what is to be given or taken. What it belongs to is left out");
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

    /// <summary>The same for what the player has to pay or to bring: nobody can take a stack of nothing.</summary>
    public static bool IsInCost([NotNullWhen(false)] IEnumerable<ItemStack>? stacks) => IsIn(stacks) || stacks.Any(stack => stack.stackType == StackType.Nothing);

    /// <summary>Takes out of a collection what belongs to nothing any more.</summary>
    public static void Remove<TKey, TValue>(Collection<TKey, TValue> elements, Func<TValue, ItemId> getId) where TKey : notnull
    {
        foreach (var (key, element) in elements.Where(pair => GameData.Raw<GameItemBase>(getId(pair.Value)) == null).ToArray())
        {
            Log(getId(element));
            elements.Remove(key);
        }
    }

    static bool IsUsable(ItemStack stack) => stack.amount >= 0 && Enum.IsDefined(stack.stackType)
        && (stack.itemId == ItemId.None ? !stack.IsAnyItem : GameData.Raw<GameItemBase>(stack.itemId) != null)
        && (stack.stackType != StackType.Currency || stack.index >= 0 && stack.index < CurrencyAmount.Array.keys.Length);

    static void Log(ItemId id) => Logger.Current.LogWarning($"The profile has something that the content no longer has: {id.ToKeyString()}. It is left out");
}
