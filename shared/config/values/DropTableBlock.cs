namespace Corvane;

/// <summary>A weighted list of stacks. Each draw returns one of them.</summary>
public class DropTableBlock
{
    public DropTableItem[] items = [];

    /// <summary>The weight of drawing nothing. If it isn't 0, the first element must be an empty stack, because this element gets the weight.</summary>
    public int weightNothing;

    int _sumWeight;

    public int sumWeight => _sumWeight;

    public void Init() => _sumWeight = weightNothing + items.Sum(item => item.weight);

    public ItemStack GetOneItem() => items.SelectItem(ref _sumWeight);
}
