namespace Corvane;

/// <summary>A list of stacks of which each roll gives one.</summary>
public class DropTableBlock
{
    public DropTableItem[] items = [];

    /// <summary>Added to the total weight. Rolls that fall into it give the first row, which is the table's "nothing".</summary>
    public int weightNothing;

    int _sumWeight;

    public int sumWeight => _sumWeight;

    public void Init() => _sumWeight = weightNothing + items.Sum(item => item.weight);

    public ItemStack GetOneItem() => items.SelectItem(ref _sumWeight);
}
