namespace Corvane;

/// <summary>A chest that always contains the same stacks.</summary>
public class FixedChest : DropTable
{
    public ItemStack[] rewards = [];
    public AssetReferenceSprite rewardImage = new();

    public override IEnumerable<ItemStack> PossibleReward => rewards;
    public override IEnumerable<ItemStack> Drop() => rewards;
}
