using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Some hours of ordinary play. Tests check which quests and events count the player's actions.</summary>
static class WorkDay
{
    /// <summary>More diamonds than it costs to end any of the waiting times. The player pays all of them.</summary>
    const int Diamonds = 1000;

    /// <summary>Creates a player at level 40 with all buildings and plenty of coins and diamonds.</summary>
    public static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 40 });
        await player.Give(ItemStack.Money(1_000_000), ItemStack.Cash(20_000));
        return player;
    }

    /// <summary>Does each of the usual actions. The expected numbers in the tests depend on how often.</summary>
    /// <returns>The number of the ship's slots that were loaded, and of those that were unloaded after its return.</returns>
    public static async Task<(int loaded, int brought)> Do(GamePlayer player)
    {
        // Creates the first ships and orders.
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Cargoport), nameof(ArchitectureBureau), nameof(Blast)] });
        player.Reload();

        await Produce(player, "wheat", count: 2);
        await Produce(player, "milk", count: 2);
        await Produce(player, "bread", count: 1);
        await CutGrass(player);
        await BuildHouse(player);
        await OpenLand(player);
        await BuyAnimal(player);
        await UpgradeFactory(player);
        await EnlargeBarn(player);
        await CompleteOrder(player);
        await CompleteBureauOrder(player);
        await WinSortingRound(player);
        return await SendShip(player);
    }

    /// <summary>Produces an item in several slots of its buildings at the same time, and collects it.</summary>
    static async Task Produce(GamePlayer player, string item, int count)
    {
        var recipe = player.Ask(() => ItemsMap.Instance.GetRecipe(ContentFiles.Get<ItemData>(item).itemId)!);
        var slots = player.Ask(() => FindSlots(recipe).Take(count).ToArray());
        await player.Give([.. recipe.cost.Multiply(count)]);
        await player.Play(new Recipes.AddRecipes { recipe = recipe, list = slots });
        player.Wait(recipe.duration);
        // There are different requests for one slot and for several.
        await player.Play(count == 1
            ? new Recipes.CollectRecipe { building = slots[0].building, slot = slots[0].slot }
            : new Recipes.CollectRecipes { list = slots });
    }

    /// <summary>Returns all slots of the current player in which a recipe can run.</summary>
    static IEnumerable<Recipes.BuildingSlotInfo> FindSlots(RecipeData recipe) =>
        from building in Recipes.InstanceReadonly.buildings
        where building.Value.id == recipe.ItemId
        from slot in Enumerable.Range(0, building.Value.slotCount)
        select new Recipes.BuildingSlotInfo(building.Key, slot);

    static async Task CutGrass(GamePlayer player)
    {
        // The first grass grows within an hour.
        player.Wait(Duration.Hours(1));
        var grow = new Grass.Spawn { data = GrassData.Instance!.entities[0] };
        await player.Play(grow);
        await player.Play(new Grass.Harvest { sceneId = grow.GetResult().sceneId });
    }

    /// <summary>Builds a house in the town again.</summary>
    static async Task BuildHouse(GamePlayer player)
    {
        var house = ContentFiles.Get<CityBuildingInstanceData>("lilyHouse");
        var firstLevel = house.SlotData!.levels[0];
        await player.Play(new TestRequests.SetCityLevel { sceneId = house.sceneId, level = 0 });
        await player.Give([.. firstLevel.cost, .. firstLevel.finishCost]);
        // The same request starts and finishes the house.
        await player.Play(new PlayerCity.UpgradeBuilding { sceneId = house.sceneId });
        await player.Play(new PlayerCity.SpeedupUpgradeBuilding { sceneId = house.sceneId, cash = Diamonds });
        await player.Play(new PlayerCity.UpgradeBuilding { sceneId = house.sceneId });
    }

    static async Task OpenLand(GamePlayer player)
    {
        await player.Give(player.Ask(() => ExpansionsConfig.Instance.farm[0].cost));
        var begin = (Expansions.BeginUnlockExpansion)player.Ask(new SimulatedPlayerTown().OpenLand)!;
        await player.Play(begin);
        await player.Play(new Expansions.SpeedupUnlockExpansion { id = begin.id, cash = Diamonds });
        await player.Play(new Expansions.EndUnlockExpansion { id = begin.id });
    }

    /// <summary>Buys another animal for a pen.</summary>
    static async Task BuyAnimal(GamePlayer player)
    {
        var pen = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostAnimals>().First(pen => pen.UpgradeCost.exists));
        await player.Give(player.Ask(() => pen.UpgradeCost));
        await player.Play(new Recipes.UpgradeQueue { building = pen.sceneId });
    }

    static async Task UpgradeFactory(GamePlayer player)
    {
        var factory = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFactory>().First());
        var (upgrade, price) = player.Ask(() => Recipes.InstanceReadonly.CanUpgrade(factory.data, out var next, out var cost) ? (next!, cost!) : default);
        await player.Give([.. price]);
        await player.Play(new Recipes.UpgradeRecipes { recipesId = factory.id, upgradeId = upgrade.fileId });
    }

    static async Task EnlargeBarn(GamePlayer player)
    {
        await player.Give(player.Ask(() => GlobalConfigs.Instance.storage[Inventory.InstanceReadonly.storageLevel + 1].cost));
        await player.Play(new Inventory.UpgradeStorage());
    }

    static async Task CompleteOrder(GamePlayer player)
    {
        await player.Give(player.Server<Orderboard>().orders[0]!.required);
        await player.Play(new Orderboard.CollectOrderRequest { orderId = 0 });
    }

    static async Task CompleteBureauOrder(GamePlayer player)
    {
        await player.Give(player.Server<ArchitectureBureau>().order!.required);
        await player.Play(new ArchitectureBureau.CompleteOrder());
    }

    static async Task WinSortingRound(GamePlayer player)
    {
        await player.Play(new Blast.Start());
        await player.Play(new Cheat.CompleteEcoBlastLevel());
        await player.Play(new Blast.Complete());
    }

    /// <summary>Loads a ship, brings it back for diamonds and unloads it.</summary>
    static async Task<(int loaded, int brought)> SendShip(GamePlayer player)
    {
        var ship = player.Server<Cargoport>().ships![0]!;
        var (loaded, brought) = (ship.required.Length, ship.award.Length);
        await player.Give([.. ship.RequiredItems]);
        for (int i = 0; i < loaded; i++)
            await player.Play(new Cargoport.AddItemsRequest { itemIndex = i });
        await player.Play(new Cargoport.SpeedupShipRequest { cash = Diamonds });
        await player.RunOnServer(new Cargoport.GetItemsRequest { ships = [new() { items = [.. Enumerable.Range(0, brought)] }] });
        return (loaded, brought);
    }
}
