namespace Corvane;

/// <summary>Calculates the highest prosperity that the town can have at each player level. Used to create the item map.</summary>
sealed class ProsperityLimits
{
    /// <summary>The prosperity that buildings have after each step of their construction, ordered by the player level that the step needs.</summary>
    readonly (int PlayerLevel, ItemId Building, int Prosperity)[] _steps = [.. FindSteps().OrderBy(step => step.PlayerLevel)];

    public int GetMaximum(int playerLevel)
    {
        // Each step replaces the prosperity of the previous one. A building counts once, even if it has several lots.
        var prosperityByBuilding = new Dictionary<ItemId, int>();
        foreach (var step in _steps.TakeWhile(step => step.PlayerLevel <= playerLevel))
            prosperityByBuilding[step.Building] = step.Prosperity;
        return GlobalConfigs.Instance.basePlayerProsperity + prosperityByBuilding.Values.Sum();
    }

    static IEnumerable<(int PlayerLevel, ItemId Building, int Prosperity)> FindSteps() =>
        from lot in CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>()
        let building = lot.SlotData
        where building is not null
        from step in building.availableLevels
        where step.prosperity > 0
        select (Math.Max(lot.requiredLevel, step.requiredLevel), building.itemId, step.prosperity);
}
