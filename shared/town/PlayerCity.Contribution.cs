namespace Corvane.Modules;

// The population and prosperity of the town, which are stored as running totals. Requests keep them up to date with AddContribution and
// RemoveContribution, and Validate corrects them after changes of the configuration.
public sealed partial class PlayerCity
{
    public void RecalculateContribution() => (population, prosperity) = CalculateContribution();

    /// <summary>Resets population and prosperity to those of a town without buildings.</summary>
    public void ClearContribution() => (population, prosperity) = ContributionWithoutBuildings;

    /// <summary>Adds the population and prosperity of a building to those of the town.</summary>
    /// <remarks>Before a building changes its level, call <see cref="RemoveContribution"/>, and this method afterwards.</remarks>
    public void AddContribution(PlayerCitySlot slot)
    {
        population += slot.population;
        prosperity += slot.prosperity;
    }

    /// <summary>Subtracts the population and prosperity of a building from those of the town.</summary>
    public void RemoveContribution(PlayerCitySlot slot)
    {
        population -= slot.population;
        prosperity -= slot.prosperity;
    }

    /// <summary>The population and prosperity with which every town starts, including those that developers have added.</summary>
    static (int population, int prosperity) ContributionWithoutBuildings =>
        (Cheat.InstanceReadonly.population, GlobalConfigs.Instance.basePlayerProsperity + Cheat.InstanceReadonly.prosperity);

    (int population, int prosperity) CalculateContribution()
    {
        var total = ContributionWithoutBuildings;
        // Decorations have neither population nor prosperity.
        foreach (var building in slots.Values.OfType<PlayerCitySlotBuilding>())
        {
            total.population += building.population;
            total.prosperity += building.prosperity;
        }
        return total;
    }
}
