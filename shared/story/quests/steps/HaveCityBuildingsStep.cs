namespace Corvane;

/// <summary>Have a city building of a level: at a certain place, or anywhere.</summary>
public class HaveCityBuildingsStep : SimpleQuestStep
{
    public Variant<CityBuildingSlotData> entityDataVariant;
    public SceneId citySlot;
    public int requiredLevel = 1;
}
