namespace Corvane;

/// <summary>A chest that draws one stack from each of several weighted lists.</summary>
public class DropTableSimple : DropTable
{
    public DropTableBlock[] blocks = [];

    public override IEnumerable<ItemStack> PossibleReward => blocks.SelectMany(block => block.items).Select(row => row.item);

    public override void Init()
    {
        base.Init();
        foreach (var block in blocks)
            block.Init();
    }

    public override IEnumerable<ItemStack> Drop() => blocks.Select(block => block.GetOneItem()).Where(stack => stack.exists);
}
