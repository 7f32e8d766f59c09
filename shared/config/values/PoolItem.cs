namespace Corvane;

/// <summary>An entry of a pool for random draws, and the number of times that the pool contains the entry.</summary>
public class PoolItem<T>
{
    public T item = default!;
    public int repeat;
}

public class PoolItemStack : PoolItem<ItemStack>;

public static class PoolItemUtils
{
    /// <summary>Returns the index of each entry as many times as the pool contains the entry.</summary>
    public static IEnumerable<int> GetPool<T>(IEnumerable<PoolItem<T>> items) =>
        items.SelectMany((item, index) => Enumerable.Repeat(index, item.repeat));
}
