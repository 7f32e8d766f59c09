namespace Corvane;

/// <summary>A chest that draws several stacks from one weighted list.</summary>
public class DropChestSimple : DropTable
{
    public int iterations;
    public DropTableBlock block = new();

    public override IEnumerable<ItemStack> PossibleReward => block.items.Select(row => row.item);

    public override void Init()
    {
        base.Init();
        block.Init();
    }

    /// <summary>Draws the stacks, and adds up those of the same item or currency.</summary>
    public override IEnumerable<ItemStack> Drop() => Roll();

    protected ItemStackCollection Roll()
    {
        var rolled = new ItemStackCollection();
        for (int i = 0; i < iterations; i++)
            rolled.Add(block.GetOneItem());
        return rolled;
    }
}
