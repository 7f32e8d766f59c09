namespace Corvane;

/// <summary>Sells something for the farm.</summary>
public class ShopEntityItemData : ShopItemData
{
    public Variant<PlayerEntityData> entityDataVariant;

    /// <summary>The player may place all copies that are on sale at once.</summary>
    public bool spawnAllAvailable;

    /// <summary>Of the picture on the card.</summary>
    public float scale = 1;

    public PlayerEntityData? EntityData => entityDataVariant.ToVariant();
}
