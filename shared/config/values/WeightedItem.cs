namespace Corvane;

/// <summary>Something that a random pick takes in proportion to its weight.</summary>
public abstract class WeightedItem
{
    public int weight;
}

public class WeightedItem<T> : WeightedItem
{
    public T item = default!;
}
