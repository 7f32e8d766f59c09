namespace Corvane.Modules;

// Adds up the prices of land, animals and buildings that the player's level allows, but that the player hasn't bought yet.
public sealed partial class PlayerMap : IDeficitSource
{
    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> collections)
    {
        var animals = collections.GetValueOrDefault(DeficitSourceType.Animals);
        var lockBuildings = collections.GetValueOrDefault(DeficitSourceType.LockBuildings);
        var productions = collections.GetValueOrDefault(DeficitSourceType.Productions);

        AddBuildings(ref animals, ref lockBuildings);
        AddShop(ref animals, ref productions);

        collections[DeficitSourceType.Animals] = animals;
        collections[DeficitSourceType.LockBuildings] = lockBuildings;
        collections[DeficitSourceType.Productions] = productions;
    }

    /// <summary>Adds the prices of locked expansions on which buildings already stand, and of animals for which the player's pens still have room.</summary>
    void AddBuildings(ref ItemStackCollection animals, ref ItemStackCollection lockBuildings)
    {
        var expansions = Expansions.InstanceReadonly;
        var zones = Scene.ExpansionByCell;
        foreach (var (key, entity) in objects)
        {
            if (entity.data is not ProductionBuildingData building || building.Level > Inventory.InstanceReadonly.level)
                continue;
            if (zones.TryGetValue(new((int)entity.x, (int)entity.y), out var zone) && zone > 0
                && expansions.GetState(zone) == Expansions.UnlockState.Locked)
                lockBuildings.Add(expansions.GetRequirements(zone)?.cost);
            if (Recipes.InstanceReadonly.buildings[key] is RecipeHostAnimals house)
                animals.Add(house.InstanceData.upgradeQueueCost.Skip(house.slotCount - house.BaseSlotCount));
        }
    }

    static void AddShop(ref ItemStackCollection animals, ref ItemStackCollection productions)
    {
        var config = DeficitCalculatorData.Instance!;
        var animalPages = config.animalsShopPages.Select(page => page.ToVariant()).ToList();
        var productionPages = config.productionShopPages.Select(page => page.ToVariant()).ToList();
        foreach (var page in animalPages.Union(productionPages))
        {
            foreach (var offer in page!.availableElements.OfType<ShopEntityItemData>())
            {
                if (offer.GetRequirement()?.GetRequirementByType(Requirement.Type.Level) || offer.Current >= offer.Limit)
                    continue;
                if (productionPages.Contains(page))
                    productions.Add(offer.Cost);
                if (animalPages.Contains(page) && offer.EntityData is ProductionBuildingData { recipes: AnimalsRecipesData house })
                    animals.Add(house.perInstanceData.GetClamped(offer.Current)?.upgradeQueueCost);
            }
        }
    }
}
