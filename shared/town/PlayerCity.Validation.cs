namespace Corvane.Modules;

// Adds what an older town lacks after changes of the configuration: the states of new lots, and what players get automatically with a district. Reading the
// state of an unlocked lot from "slots" creates it if it is missing: see PlayerCitySlotCollection.DefaultValue.
public sealed partial class PlayerCity : IModuleValidate
{
    /// <summary>Whether <see cref="Validate"/> would change something.</summary>
    public bool NeedValidate => (population, prosperity) != CalculateContribution() || HasWrongSlots;

    /// <summary>Whether a building or decoration is missing that players get automatically.</summary>
    public bool HasWrongSlots => PrebuiltLots.Any(lot =>
        slots[lot.sceneId] is (PlayerCitySlotBuilding or PlayerCitySlotDecoration) and { IsBuilt: false });

    /// <summary>The lots on which something is built automatically when their district is unlocked.</summary>
    IEnumerable<CitySlotInstanceData> PrebuiltLots => UnlockedLots.Where(lot => lot.initialLevel > 0);

    /// <summary>Builds what players get automatically, if it is missing, and corrects population and prosperity.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting)
    {
        foreach (var lot in PrebuiltLots)
            slots[lot.sceneId]?.BuildInitial(lot.initialLevel);
        RecalculateContribution();
    }

    /// <summary>Creates the states of all lots in unlocked districts that the profile doesn't contain yet.</summary>
    public void FillUnlockSlots()
    {
        foreach (var lot in UnlockedLots)
            _ = slots[lot.sceneId]; // Reading a missing state creates it.
    }
}
