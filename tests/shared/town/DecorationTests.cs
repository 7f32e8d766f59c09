using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks decorations: those from chests and from the shop, and those that have a lot in the town.</summary>
public class DecorationTests
{
    /// <summary>A chest adds a new decoration to the town. If it contains a duplicate, the player gets something else instead.</summary>
    [Fact]
    public async Task BureauChestAddsADecorationUntilItIsADuplicate()
    {
        var player = await GrownPlayer.Create();
        var chest = player.Ask(() => GameData.All<SurpriseDecorChest>().First(chest => chest.CanDropDecor));
        const int mostChests = 100;
        await player.Give(chest.cost.WithAmount(chest.cost.amount * mostChests));

        for (int i = 0; i < mostChests; i++)
        {
            int decorations = player.Ask(CountDecorations);
            var opened = await player.Exchange(new PlayerCity.BuyBureauChest { chest = chest }, [chest.cost], response => response.rewards);
            Assert.Equal("BureauChestOpened", player.Reported);
            if (opened.duplicate)
            {
                Assert.Equal(decorations, player.Ask(CountDecorations));
                Assert.Contains(ArchitectureBureauData.Instance.GetExchange(opened.decorData!.rarity), opened.rewards);
                return;
            }
            Assert.Equal(decorations + 1, player.Ask(CountDecorations));
        }
        Assert.Fail("No chest has contained a duplicate.");

        static int CountDecorations() => PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotSurpriseDecor>().Sum(slot => slot.level);
    }

    [Fact]
    public async Task StoredDecorationIsBuiltWhenItIsPlacedAgain()
    {
        var player = await GrownPlayer.Create();
        var offer = player.Ask(FindOffer);
        var decor = player.Ask(() => (DecorData)offer.EntityData!);
        var stored = ItemStack.FarmDecor(decor, 1);
        var buy = new PlayerMap.SpawnFromShopRequest { itemData = offer, x = 2, y = 3 };
        await player.Play(buy);
        var id = buy.GetResult().sceneId;

        await player.Exchange(new PlayerMap.MoveToInventoryRequest { sceneId = id, entityData = decor }, [], [stored]);
        var place = new PlayerMap.SpawnFromInventoryRequest { entityData = decor, x = 5, y = 6, flip = true };
        await player.Exchange(place, [stored], []);
        // The decoration gets its old id again, because it was the newest object on the farm.
        Assert.Equal(id, place.GetResult().sceneId);
        Assert.True(player.Server<PlayerMap>().objects[id] is PlayerBuilding { IsBuilt: true, x: 5, y: 6, d: true });
        await player.Refused(place);

        await player.Exchange(new PlayerMap.EditEntityRequest { id = id, x = 7, y = 8 }, [], []);
        Assert.True(player.Server<PlayerMap>().objects[id] is PlayerBuilding { IsBuilt: true, x: 7, y: 8, d: false });

        // Returns the first decoration in the shop that the player can buy.
        static ShopEntityItemData FindOffer() => ShopData.Instance.pages
            .SelectMany(page => page.pages.Prepend(page))
            .SelectMany(page => page.availableElements)
            .OfType<ShopEntityItemData>()
            .First(offer => offer.EntityData is DecorData && offer.GetRequirement().Satisfied());
    }

    /// <summary>The sign is finished at once, and the fountain after an hour.</summary>
    [Theory]
    [InlineData("loveCitySign"), InlineData("squareFountain")]
    public async Task TownDecorationCostsItsPriceAndGivesItsReward(string name)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 39 });
        var decoration = ContentFiles.Get<CityDecorationSlotData>(name);
        await player.Give(decoration.cost);
        var lot = ContentFiles.Get<CitySlotInstanceData>(name).sceneId;
        var start = new PlayerCity.StartBuildDecor { sceneId = lot };
        var finish = new PlayerCity.CompleteBuildDecor { sceneId = lot };
        if (decoration.duration.IsZero)
        {
            await player.Exchange(start, decoration.cost, decoration.reward);
        }
        else
        {
            await player.Exchange(start, decoration.cost, reward: []);
            await player.WaitFor(finish, decoration.duration);
            await player.Exchange(finish, price: [], decoration.reward);
        }
        await player.Refused(start);
        await player.Refused(finish);
    }
}
