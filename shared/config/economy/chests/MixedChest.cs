namespace Corvane;

/// <summary>Several rolls of one block, and some stacks that always come out.</summary>
public class MixedChest : DropChestSimple
{
    public ItemStack[] fixedRewards = [];
}

/// <summary>The chest of a mini-game.</summary>
public class MiniGameChest : MixedChest;
