namespace Corvane;

/// <summary>A weighted list of stacks. Each draw returns one of them.</summary>
public class DropTableBlock
{
    public DropTableItem[] items = [];

    /// <summary>The weight of drawing nothing. It is added to the first row, so that row must be an empty stack if this isn't 0.</summary>
    public int weightNothing;

    int _sumWeight;

    public int sumWeight => _sumWeight;

    public void Init() => _sumWeight = weightNothing + items.Sum(item => item.weight);

    public ItemStack GetOneItem() => items.SelectItem(ref _sumWeight);
}
