namespace Corvane;

/// <summary>A configuration item that owns numbered components.</summary>
public abstract class GameItemContainer : GameItem
{
    /// <summary>The component with that number, or none.</summary>
    public abstract GameItemComponent? RawItem(FileId fileId);

    public abstract Type ItemType { get; }

    public abstract IReadOnlyList<GameItemComponent> rawElements { get; }

    /// <summary>For the loader, before the container starts up.</summary>
    internal abstract void SetElements(IEnumerable<GameItemComponent> components);
}
