using System.ComponentModel;

namespace Corvane;

/// <summary>A record of the game's configuration, with a name, an icon and a description for players.</summary>
/// <remarks>Compare records with <see cref="GameItemBase.Equals(GameItemBase)"/>: the variant of an experiment is another object with the same id.</remarks>
[CustomSerializer(typeof(GameItemSerializer<>)), TypeConverter(typeof(GameItemConverter))]
public abstract class GameItem : GameItemBase, IUIData
{
    /// <summary>The columns that every record has in the designers' spreadsheets.</summary>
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

    /// <summary>The order of validation: records with a higher priority are validated first.</summary>
    public virtual int ValidationPriority => 0;

    public static implicit operator ItemId(GameItem? item) => item?.itemId ?? ItemId.None;

    public static implicit operator GameItem?(ItemId id) =>
        id == ItemId.None ? null : GameData.As<GameItem>(id, throwOnNotFound: true);

    /// <summary>Adds facts about this record to the context, for the validation of other records.</summary>
    public virtual void PreValidate(Validation.Context context) { }

    /// <summary>Checks the record and adds the errors and warnings to the result.</summary>
    public virtual void Validate(Validation.Context context, Validation.Result result) =>
        Validation.ValidateFields(this, context, result, null);
}
