using System.Reflection;

namespace Corvane;

/// <summary>A numbered record inside a configuration container.</summary>
[CustomSerializer(typeof(GameItemComponentSerializer<>))]
public abstract class GameItemComponent : IComparable<GameItemComponent>, ITransactionItem
{
    /// <summary>Columns that every component has in the designers' sheets.</summary>
    public enum Columns
    {
        FileID = int.MinValue,
        ComponentName,
    }

    /// <summary>Names the component inside its container. Profiles store it: never change or reuse one.</summary>
    [SheetKeyColumn(Columns.FileID)]
    public FileId fileId;

    /// <summary>The container; set when it starts up.</summary>
    public GameItem? owner;

    public ItemId ItemId => owner!.itemId;
    public FileId FileId => fileId;

    [SheetColumn(Columns.ComponentName, isProtected: true)]
    public virtual string? NameColumn => null;

    /// <summary>For the configuration editor: the kind of component and its number.</summary>
    public virtual string displayName => $"{GetType().GetCustomAttribute<EditorTextAttribute>()?.text ?? GetType().Name} {fileId}";

    public static implicit operator FileId(GameItemComponent? component) => component?.fileId ?? FileId.None;

    public void SetOwner(GameItem container) => owner = container;

    public T? GetOwner<T>() where T : GameItem => owner as T;

    /// <summary>By number inside the container, then by container.</summary>
    public virtual int CompareTo(GameItemComponent? other)
    {
        if (ReferenceEquals(this, other))
            return 0;
        if (other is null)
            return 1;
        int order = ((int)fileId).CompareTo((int)other.fileId);
        return order != 0 ? order : owner!.CompareTo(other.owner);
    }
}
