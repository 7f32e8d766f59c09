namespace Corvane.Modules;

// Adds up the prices of land, animals and buildings that the player's level allows, but that the player hasn't bought yet.
public sealed partial class PlayerMap : IDeficitSource
{
    /// <inheritdoc/>
    /// <remarks>The game offers players the coins that they lack for these purchases.</remarks>
    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> collections)
    {
        // Other modules may have added prices to the same collections. They are structs, so they must be stored again afterwards.
        var animals = collections.GetValueOrDefault(DeficitSourceType.Animals);
        var land = collections.GetValueOrDefault(DeficitSourceType.LockBuildings);
        var productions = collections.GetValueOrDefault(DeficitSourceType.Productions);

        AddLockedLand(ref land);
        AddMissingAnimals(ref animals);
        AddShop(ref animals, ref productions);

        collections[DeficitSourceType.Animals] = animals;
        collections[DeficitSourceType.LockBuildings] = land;
        collections[DeficitSourceType.Productions] = productions;
    }

    /// <summary>The farm's production buildings that the player's level allows. They can also stand on land that isn't unlocked yet.</summary>
    IEnumerable<KeyValuePair<SceneId, PlayerEntity>> AllowedBuildings =>
        objects.Where(pair => pair.Value.data is ProductionBuildingData building && building.Level <= Inventory.InstanceReadonly.level);

    /// <summary>Adds the prices of locked expansions on which buildings already stand.</summary>
    /// <remarks>An expansion counts once for each building on it, so the sum can be higher than what the player must pay.</remarks>
    void AddLockedLand(ref ItemStackCollection land)
    {
        var expansions = Expansions.InstanceReadonly;
        var zones = Scene.ExpansionByCell;
        foreach (var (_, entity) in AllowedBuildings)
        {
            // The first expansion is open from the start.
            bool isOnLockedLand = zones.TryGetValue(new((int)entity.x, (int)entity.y), out var zone) && zone > 0
                && expansions.GetState(zone) == Expansions.UnlockState.Locked;
            if (isOnLockedLand)
                land.Add(expansions.GetRequirements(zone)?.cost);
        }
    }

    /// <summary>Adds the prices of animals for which the player's pens still have room.</summary>
    void AddMissingAnimals(ref ItemStackCollection animals)
    {
        foreach (var (key, _) in AllowedBuildings)
            if (Recipes.InstanceReadonly.buildings[key] is RecipeHostAnimals house)
                // The player has already bought the first animals, in the order of the price list.
                animals.Add(house.InstanceData.upgradeQueueCost.Skip(house.slotCount - house.BaseSlotCount));
    }

    /// <summary>Adds the prices of production buildings that the shop offers, and of the animals for new pens.</summary>
    static void AddShop(ref ItemStackCollection animals, ref ItemStackCollection productions)
    {
        var config = DeficitCalculatorData.Instance!;
        foreach (var offer in FindOffers(config.productionShopPages))
            productions.Add(offer.Cost);
        foreach (var offer in FindOffers(config.animalsShopPages))
            if (offer.EntityData is ProductionBuildingData { recipes: AnimalsRecipesData house })
                animals.Add(house.perInstanceData.GetClamped(offer.Current)?.upgradeQueueCost);
    }

    /// <summary>Returns the objects on these pages of the shop that the player's level allows and of which the player can have more.</summary>
    /// <remarks>An object has a <see cref="Requirement"/> for the level only until the player reaches that level.</remarks>
    static IEnumerable<ShopEntityItemData> FindOffers(IEnumerable<Variant<ShopPageData>> pages) =>
        from page in pages.Select(page => page.ToVariant()).Distinct()
        from offer in page!.availableElements.OfType<ShopEntityItemData>()
        let needsHigherLevel = offer.GetRequirement()?.GetRequirementByType(Requirement.Type.Level) is not null
        where !needsHigherLevel && offer.Current < offer.Limit
        select offer;
}
