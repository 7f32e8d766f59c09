namespace Corvane;

/// <summary>Several rolls of one block.</summary>
public class DropChestSimple : DropTable
{
    public int iterations;
    public DropTableBlock block = new();

    public override IEnumerable<ItemStack> PossibleReward => throw new NotImplementedException();
    public override IEnumerable<ItemStack> Drop() => throw new NotImplementedException();
}
