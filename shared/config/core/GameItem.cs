using System.ComponentModel;

namespace Corvane;

/// <summary>A piece of game-design data that players see by a name and a picture.</summary>
/// <remarks>Compare items by <see cref="GameItemBase.Equals(GameItemBase)"/>: the variant of an experiment is another object with the same id.</remarks>
[CustomSerializer(typeof(GameItemSerializer<>)), TypeConverter(typeof(GameItemConverter))]
public abstract class GameItem : GameItemBase, IUIData
{
    /// <summary>Columns that every item has in the designers' sheets.</summary>
    public enum Columns
    {
        ItemID = int.MinValue,
        Name,
        Asset,
    }

    [KeyGeneration("[type].[name]")]
    public Lkey caption = new();

    [NamedAfterRecord]
    public Icon icon = new();

    [KeyGeneration("[type].[name].desc")]
    public Lkey description = new();

    Icon IUIData.icon => icon;
    LString IUIData.caption => caption;

    /// <summary>The name of the record in the content files.</summary>
    [SheetColumn(Columns.Asset, isProtected: true, canWrite: false)]
    public string assetName
    {
        get => name;
        set => name = value;
    }

    [SheetKeyColumn(Columns.ItemID)]
    public ItemId ItemIdColumn => itemId;

    [SheetColumn(Columns.Name, isProtected: true)]
    public virtual string? NameColumn => caption.ToString();

    /// <summary>Items with a higher priority are checked first.</summary>
    public virtual int ValidationPriority => 0;

    public static implicit operator ItemId(GameItem? item) => item?.itemId ?? ItemId.None;

    public static implicit operator GameItem?(ItemId id) =>
        id == ItemId.None ? null : GameData.As<GameItem>(id, throwOnNotFound: true);

    /// <summary>Notes what the checks of other items need to know of this one.</summary>
    public virtual void PreValidate(Validation.Context context) { }

    /// <summary>Reports what designers should mend.</summary>
    public virtual void Validate(Validation.Context context, Validation.Result result) =>
        Validation.ValidateFields(this, context, result, null);
}
