/*
 * Adds a rarity to a city slot; SurpriseDecorChest keys its weights by it, and
 * ArchitectureBureauData its exchange costs.
 */
namespace Corvane;

/// <summary>A decoration won from a bureau chest.</summary>
public class CitySurpriseDecorSlotData : CitySlotData
{
    public enum Rarity
    {
        Common = 0,
        Rare = 1,
        Unique = 2,
        Gorgeous = 3,
    }

    [NamedAfterRecord]
    public AssetReferenceGameObject uiView = new();
    public Rarity rarity;
    public CitySurpriseDecorSlotLevelData[] levels = [];
}
