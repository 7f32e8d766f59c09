namespace Corvane;

/// <summary>A record that consists of numbered components.</summary>
public abstract class GameItemContainer : GameItem
{
    /// <summary>Returns the component with the given number, or null if there is none.</summary>
    public abstract GameItemComponent? RawItem(FileId fileId);

    public abstract Type ItemType { get; }

    public abstract IReadOnlyList<GameItemComponent> rawElements { get; }

    /// <summary>Whether design tools may add components of the given class.</summary>
    public virtual bool IsAllowedElementType(Type type) => true;

    /// <summary>Whether design tools list the components.</summary>
    public virtual bool DrawElements => true;

    /// <summary>The maximum number of components that design tools allow, or 0 for no limit.</summary>
    public virtual int MaxElementCount => 0;

    /// <summary>Sets the components. The configuration loader calls this before <see cref="GameItemBase.Init"/>.</summary>
    internal abstract void SetElements(IEnumerable<GameItemComponent> components);
}
