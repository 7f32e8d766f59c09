namespace Corvane;

/// <summary>A configuration item that owns numbered components.</summary>
public abstract class GameItemContainer : GameItem
{
    /// <summary>The component with that number, or none.</summary>
    public abstract GameItemComponent? RawItem(FileId fileId);

    public abstract Type ItemType { get; }

    public abstract IReadOnlyList<GameItemComponent> rawElements { get; }

    /// <summary>For the configuration editor, as are the next two: whether components of that class may be added.</summary>
    public virtual bool IsAllowedElementType(Type type) => true;

    public virtual bool DrawElements => true;

    /// <summary>0 for any number.</summary>
    public virtual int MaxElementCount => 0;

    /// <summary>For the loader, before the container starts up.</summary>
    internal abstract void SetElements(IEnumerable<GameItemComponent> components);
}
