namespace Corvane;

/// <summary>A chest that contains fixed stacks and several random ones.</summary>
public class MixedChest : DropChestSimple
{
    public ItemStack[] fixedRewards = [];

    public override IEnumerable<ItemStack> PossibleReward => base.PossibleReward.Concat(fixedRewards);

    public override IEnumerable<ItemStack> Drop()
    {
        var rolled = Roll();
        rolled.Add(fixedRewards);
        return rolled;
    }
}

/// <summary>The chest of a mini-game.</summary>
public class MiniGameChest : MixedChest;
