namespace Corvane;

/// <summary>A numbered record inside a configuration container.</summary>
public abstract class GameItemComponent : IComparable<GameItemComponent>, ITransactionItem
{
    /// <summary>Names the component inside its container. Profiles store it: never change or reuse one.</summary>
    public FileId fileId;

    /// <summary>The container; set when it starts up.</summary>
    public GameItem? owner;

    public ItemId ItemId => owner!.itemId;
    public FileId FileId => fileId;

    public static implicit operator FileId(GameItemComponent? component) => component?.fileId ?? FileId.None;

    public void SetOwner(GameItem container) => owner = container;

    public T? GetOwner<T>() where T : GameItem => owner as T;

    /// <summary>By number inside the container, then by container.</summary>
    public virtual int CompareTo(GameItemComponent? other)
    {
        if (ReferenceEquals(this, other)) return 0;
        if (other is null) return 1;
        int order = ((int)fileId).CompareTo((int)other.fileId);
        return order != 0 ? order : owner!.CompareTo(other.owner);
    }
}
