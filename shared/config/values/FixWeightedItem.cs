namespace Corvane;

/// <summary>Like <see cref="WeightedItem"/>, with a fractional weight that can be reduced after each draw.</summary>
public abstract class FixWeightedItem
{
    public Fix64 weight;
}

public class FixWeightedItem<T> : FixWeightedItem
{
    public T item = default!;
}

public class FixItemWeight : FixWeightedItem<ItemData>;
