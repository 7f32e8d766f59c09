namespace Corvane;

/// <summary>A chest, or anything else that gives random stacks when it is opened.</summary>
[ItemStackType(StackType.DropTable, ResourceType.Chest)]
public abstract class DropTable : GameItem
{
    public SoundData? openSound;
    public SoundData? tapSound;

    /// <summary>The stacks that the chest can contain. Always empty for a <see cref="SurpriseDecorChest"/>. Reading this draws no random numbers.</summary>
    public abstract IEnumerable<ItemStack> PossibleReward { get; }

    /// <summary>Whether the drop table can be opened now. False for a <see cref="SurpriseDecorChest"/> while none of its decorations is available.</summary>
    public virtual bool CanOpen => true;

    /// <summary>Returns the contents for one opening. They are usually random.</summary>
    /// <remarks>Some classes draw again each time the result is enumerated, so copy it into an array first.</remarks>
    public abstract IEnumerable<ItemStack> Drop();
}
