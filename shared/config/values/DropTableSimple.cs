namespace Corvane;

/// <summary>One roll of each block.</summary>
public class DropTableSimple : DropTable
{
    public DropTableBlock[] blocks = [];

    public override IEnumerable<ItemStack> PossibleReward => throw new NotImplementedException();
    public override IEnumerable<ItemStack> Drop() => throw new NotImplementedException();
}
