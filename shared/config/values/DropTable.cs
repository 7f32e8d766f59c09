namespace Corvane;

/// <summary>A chest, or anything else that gives random stacks when it is opened.</summary>
[ItemStackType(StackType.DropTable, ResourceType.Chest)]
public abstract class DropTable : GameItem
{
    public SoundData? openSound;
    public SoundData? tapSound;

    /// <summary>All stacks that the chest can contain. Reading this property draws no random numbers.</summary>
    public abstract IEnumerable<ItemStack> PossibleReward { get; }

    /// <summary>Whether the player can open this drop table now. If it gives decorations, the town must have a place for one.</summary>
    public virtual bool CanOpen => true;

    /// <summary>Returns the contents for one opening. They are usually random.</summary>
    /// <remarks>Some classes draw again each time the result is enumerated, so copy it into an array first.</remarks>
    public abstract IEnumerable<ItemStack> Drop();
}
