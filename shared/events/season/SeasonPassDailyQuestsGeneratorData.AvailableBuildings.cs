namespace Corvane;

public partial class SeasonPassDailyQuestsGeneratorData
{
    /// <summary>The products of one kind of production, such as fields, for which quests may ask.</summary>
    public class AvailableBuildingsData
    {
        public ItemSource itemSource;
        public BuildingData[] excludeBuildings = [];
        public ItemData[] excludeItems = [];

        /// <summary>If not empty, quests may ask only for these items, and <see cref="excludeItems"/> is ignored.</summary>
        public ItemData[] includeItems = [];

        /// <summary>Returns the buildings whose products quests may ask for at a player level.</summary>
        public IEnumerable<ProductionBuildingData> GetBuildings(int level) => ItemsMap.Instance.AvailableProductionBuildings(level).Where(Allows);

        /// <summary>Returns the items that quests may ask for, once for each recipe that makes them. The level must be the player's current one.</summary>
        public IEnumerable<ItemData> GetItems(int level) =>
            from building in GetBuildings(level)
            from recipe in building.recipes!.elements
            where recipe.CanUse
            from reward in recipe.rewards
            where reward.item is not null && Allows(reward.itemId)
            select reward.item;

        bool Allows(ProductionBuildingData building) => building.recipes?.ItemSource == itemSource && !excludeBuildings.Any(building.Equals);

        bool Allows(ItemId item) => includeItems.Length > 0
            ? includeItems.Any(allowed => allowed.itemId == item)
            : excludeItems.All(excluded => excluded.itemId != item);
    }
}
