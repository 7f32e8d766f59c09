/*
 * Pairs a required level with a view, for one entry of CitySurpriseDecorSlotData.levels.
 */
namespace Corvane;

public class CitySurpriseDecorSlotLevelData
{
    public int requiredLevel;
    public AssetReferenceGameObject levelView = new();
}
