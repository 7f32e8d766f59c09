namespace Corvane;

/// <summary>An entry of a pool, and how many times the pool holds it.</summary>
public class PoolItem<T>
{
    public T item = default!;
    public int repeat;
}

public class PoolItemStack : PoolItem<ItemStack>;
