namespace Corvane;

/// <summary>A weighted list of stacks. Each draw returns one of them.</summary>
public class DropTableBlock
{
    public DropTableItem[] items = [];

    /// <summary>Extra weight for the first row, which should then be an empty stack: the chance to win nothing.</summary>
    public int weightNothing;

    int _sumWeight;

    public int sumWeight => _sumWeight;

    public void Init() => _sumWeight = weightNothing + items.Sum(item => item.weight);

    public ItemStack GetOneItem() => items.SelectItem(ref _sumWeight);
}
