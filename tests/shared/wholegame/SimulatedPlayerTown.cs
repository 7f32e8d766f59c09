using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Develops farm and town for the simulated player <see cref="SimulatedPlayer"/>, with levels, buildings, land and upgrades.</summary>
sealed class SimulatedPlayerTown
{
    /// <summary>The number of coins to keep for seeds when paying for buildings, land or upgrades.</summary>
    const int Purse = 30;

    static Inventory Wallet => Inventory.InstanceReadonly;

    public RequestBase? TakeLevel() => Wallet.AvailableLevelUp ? new Inventory.LevelUpRequest() : null;

    public RequestBase? OpenChest() => Wallet.ChestsToOpen.FirstOrDefault() is { } first ? new Inventory.OpenChestRequest { chestData = first } : null;

    public RequestBase? FinishBuilding()
    {
        foreach (var (id, entity) in PlayerMap.InstanceReadonly.objects)
            if (entity is PlayerBuilding { IsBuilt: false, stepTime.Passed: true })
                return new PlayerMap.BuildBuildingStepRequest { id = id };
        foreach (var (id, zone) in Expansions.InstanceReadonly.inProgress)
            if (!zone.endTime.IsNull && zone.endTime.Passed)
                return new Expansions.EndUnlockExpansion { id = id };
        return null;
    }

    /// <summary>Returns the request that finishes a building of the town, or upgrades the one with the lowest level. Null if neither is possible.</summary>
    public RequestBase? BuildCity()
    {
        var buildings = PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotBuilding>()
            .Where(building => building is { Unlocked: true, CanUpgrade: true }).ToLookup(building => building.BuildInProgress);
        var next = buildings[true].FirstOrDefault(building => building.stepTime.Passed && Wallet.Enough(building.LevelData!.finishCost))
            ?? buildings[false].OrderBy(building => building.level).Take(1).FirstOrDefault(building => CanPay(building.LevelData!.cost));
        return next == null ? null : new PlayerCity.UpgradeBuilding { sceneId = next.sceneId };
    }

    public RequestBase? OpenDistrict()
    {
        int next = PlayerCity.InstanceReadonly.lastDistrict + 1;
        return CityData.Instance.districts.At(next).ToVariant() is { } district && district.GetRequirement().Satisfied() && CanPay(district.cost)
            ? new PlayerCity.UnlockDistrict { districtIndex = next }
            : null;
    }

    /// <summary>Returns the request that buys the cheapest available building for the farm, or null if there is none.</summary>
    public RequestBase? BuyBuilding()
    {
        var offer = ShopData.Instance.pages.SelectMany(page => page.pages.Prepend(page))
            .SelectMany(page => page.availableElements).OfType<ShopEntityItemData>()
            .Where(offer => offer.EntityData is BuildingData and not DecorData && offer.GetRequirement().Satisfied() && CanPay(offer.Cost!))
            .MinBy(offer => offer.Cost!.Sum(stack => stack.amount));
        return offer == null ? null : new PlayerMap.SpawnFromShopRequest { itemData = offer, x = 1, y = 1 };
    }

    public RequestBase? OpenLand()
    {
        var land = Expansions.InstanceReadonly;
        for (var id = ExpansionId.None; (int)id < GlobalConfigs.Instance.homeScene.expansions.Length; id++)
        {
            var neighbours = GlobalConfigs.Instance.homeScene.expansions[(int)id].neighbours;
            if (land.GetState(id) == Expansions.UnlockState.Locked
                && neighbours.Any(neighbour => land.GetState((ExpansionId)neighbour) == Expansions.UnlockState.Unlocked)
                && land.GetRequirements(id) is { } price && price.prerequisites.GetRequirement().Satisfied() && CanPay(price.cost))
                return new Expansions.BeginUnlockExpansion { id = id };
        }
        return null;
    }

    public RequestBase? Improve() => SimulatedPlayerEvents.SavesForBuilding ? null : EnlargeBarn() ?? BuySlot() ?? ImproveWorkshop();

    static RequestBase? EnlargeBarn() =>
        Wallet.storage > Wallet.storageLimit / 2 && GlobalConfigs.Instance.storage.At(Wallet.storageLevel + 1) is { } next && CanPay(next.cost)
            ? new Inventory.UpgradeStorage()
            : null;

    /// <summary>Returns the request that buys an animal or a slot in a factory, or null if the player can't pay for any.</summary>
    static RequestBase? BuySlot()
    {
        foreach (var (id, host) in Recipes.InstanceReadonly.buildings)
        {
            ItemStack[] cost = host switch
            {
                RecipeHostAnimals animals when !animals.data.SlotRequirements => animals.UpgradeCost,
                RecipeHostFactory { NextSlotInfo: { } next } factory when factory.slotCount < factory.MaxSlotCount => next.cost,
                _ => [],
            };
            if (cost.Length > 0 && PlayerMap.InstanceReadonly.objects[id] is PlayerBuilding { IsBuilt: true } && CanPay([.. cost, .. cost]))
                return new Recipes.UpgradeQueue { building = id };
        }
        return null;
    }

    static RequestBase? ImproveWorkshop()
    {
        foreach (var host in Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFactory>())
            if (Recipes.InstanceReadonly.CanUpgrade(host.data, out var next, out var cost) && host.data.upgrades!.GetRequirement().Satisfied() && CanPay(cost!))
                return new Recipes.UpgradeRecipes { recipesId = host.id, upgradeId = next!.fileId };
        return null;
    }

    /// <summary>Returns whether the player can pay a price and keep some coins. Diamonds are never spent.</summary>
    static bool CanPay(IEnumerable<ItemStack> cost) => cost.All(stack =>
        !stack.IsCurrency(CurrencyType.Cash) && Wallet.Count(stack) >= stack.amount + (stack.IsCurrency(CurrencyType.Money) ? Purse : 0));
}
