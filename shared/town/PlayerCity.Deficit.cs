namespace Corvane.Modules;

// The prices of the next upgrades and of the next district, from which the game calculates how many coins the player lacks.
public sealed partial class PlayerCity : IDeficitSource
{
    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit)
    {
        // The collections are structs, so they must be stored again afterwards.
        var houses = deficit.GetValueOrDefault(DeficitSourceType.Houses);
        var infrastructure = deficit.GetValueOrDefault(DeficitSourceType.Infrastructure);
        var districts = deficit.GetValueOrDefault(DeficitSourceType.Slots);

        foreach (var building in slots.Values.OfType<PlayerCitySlotBuilding>())
        {
            if (building.BuildInProgress || building.LevelData is not { } next || !IsWithinReach(building))
                continue;
            if (next.population != 0)
                houses.Add(next.cost);
            else
                infrastructure.Add(next.cost);
        }
        districts.Add(CityData.Instance.districts.At(lastDistrict + 1).ToVariant()?.cost);

        deficit[DeficitSourceType.Houses] = houses;
        deficit[DeficitSourceType.Infrastructure] = infrastructure;
        deficit[DeficitSourceType.Slots] = districts;
    }

    /// <summary>Returns whether the player can reach the next level of a building without a higher player level.</summary>
    static bool IsWithinReach(PlayerCitySlotBuilding building)
    {
        var missing = building.GetRequirement(); // Contains only what the player hasn't reached yet.
        if (missing?.GetRequirementByType(Requirement.Type.Level) is not null)
            return false;
        return missing?.GetRequirementByType(Requirement.Type.Prosperity) is not { } prosperity
            || prosperity.value <= ItemsMap.Instance.CurrentMaxProsperity;
    }
}
