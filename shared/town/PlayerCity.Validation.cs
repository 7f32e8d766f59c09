namespace Corvane.Modules;

// Adapts an existing town to an update of the game, which can add lots and change the population and prosperity that buildings give.
// Whenever the server loads a profile, Deserialize calls Validate and FillUnlockSlots. From then on, the profile contains the state of each lot in an unlocked
// district. So the properties here change nothing, although reading the state of a new lot from "slots" would create it.
public sealed partial class PlayerCity : IModuleValidate
{
    /// <summary>Whether <see cref="Validate"/> would change something. The client asks this after each login.</summary>
    public bool NeedValidate => (population, prosperity) != CalculateContribution() || HasWrongSlots;

    /// <summary>Whether a building or decoration is missing that players get automatically. Decorations from chests don't count.</summary>
    public bool HasWrongSlots => PrebuiltLots.Any(lot =>
        slots[lot.sceneId] is (PlayerCitySlotBuilding or PlayerCitySlotDecoration) and { IsBuilt: false });

    /// <summary>The lots on which something is built automatically when their district is unlocked, such as the town hall.</summary>
    IEnumerable<CitySlotInstanceData> PrebuiltLots => UnlockedLots.Where(lot => lot.initialLevel > 0);

    /// <summary>Builds what players get automatically, if it is missing, and corrects the population and prosperity of the town.</summary>
    /// <param name="reconnecting">Required by the interface, but not used.</param>
    public void Validate(bool reconnecting)
    {
        foreach (var lot in PrebuiltLots)
            slots[lot.sceneId]?.BuildInitial(lot.initialLevel); // Does nothing if the building or decoration is already there.
        RecalculateContribution();
    }

    /// <summary>Creates the states of all lots in unlocked districts that the profile doesn't contain yet.</summary>
    public void FillUnlockSlots()
    {
        foreach (var lot in UnlockedLots)
            _ = slots[lot.sceneId]; // Reading a missing state creates it.
    }
}
