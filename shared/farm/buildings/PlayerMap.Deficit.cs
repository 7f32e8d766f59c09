namespace Corvane.Modules;

// Adds up the prices of land, animals and buildings that the player's level allows, but that the player hasn't bought yet. The game offers players the coins
// that they lack for these purchases.
public sealed partial class PlayerMap : IDeficitSource
{
    /// <inheritdoc/>
    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> collections)
    {
        Add(DeficitSourceType.Animals, GetPricesForOwnPens().Concat(GetPricesForNewPens()));
        Add(DeficitSourceType.LockBuildings, AllowedBuildings.SelectMany(pair => GetLandPrice(pair.Value)));
        Add(DeficitSourceType.Productions, FindOffers(DeficitCalculatorData.Instance!.productionShopPages).SelectMany(offer => offer.Cost));

        void Add(DeficitSourceType type, IEnumerable<ItemStack> prices)
        {
            // Other modules may have added prices to the same collection. It is a struct, so it must be stored again.
            var sum = collections.GetValueOrDefault(type);
            sum.Add(prices);
            collections[type] = sum;
        }
    }

    /// <summary>The farm's production buildings that the player's level allows. They can also stand on land that isn't unlocked yet.</summary>
    IEnumerable<KeyValuePair<SceneId, PlayerEntity>> AllowedBuildings =>
        objects.Where(pair => pair.Value.data is ProductionBuildingData building && building.Level <= Inventory.InstanceReadonly.level);

    /// <summary>Returns the prices of animals for which the player's pens still have room.</summary>
    IEnumerable<ItemStack> GetPricesForOwnPens() => AllowedBuildings
        .Select(pair => Recipes.InstanceReadonly.buildings[pair.Key]).OfType<RecipeHostAnimals>()
        // The player has already bought the first animals, in the order of the price list.
        .SelectMany(pen => pen.InstanceData.upgradeQueueCost.Skip(pen.slotCount - pen.BaseSlotCount));

    /// <summary>Returns the prices of animals for the pens that the player can still buy: one more of each kind.</summary>
    static IEnumerable<ItemStack> GetPricesForNewPens()
    {
        foreach (var offer in FindOffers(DeficitCalculatorData.Instance!.animalsShopPages))
            if (offer.EntityData is ProductionBuildingData { recipes: AnimalsRecipesData pen })
                foreach (var price in pen.perInstanceData.GetClamped(offer.Current)?.upgradeQueueCost ?? [])
                    yield return price;
    }

    /// <summary>Returns the price of the land on which a building stands, or nothing if the player has already bought it.</summary>
    /// <remarks>Land with several buildings counts several times. The sum is only an estimate, with which the game chooses offers.</remarks>
    static IEnumerable<ItemStack> GetLandPrice(PlayerEntity building)
    {
        var expansions = Expansions.InstanceReadonly;
        bool isLocked = Scene.ExpansionByCell.TryGetValue(new((int)building.x, (int)building.y), out var zone)
            && expansions.GetState(zone) == Expansions.UnlockState.Locked;
        return isLocked ? expansions.GetRequirements(zone)?.cost ?? [] : [];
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
