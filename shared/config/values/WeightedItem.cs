namespace Corvane;

/// <summary>An option of a random draw. Its probability is proportional to its weight.</summary>
public abstract class WeightedItem
{
    public int weight;
}

public class WeightedItem<T> : WeightedItem
{
    public T item = default!;
}
