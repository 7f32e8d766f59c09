namespace Corvane;

/// <summary>An entry of a pool, and how many times the pool holds it.</summary>
public class PoolItem<T>
{
    public T item = default!;
    public int repeat;
}

public class PoolItemStack : PoolItem<ItemStack>;

public static class PoolItemUtils
{
    /// <summary>The positions of the entries, each as often as the pool holds it.</summary>
    public static IEnumerable<int> GetPool<T>(IEnumerable<PoolItem<T>> items) =>
        items.SelectMany((item, index) => Enumerable.Repeat(index, item.repeat));
}
