namespace Corvane;

/// <summary>A weighted list of stacks. Each draw returns one of them.</summary>
public class DropTableBlock
{
    public DropTableItem[] items = [];

    /// <summary>The weight of drawing nothing. It is added to the weight of the first element, which must then be an empty stack.</summary>
    public int weightNothing;

    int _sumWeight;

    public int sumWeight => _sumWeight;

    public void Init() => _sumWeight = weightNothing + items.Sum(item => item.weight);

    public ItemStack GetOneItem() => items.SelectItem(ref _sumWeight);
}
