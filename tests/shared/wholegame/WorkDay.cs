using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Some hours of ordinary play. Tests check which quests and events count the player's actions.</summary>
static class WorkDay
{
    /// <summary>Creates a player at level 40 with all buildings and plenty of coins and diamonds.</summary>
    public static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 40 });
        await player.Give(ItemStack.Money(1_000_000), ItemStack.Cash(20_000));
        return player;
    }

    /// <summary>
    /// Harvests two fields, milks two cows, bakes a bread, cuts grass, builds a house, opens land, buys a slot and two upgrades, completes an
    /// order, a bureau order and a ship, and wins a round in the sorting yard.
    /// </summary>
    /// <returns>The number of the ship's slots that were loaded, and of those that were unloaded after its return.</returns>
    public static async Task<(int loaded, int brought)> Do(GamePlayer player)
    {
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Cargoport), nameof(ArchitectureBureau), nameof(Blast)] });
        player.Reload();
        foreach (var (item, count) in new[] { ("wheat", 2), ("milk", 2), ("bread", 1) })
            await Produce(player, item, count);
        player.Wait(Duration.Hours(1));
        var grass = new Grass.Spawn { data = GrassData.Instance!.entities[0] };
        await player.Play(grass);
        await player.Play(new Grass.Harvest { sceneId = grass.GetResult().sceneId });

        await Build(player);
        await player.Give(player.Server<Orderboard>().orders[0]!.required);
        await player.Play(new Orderboard.CollectOrderRequest { orderId = 0 });
        await player.Give(player.Server<ArchitectureBureau>().order!.required);
        await player.Play(new ArchitectureBureau.CompleteOrder());
        await player.Play(new Blast.Start());
        await player.Play(new Cheat.CompleteEcoBlastLevel());
        await player.Play(new Blast.Complete());
        return await Ship(player);
    }

    static async Task Produce(GamePlayer player, string item, int count)
    {
        var recipe = player.Ask(() => ItemsMap.Instance.GetRecipe(ContentFiles.Get<ItemData>(item).itemId)!);
        Recipes.BuildingSlotInfo[] slots = player.Ask(() => Recipes.InstanceReadonly.buildings.Where(pair => pair.Value.id == recipe.ItemId)
            .SelectMany(pair => Enumerable.Range(0, pair.Value.slotCount).Select(slot => new Recipes.BuildingSlotInfo(pair.Key, slot))).Take(count).ToArray());
        await player.Give([.. recipe.cost.Multiply(count)]);
        await player.Play(new Recipes.AddRecipes { recipe = recipe, list = slots });
        player.Wait(recipe.duration);
        await player.Play(count == 1
            ? new Recipes.CollectRecipe { building = slots[0].building, slot = slots[0].slot }
            : new Recipes.CollectRecipes { list = slots });
    }

    static async Task Build(GamePlayer player)
    {
        var house = CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>().First(lot => lot.name == "lilyHouse");
        await player.Play(new TestRequests.SetCityLevel { sceneId = house.sceneId, level = 0 });
        await player.Give([.. house.SlotData!.levels[0].cost, .. house.SlotData.levels[0].finishCost]);
        await player.Play(new PlayerCity.UpgradeBuilding { sceneId = house.sceneId });
        await player.Play(new PlayerCity.SpeedupUpgradeBuilding { sceneId = house.sceneId, cash = 1000 });
        await player.Play(new PlayerCity.UpgradeBuilding { sceneId = house.sceneId });

        await player.Give(player.Ask(() => ExpansionsConfig.Instance.farm[0].cost));
        var land = (Expansions.BeginUnlockExpansion)player.Ask(new SimulatedPlayerTown().OpenLand)!;
        await player.Play(land);
        await player.Play(new Expansions.SpeedupUnlockExpansion { id = land.id, cash = 1000 });
        await player.Play(new Expansions.EndUnlockExpansion { id = land.id });

        var (pen, animals) = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostAnimals { UpgradeCost.exists: true }));
        await player.Give(player.Ask(() => ((RecipeHostAnimals)animals).UpgradeCost));
        await player.Play(new Recipes.UpgradeQueue { building = pen });

        var factory = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFactory>().First());
        var (upgrade, price) = player.Ask(() => Recipes.InstanceReadonly.CanUpgrade(factory.data, out var next, out var cost) ? (next!, cost!) : default);
        await player.Give([.. price]);
        await player.Play(new Recipes.UpgradeRecipes { recipesId = factory.id, upgradeId = upgrade.fileId });

        await player.Give(player.Ask(() => GlobalConfigs.Instance.storage[Inventory.InstanceReadonly.storageLevel + 1].cost));
        await player.Play(new Inventory.UpgradeStorage());
    }

    static async Task<(int loaded, int brought)> Ship(GamePlayer player)
    {
        var ship = player.Server<Cargoport>().ships![0]!;
        var (loaded, brought) = (ship.required.Length, ship.award.Length);
        await player.Give([.. ship.required.Select(slot => slot.item)]);
        for (int i = 0; i < loaded; i++)
            await player.Play(new Cargoport.AddItemsRequest { itemIndex = i });
        await player.Play(new Cargoport.SpeedupShipRequest { cash = 1000 });
        await player.RunOnServer(new Cargoport.GetItemsRequest { ships = [new() { items = [.. Enumerable.Range(0, brought)] }] });
        return (loaded, brought);
    }
}
