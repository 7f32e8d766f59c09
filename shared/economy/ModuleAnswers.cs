using Corvane.Modules;

namespace Corvane;

/// <summary>
/// What configuration asks of modules whose own rules are still to come. A module's own member of the same name takes
/// the place of the one here, which can then go.
/// </summary>
public static class ModuleAnswers
{
    extension(Experiments experiments)
    {
        /// <summary>The player's groups in experiments that run.</summary>
        public IEnumerable<ExperimentId> active => experiments.ids.Where(id => id.ToData() is { enabled: true });

        /// <summary>Names the set of running experiments; 0 without any.</summary>
        public ulong CalculateHashCode() => experiments.active.Aggregate(0UL, (hash, id) => hash ^ unchecked((ulong)id * 7));
    }

    extension(PlayerMapCollection objects)
    {
        public int CountOf(ItemId id) => objects.Values.Count(entity => entity.id == id);

        public IEnumerable<KeyValuePair<SceneId, PlayerEntity>> GetAllEntityById(ItemId id) => objects.Where(entry => entry.Value.id == id);
    }

    extension(PlayerMap map)
    {
        public bool HaveEntity(ItemId id) => map.objects.CountOf(id) > 0;

        public bool HaveBuildingEntity(ItemId id) => map.HaveEntity(id);
    }

    extension(Expansions expansions)
    {
        public IEnumerable<ExpansionId> UnlockedExpansions =>
            Enumerable.Range(0, expansions.opened.Length).Select(id => (ExpansionId)id).Where(id => expansions.opened[id]);
    }

    extension(Recipes recipes)
    {
        public int GetMoneyCount(ItemData item) => item.moneyCount;

        public int GetExpCount(ItemData item) => item.expCount;

        public Duration GetDuration(RecipeData recipe, Timestamp startTime) => recipe.duration;

        public bool CanCreate(ItemData item) => ItemsMap.Instance.GetRecipe(item.itemId) is { CanUse: true };

        public IEnumerable<RecipeHost> GetAllRecipeHosts(BuildingRecipesData container) => [];
    }

    extension(RecipeHost host)
    {
        public IEnumerable<ItemStack>? AllReadyItems => null;
    }

    extension(ItemData item)
    {
        /// <summary>How many buildings that make the item the player may own now.</summary>
        public int GetProductionBuildingLimit() =>
            ItemsMap.Instance.GetProductionBuilding(item.itemId, out _) is { } building && ShopData.Instance.GetAvailableItem(building) is IShopItem offer
                ? offer.CurrentLimit
                : 0;
    }

    extension(Hydroplanes planes)
    {
        /// <summary>An island that the player has bought gives the item.</summary>
        public bool CanGet(ItemData item) => HydroplaneData.Instance.GetAllRewards()
            .Any(reward => reward.Award.itemId == item.itemId && planes.boughtIslands?.ContainsKey(reward.Island.itemId) == true);
    }

    extension(Cargoport port)
    {
        /// <summary>What is still to be loaded.</summary>
        public IEnumerable<ItemStack> Required =>
            (port.ships ?? []).OfType<CargoportShip>().SelectMany(ship => ship.required ?? []).Where(slot => !slot.done).Select(slot => slot.item);
    }

    extension(Orderboard board)
    {
        public IEnumerable<ItemStack> Required => board.orders.OfType<Order>().SelectMany(order => order.required);

        public int CountOrdersWithItem(ItemData item) =>
            board.orders.OfType<Order>().Count(order => order.required.Any(stack => stack.itemId == item.itemId));

        public bool CanRemove => Inventory.InstanceReadonly.level >= OrderBoardConfig.Instance.cancellableLevel;
    }

    extension(Order order)
    {
        public bool IsCooldown => !order.activeTime.Passed;
    }

    extension(Variables variables)
    {
        public int CountUnseenNotifies(ShopPageData page) => 0;
    }

    extension(PlayerCity city)
    {
        /// <summary>Something in the city wears the skin.</summary>
        public bool HasSkin(CitySlotSkinData skin) => city.slots.Values.Any(slot => slot.skins.Contains(skin.itemId));

        public SceneId GetFirstSceneId(CitySlotData slot, bool districtUnlocked) => CityData.Instance.GetSlots(slot)
            .FirstOrDefault(place => !districtUnlocked || place.DistrictId <= city.lastDistrict)?.sceneId ?? SceneId.None;

        /// <summary>What keeps the player from the first place where that may stand.</summary>
        public Requirement? GetSlotRequirement(CitySlotData slot) => CityData.Instance.GetSlots(slot)
            .Select(place => Requirement.Level(place.requiredLevel, CompareType.GreaterOrEqual) + Requirement.District(place.DistrictId))
            .FirstOrDefault();
    }

    extension(PlayerCitySlot slot)
    {
        public bool Unlocked => CityData.Instance.GetSlot(slot.sceneId) is { } place
            && place.DistrictId <= PlayerCity.InstanceReadonly.lastDistrict && !place.GetRequirement(0);

        public void MustBeUnlocked()
        {
            if (!slot.Unlocked) throw new AssertionException("District locked");
        }
    }

    extension(PlayerCitySlotBuilding slot)
    {
        public bool CanUpgrade => CityData.Instance.GetSlotData(slot.sceneId) is CityBuildingSlotData building && slot.level < building.availableLevels.Length;

        public bool BuildInProgress => !slot.buildDuration.IsZero;
    }

    extension(PlayerCitySlotSurpriseDecor slot)
    {
        public bool IsBuilt => slot.level > 0;

        public void Upgrade() => slot.level++;
    }
}
