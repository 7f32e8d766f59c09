namespace Corvane;

/// <summary>Gives what the player's farm can make.</summary>
public class FarmChest : DropTable
{
    public class SourceAmount
    {
        public ItemSource source;
        public int amount;
    }

    /// <summary>Items picked at each opening.</summary>
    public int iterations;

    /// <summary>How much of an item comes out, by where it is made.</summary>
    public SourceAmount[] sources = [];

    /// <summary>Buildings whose goods never come out.</summary>
    public BuildingData[] exclude = [];

    /// <summary>By an item's whole complexity; the first entry is for 1.</summary>
    public int[] weights = [];

    public ItemStack[] fixedRewards = [];

    public override IEnumerable<ItemStack> PossibleReward => throw new NotImplementedException();
    public override IEnumerable<ItemStack> Drop() => throw new NotImplementedException();
}
