using Corvane.Town;

namespace Corvane.Story;

/// <summary>Shows a new look of a building to the player.</summary>
public static class CitySlotSkinTutorial
{
    /// <summary>No tutorial leads there yet: the sign over the building alone tells of it.</summary>
    public static void Start(CitySlotSkinData skin, CitySlotBehaviour? slot) => slot?.UpdateTooltips();
}
