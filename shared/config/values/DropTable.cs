namespace Corvane;

/// <summary>Something that turns into stacks when it is opened.</summary>
[ItemStackType(StackType.DropTable, ResourceType.Chest)]
public abstract class DropTable : GameItem
{
    public SoundData? openSound;
    public SoundData? tapSound;

    /// <summary>What may come out, without rolling.</summary>
    public abstract IEnumerable<ItemStack> PossibleReward { get; }

    /// <summary>There is something in it for the player now.</summary>
    public virtual bool CanOpen => true;

    /// <summary>Opens it once.</summary>
    /// <remarks>The sequence rolls while it is walked, and again each time: make an array of it first.</remarks>
    public abstract IEnumerable<ItemStack> Drop();
}
