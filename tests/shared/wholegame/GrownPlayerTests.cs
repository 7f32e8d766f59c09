using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Tests;

/// <summary>Checks what only advanced players do, such as upgrading factories, setting skins and paying for speedups.</summary>
public class GrownPlayerTests
{
    [Fact]
    public async Task FactoryCanBeUpgradedLevelByLevelToTheLastOne()
    {
        var player = await Create();
        var factory = player.Ask(() => (RecipeHostFactory)Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostFactory).Value);
        var (recipe, levels) = player.Ask(() => (factory.data.elements[0], factory.data.levels));
        int shelf = player.Ask(factory.GetUpgradedStorageCount);
        await player.Give([.. recipe.cost, .. levels.SelectMany(level => level.cost)]);
        await player.Play(new Recipes.AddRecipe { building = factory.sceneId, recipe = recipe });
        var ready = player.Ask(() => factory.FinishTime);
        player.Wait(Duration.Seconds(1));

        var upgrade = player.Ask(Next);
        for (int level = 1; level < levels.Length; level++, upgrade = player.Ask(Next))
        {
            int money = player.Inventory.money;
            await player.Play(new Recipes.UpgradeRecipes { recipesId = factory.id, upgradeId = upgrade!.fileId });
            Assert.Equal(levels[level].cost.Single(stack => stack.IsCurrency(CurrencyType.Money)).amount, money - player.Inventory.money);
        }

        Assert.Null(upgrade);
        Assert.Equal(player.Ask(() => factory.data.MaxStorageCount), player.Ask(factory.GetUpgradedStorageCount));
        Assert.True(player.Ask(factory.GetUpgradedStorageCount) > shelf);
        // The upgrades don't change the duration of a recipe that has already started.
        Assert.Equal(ready, player.Ask(() => factory.FinishTime));
        Assert.True(player.Ask(() => Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null)) < recipe.duration);
        Assert.StartsWith("Max level", (await player.Refused(new Recipes.UpgradeRecipes { recipesId = factory.id, upgradeId = (FileId)1 })).Message);

        RecipesUpgradeData? Next() => Recipes.InstanceReadonly.CanUpgrade(factory.data, out var next, out _) ? next : null;
    }

    [Fact]
    public async Task ReadingProductionTimersAllocatesNoMemory()
    {
        var player = await Create();
        long allocated = player.Ask(() =>
        {
            var hosts = Recipes.InstanceReadonly.buildings.Values.ToArray();
            foreach (var host in hosts.Where(host => host.CanStart))
                host.AddRecipe(host.data.elements[0].fileId, host.FindFreeSlot());
            return Allocations.Measure(() => ReadTimers(hosts));
        });
        Assert.Equal(0, allocated);

        static void ReadTimers(RecipeHost[] hosts)
        {
            foreach (var host in hosts)
                Assert.True(host.FinishTime.IsActive && !host.Finished && !host.IsEmpty);
        }
    }

    /// <summary>Compost shortens the growing time of a field by a fixed duration. It can't speed up other buildings.</summary>
    [Fact]
    public async Task FieldsCanBeSpedUpWithCompostAndDiamonds()
    {
        var player = await Create();
        var (id, host) = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostFarm));
        var field = (RecipeHostFarm)host;
        var crop = player.Ask(() => field.data.elements.MaxBy(recipe => recipe.duration.value)!);
        await player.Give([.. crop.cost, .. field.data.speedupCost]);
        await player.Play(new Recipes.AddRecipe { building = id, recipe = crop });
        var ripe = player.Ask(() => field.FinishTime);

        await player.Play(new Recipes.SpeedupRecipe { building = id, cash = -1 });
        Assert.Equal(ripe - field.data.speedupDuration, player.Ask(() => field.FinishTime));

        var cash = new Recipes.SpeedupRecipes();
        cash.Add(id, player.Ask(() => SharedUtils.GetSpeedupCashCost(field.FinishTime)));
        await player.Play(cash);
        Assert.True(player.Ask(() => field.Finished));

        var tree = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostTree).Key);
        Assert.Equal("Not a farm", (await player.Refused(new Recipes.SpeedupRecipe { building = tree, cash = -1 })).Message);
    }

    /// <summary>The player gives a building a skin, collects the skin's first reward, and removes the skin again.</summary>
    [Fact]
    public async Task SkinMovesBetweenInventoryAndBuilding()
    {
        var player = await Create();
        var skin = player.Ask(() => GameData.All<CitySlotSkinData>().First(skin => skin is { hasReward: true, removable: true }));
        var sceneId = player.Ask(() => PlayerCity.InstanceReadonly.slots.Values.First(slot => slot.data!.SlotSkins.Contains(skin)).sceneId);
        var on = new PlayerCity.SetSlotSkin { sceneId = sceneId, groups = [new() { index = 0, skin = skin }] };
        await player.Refused(on);
        await player.Give(ItemStack.CitySlotSkin(skin, 1));

        await player.Play(on);
        Assert.Equal(0, player.Inventory.Count(skin.itemId));
        Assert.Equal([skin.rewardInfo.item], await player.PlayForRewards(new SkinReward.Collect { sceneId = sceneId, skin = skin }));
        Assert.Equal("Cannot collect a skin reward yet.", (await player.Refused(new SkinReward.Collect { sceneId = sceneId, skin = skin })).Message);

        await player.Play(new PlayerCity.SetSlotSkin { sceneId = sceneId, groups = [new() { index = 0 }] });
        Assert.Equal(1, player.Inventory.Count(skin.itemId));
        Assert.StartsWith("Skin index 1", (await player.Refused(new PlayerCity.SetSlotSkin { sceneId = sceneId, groups = [new() { index = 1 }] })).Message);
    }

    /// <summary>New players can't upgrade this house yet, but they must be able to change its skin.</summary>
    [Fact]
    public async Task SkinCanBeSetWhileTheNextLevelOfTheHouseIsLocked()
    {
        var player = await GamePlayer.Create();
        var house = player.Ask(() => PlayerCity.InstanceReadonly.slots.Values
            .First(slot => slot is PlayerCitySlotBuilding { IsBuilt: true, Unlocked: false } && slot.data!.SlotSkins.Any()));
        var skin = player.Ask(() => house.data!.SlotSkins.First());
        await player.Give(ItemStack.CitySlotSkin(skin, 1));
        await player.Play(new PlayerCity.SetSlotSkin { sceneId = house.sceneId, groups = [new() { skin = skin }] });
        Assert.True(player.Ask(() => PlayerCity.InstanceReadonly.HasSkin(skin)));
    }

    /// <summary>The clock is 1000 days ahead when the player gets the skin, and is then corrected.</summary>
    [Fact]
    public async Task SkinGivesNoExtraRewardsAfterAWrongClock()
    {
        var player = await Create();
        var skin = player.Ask(() => CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)!.SlotSkins.First());
        var now = player.Ask(() => Timestamp.Now);
        player.MoveTo(now + Duration.Days(1000));
        await player.Play(new TestRequests.PayForSkin { skin = skin });
        player.Reload();
        player.MoveTo(now);
        var present = new SkinReward.Collect { sceneId = FarmDogData.Instance.doghouseSlot, skin = skin };
        int presents = 0;
        for (; presents < 100 && await player.TrySend(present) == null; presents++)
            player.Wait(skin.rewardInfo.nextItemDuration);
        // The first reward is available immediately, and each further one after a fixed time.
        Assert.Equal(1 + (int)(skin.rewardInfo.availableDuration / skin.rewardInfo.nextItemDuration), presents);
    }

    /// <summary>A player who collects the rewards only once a day gets the full amount that the skin's offer promises.</summary>
    [Fact]
    public async Task OneVisitADayIsEnoughForAllRewardsOfASkin()
    {
        var player = await Create();
        var skin = player.Ask(() => CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)!.SlotSkins.First());
        await player.Play(new TestRequests.PayForSkin { skin = skin });
        int money = player.Inventory.money;
        while (await player.TrySend(new SkinReward.Collect { sceneId = FarmDogData.Instance.doghouseSlot, skin = skin }) == null)
            player.Wait(Duration.Days(1));
        Assert.Equal(skin.rewardInfo.Total.amount, player.Inventory.money - money);
    }

    /// <summary>The player can buy a doghouse for real money, whether or not the ordinary one has already been built.</summary>
    [Theory]
    [InlineData(1), InlineData(40)]
    public async Task BoughtDoghouseIsBuiltAtOnceAndGivesItsRewards(int level)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = level });
        var skin = player.Ask(() => CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)!.SlotSkins.First());

        await player.Play(new TestRequests.PayForSkin { skin = skin });

        Assert.True(player.Server<FarmDog>().BuiltPremiumDoghouse);
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDefaultDoghouseReward()));
        var premium = player.Ask(() => FarmDogData.Instance.premiumDailyReward.currency);
        Assert.True(Assert.Single(await player.PlayForRewards(new FarmDog.TryClaimDailyReward())).IsCurrency(premium));
        Assert.Equal([skin.rewardInfo.item], await player.PlayForRewards(new SkinReward.Collect { sceneId = FarmDogData.Instance.doghouseSlot, skin = skin }));
    }

    /// <summary>A chest adds a new decoration to the town. If it contains a duplicate, the player gets something else instead.</summary>
    [Fact]
    public async Task BureauChestAddsADecorationUntilItIsADuplicate()
    {
        var player = await Create();
        var chest = player.Ask(() => GameData.All<SurpriseDecorChest>().First(chest => chest.CanDropDecor));
        await player.Give(chest.cost.WithAmount(chest.cost.amount * 100));
        bool duplicate = false;
        for (int i = 0; i < 100 && !duplicate; i++)
        {
            int decorations = player.Ask(Levels);
            var request = new PlayerCity.BuyBureauChest { chest = chest };
            await player.Play(request);
            duplicate = request.GetResult().duplicate;
            Assert.Equal(duplicate ? 0 : 1, player.Ask(Levels) - decorations);
        }
        Assert.True(duplicate);

        static int Levels() => PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotSurpriseDecor>().Sum(slot => slot.level);
    }

    [Fact]
    public async Task StoredDecorationIsBuiltWhenItIsPlacedAgain()
    {
        var player = await Create();
        var offer = player.Ask(() => ShopData.Instance.pages.SelectMany(page => page.pages.Prepend(page)).SelectMany(page => page.availableElements)
            .OfType<ShopEntityItemData>().First(offer => offer.EntityData is DecorData && offer.GetRequirement().Satisfied()));
        var bought = new PlayerMap.SpawnFromShopRequest { itemData = offer, x = 2, y = 3 };
        await player.Play(bought);
        var decor = player.Ask(() => offer.EntityData!);

        await player.Play(new PlayerMap.MoveToInventoryRequest { sceneId = bought.GetResult().sceneId, entityData = decor });
        Assert.Equal(1, player.Inventory.Count(decor.itemId));
        var placed = new PlayerMap.SpawnFromInventoryRequest { entityData = decor, x = 5, y = 6 };
        await player.Play(placed);
        await player.Refused(placed);

        // The decoration gets its old id again, because no other object has taken that id.
        Assert.Equal(bought.GetResult().sceneId, placed.GetResult().sceneId);
        Assert.True(player.Server<PlayerMap>().objects[placed.GetResult().sceneId] is PlayerBuilding { IsBuilt: true, x: 5, y: 6 });
    }

    /// <summary>Tickets replace the items that a ship asks for, and diamonds end the journeys of ships and planes.</summary>
    [Fact]
    public async Task ShipsAndPlanesCanBeSpedUp()
    {
        var player = await Create();
        await player.Give(ItemStack.Ticket(player.Ask(() => CargoportConfig.Instance.Ticket), 20));
        int slotCount = player.Server<Cargoport>().ships![0]!.required.Length;
        for (int i = 0; i < slotCount; i++)
            await player.Play(new Cargoport.AddItemsRequest { shipId = 0, itemIndex = i, useTicket = true });
        var unload = new Cargoport.GetItemsRequest { ships = [new() { shipId = 0, items = [.. Enumerable.Range(0, slotCount)] }] };
        Assert.Equal("The cargo 0 hasn't arrived yet", (await player.Refused(unload)).Message);
        Assert.Equal("Not enough cash to speed up", (await player.Refused(new Cargoport.SpeedupShipRequest { cash = 1 })).Message);
        await player.Play(new Cargoport.SpeedupShipRequest { cash = 1000 });
        await player.Ask(unload);
        Assert.All(player.Server<Cargoport>().ships![0]!.required, item => Assert.False(item.done));

        var island = player.Ask(() => HydroplaneData.Instance.islands.Select(island => island.ToVariant()!).First(Hydroplanes.InstanceReadonly.IsIslandReady));
        await player.Give(island.flyCost);
        await player.Play(new Hydroplanes.SendPlaneRequest { itemId = island.itemId });
        await player.Refused(new Hydroplanes.GetItemsRequest());
        await player.Play(new Hydroplanes.SpeedupPlaneRequest { cash = 1000 });
        for (int i = 0; player.Server<Hydroplanes>().planes![0]!.IsFinishFly; i++)
            Assert.NotEmpty(await player.PlayForRewards(new Hydroplanes.GetItemsRequest { slotIndex = i }));
        Assert.True(player.Server<Hydroplanes>().planes![0]!.IsReadyToFly);
    }

    /// <summary>The last order of a series gives a chest. Diamonds end the pause before the next series.</summary>
    [Fact]
    public async Task BureauGivesAChestForAWholeSeries()
    {
        var player = await Create();
        int count = player.Server<ArchitectureBureau>().targetCount;
        for (int i = 1; i <= count; i++)
        {
            await player.Give(player.Server<ArchitectureBureau>().order!.required);
            var request = new ArchitectureBureau.CompleteOrder();
            await player.Play(request);
            Assert.Equal(i == count, request.GetResult().chestReward != null);
        }
        Assert.Equal("Time Passed", (await player.Refused(new ArchitectureBureau.CompleteOrder())).Message);

        await player.Play(new ArchitectureBureau.Update());
        Assert.True(player.Server<ArchitectureBureau>().IsCooldown);
        await player.Play(new ArchitectureBureau.SpeedupCooldown { cash = 1000 });
        Assert.Equal(0, player.Server<ArchitectureBureau>().completed);
    }

    /// <summary>An order can be missing after loading, because its items no longer exist in the configuration.</summary>
    [Fact]
    public async Task BureauReplacesAMissingOrderOfASeries()
    {
        var player = await Create();
        await player.Give(player.Server<ArchitectureBureau>().order!.required);
        await player.Play(new ArchitectureBureau.CompleteOrder());
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, bureau => bureau.Remove("order"), nameof(ArchitectureBureau)));
        await player.Give(player.Server<ArchitectureBureau>().order!.required);
        await player.Play(new ArchitectureBureau.CompleteOrder());
        Assert.Equal(2, player.Server<ArchitectureBureau>().completed);
    }

    /// <summary>The server must load the bureau at login. During an upgrade, loading it would start orders that the client doesn't predict.</summary>
    [Fact]
    public async Task ClientAndServerAgreeAfterThePauseOfTheBureau()
    {
        var player = await GamePlayer.Create((await Create()).Stored);
        player.Wait(Duration.Days(10));
        await player.Play(new Improve { sceneId = player.Ask(() => CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>().First().sceneId) });
        await player.Play(new ArchitectureBureau.Update());
        Assert.False(player.Server<ArchitectureBureau>().IsCooldown);
    }

    /// <summary>When the player pays for new offers, the wait for the next free ones starts over.</summary>
    [Fact]
    public async Task MarketSlotsAndRefreshesCanBeBought()
    {
        var player = await Create();
        int slotCount = player.Server<Market>().slots!.Length;
        int cash = player.Inventory.cash, price = player.Ask(() => Market.InstanceReadonly.NextSlotCost);
        await player.Play(new Market.PurchaseSlot());
        Assert.Equal((slotCount + 1, cash - price), (player.Server<Market>().slots!.Length, player.Inventory.cash));
        Assert.NotNull(player.Server<Market>().slots![^1]);

        player.Wait(Duration.Minutes(1));
        await player.Refused(new Market.UpdateOffers());
        await player.Ask(new Market.SpeedupUpdate { cash = 1000 });
        Assert.Equal(player.Ask(() => Timestamp.Now), player.Server<Market>().updated);
    }

    /// <summary>Creates a player at level 40 with all buildings and plenty of coins and diamonds.</summary>
    static async Task<GamePlayer> Create()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 40 });
        await player.Give(ItemStack.Money(1_000_000), ItemStack.Cash(20_000));
        await player.Ask(new Status.ValidateModules { validateList = [nameof(Market), nameof(Cargoport), nameof(Hydroplanes), nameof(ArchitectureBureau)] });
        return player;
    }

    /// <summary>Reports that a building in the town has been upgraded.</summary>
    sealed class Improve : Module<PlayerCity>.Request
    {
        public SceneId sceneId;

        protected override void Process(PlayerCity city) => Module.DispatchServerEvent(new PlayerCity.UpgradeBuildingEvent(sceneId, 2));
    }
}
