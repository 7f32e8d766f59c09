namespace Corvane;

/// <summary>An option of a random draw, like <see cref="WeightedItem"/>, but with a fractional weight.</summary>
public abstract class FixWeightedItem
{
    public Fix64 weight;
}

public class FixWeightedItem<T> : FixWeightedItem
{
    public T item = default!;
}

public class FixItemWeight : FixWeightedItem<ItemData>;
