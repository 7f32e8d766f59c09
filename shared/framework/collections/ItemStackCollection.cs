using System.Collections;

namespace Corvane;

/// <summary>Adds up stacks. Contains one total for each item or currency, in the order in which these were first added.</summary>
/// <remarks>A copy of this struct shares its totals with the original, unless the original was never used.</remarks>
public struct ItemStackCollection : IEnumerable<ItemStack>
{
    OrderedDictionary<ItemStack, int>? _amounts;

    public OrderedDictionary<ItemStack, int> Amounts => _amounts ??= new(SameItemComparer.Instance);

    public int Count => Amounts.Count;

    /// <summary>The total amount of the item or currency in <paramref name="stack"/>, or 0 if it was never added.</summary>
    public int this[ItemStack stack]
    {
        get => Amounts.TryGetValue(stack, out int amount) ? amount : 0;
        set => Amounts[stack] = value;
    }

    public void Clear() => Amounts.Clear();

    public void Add(ItemStack stack) => this[stack] = WalletMath.Add(this[stack], stack.amount);

    public void Add(IEnumerable<ItemStack>? stacks)
    {
        foreach (var stack in stacks ?? [])
            Add(stack);
    }

    /// <summary>Subtracts the amount of a stack. If nothing is left, the item or currency is removed.</summary>
    public void Remove(ItemStack stack)
    {
        if (!Amounts.TryGetValue(stack, out int amount))
            return;
        int rest = WalletMath.Saturate((long)amount - stack.amount);
        if (rest >= 1)
            Amounts[stack] = rest;
        else
            Amounts.Remove(stack);
    }

    public void Remove(IEnumerable<ItemStack>? stacks)
    {
        foreach (var stack in stacks ?? [])
            Remove(stack);
    }

    public IEnumerator<ItemStack> GetEnumerator()
    {
        foreach (var (stack, amount) in Amounts)
            yield return stack.WithAmount(amount);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    sealed class SameItemComparer : IEqualityComparer<ItemStack>
    {
        public static readonly SameItemComparer Instance = new();

        public bool Equals(ItemStack a, ItemStack b) => a == b;

        public int GetHashCode(ItemStack stack) => unchecked(
            ((((int)stack.stackType * 397) ^ (int)stack.itemId) * 397) ^ stack.index);
    }
}
