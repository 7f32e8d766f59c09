namespace Corvane;

/// <summary>A piece of game-design data that players see by a name and a picture.</summary>
public abstract class GameItem : GameItemBase, IUIData
{
    [KeyGeneration("[type].[name]")]
    public Lkey caption = new();

    [NamedAfterRecord]
    public Icon icon = new();

    [KeyGeneration("[type].[name].desc")]
    public Lkey description = new();

    Icon IUIData.icon => icon;
    LString IUIData.caption => caption;

    /// <summary>The name of the record in the content files.</summary>
    public string assetName
    {
        get => name;
        set => name = value;
    }
}
