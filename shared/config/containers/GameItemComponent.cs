using System.Reflection;

namespace Corvane;

/// <summary>A numbered part of a record, such as a recipe, a quest task or a node of a story.</summary>
[CustomSerializer(typeof(GameItemComponentSerializer<>))]
public abstract class GameItemComponent : IComparable<GameItemComponent>, ITransactionItem
{
    /// <summary>The columns that every component has in the designers' spreadsheets.</summary>
    public enum Columns
    {
        FileID = int.MinValue,
        ComponentName,
    }

    /// <summary>The component's number, unique within its record. Saved profiles contain it: never change or reuse one.</summary>
    [SheetKeyColumn(Columns.FileID)]
    public FileId fileId;

    /// <summary>The record that contains the component. Set by the record's <see cref="GameItemBase.Init"/>.</summary>
    public GameItem? owner;

    public ItemId ItemId => owner!.itemId;
    public FileId FileId => fileId;

    [SheetColumn(Columns.ComponentName, isProtected: true)]
    public virtual string? NameColumn => null;

    /// <summary>The component's type and number, for developers and error messages.</summary>
    public virtual string displayName => $"{GetType().GetCustomAttribute<EditorTextAttribute>()?.text ?? GetType().Name} {fileId}";

    public static implicit operator FileId(GameItemComponent? component) => component?.fileId ?? FileId.None;

    public void SetOwner(GameItem container) => owner = container;

    public T? GetOwner<T>() where T : GameItem => owner as T;

    /// <summary>Compares the numbers of two components, then the ids of their records.</summary>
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
