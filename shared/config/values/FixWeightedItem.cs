namespace Corvane;

/// <summary>As <see cref="WeightedItem"/>, for weights that shrink as they are used.</summary>
public abstract class FixWeightedItem
{
    public Fix64 weight;
}

public class FixWeightedItem<T> : FixWeightedItem
{
    public T item = default!;
}

public class FixItemWeight : FixWeightedItem<ItemData>;
