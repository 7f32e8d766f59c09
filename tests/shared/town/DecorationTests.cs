using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks decorations: those from chests and from the shop, and those that have a lot in the town.</summary>
public class DecorationTests
{
    /// <summary>A chest that the architecture bureau sells. It contains one of several decorations, which is built in the town at once.</summary>
    static readonly SurpriseDecorChest Chest = ContentFiles.Get<SurpriseDecorChest>("paperTube");

    static readonly DecorData HayBale = ContentFiles.Get<DecorData>("hayBale");

    [Fact]
    public async Task BureauChestAddsADecorationToTheTown()
    {
        var player = await GrownPlayer.Create();
        var opened = await BuyChest(player);
        Assert.Equal("BureauChestOpened", player.Reported);
        Assert.False(opened.duplicate);
        Assert.Equal(1, player.Ask(CountChestDecorations));
    }

    [Fact]
    public async Task PlayerGetsSomethingElseInsteadOfADuplicateDecoration()
    {
        var player = await GrownPlayer.Create();
        await player.Play(new BuildAllFromChest());
        int decorations = player.Ask(CountChestDecorations);
        var opened = await BuyChest(player);
        Assert.True(opened.duplicate);
        Assert.Equal(decorations, player.Ask(CountChestDecorations));
        Assert.Contains(ArchitectureBureauData.Instance.GetExchange(opened.decorData!.rarity), opened.rewards);
    }

    /// <summary>Decorations from the shop need construction, but those from the player's storage don't.</summary>
    [Fact]
    public async Task StoredDecorationIsBuiltWhenItIsPlacedAgain()
    {
        var player = await GrownPlayer.Create();
        var id = await BuyHayBale(player);
        var stored = ItemStack.FarmDecor(HayBale, 1);
        await player.Exchange(new PlayerMap.MoveToInventoryRequest { sceneId = id, entityData = HayBale }, [], [stored]);

        var place = new PlayerMap.SpawnFromInventoryRequest { entityData = HayBale, x = 5, y = 6, flip = true };
        await player.Exchange(place, [stored], []);
        // The decoration gets its old id again, because it was the newest object on the farm.
        Assert.Equal(id, place.GetResult().sceneId);
        Assert.True(player.Server<PlayerMap>().objects[id] is PlayerBuilding { IsBuilt: true, x: 5, y: 6, d: true }); // d means that it is mirrored.
        await player.Refused(place);
    }

    [Fact]
    public async Task DecorationCanBeMovedAndMirrored()
    {
        var player = await GrownPlayer.Create();
        var id = await BuyHayBale(player);
        await player.Exchange(new PlayerMap.EditEntityRequest { id = id, x = 7, y = 8, flip = true }, [], []);
        Assert.True(player.Server<PlayerMap>().objects[id] is { x: 7, y: 8, d: true });
        await player.Exchange(new PlayerMap.EditEntityRequest { id = id, x = 7, y = 8, flip = false }, [], []);
        Assert.True(player.Server<PlayerMap>().objects[id] is { x: 7, y: 8, d: false });
    }

    [Fact]
    public async Task TownDecorationWithoutConstructionTimeGivesItsRewardAtOnce()
    {
        var (player, sign, lot) = await PrepareTownDecoration("loveCitySign");
        var start = new PlayerCity.StartBuildDecor { sceneId = lot };
        await player.Exchange(start, sign.cost, sign.reward);
        await player.Refused(start);
        await player.Refused(new PlayerCity.CompleteBuildDecor { sceneId = lot });
    }

    [Fact]
    public async Task TownDecorationGivesItsRewardAfterItsConstruction()
    {
        var (player, fountain, lot) = await PrepareTownDecoration("squareFountain");
        var start = new PlayerCity.StartBuildDecor { sceneId = lot };
        var finish = new PlayerCity.CompleteBuildDecor { sceneId = lot };
        await player.Exchange(start, fountain.cost, reward: []);
        await player.WaitFor(finish, fountain.duration);
        await player.Exchange(finish, price: [], fountain.reward);
        await player.Refused(start);
        await player.Refused(finish);
    }

    static int CountChestDecorations() => PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotSurpriseDecor>().Sum(slot => slot.level);

    static async Task<PlayerCity.BuyBureauChestResponse> BuyChest(GamePlayer player)
    {
        await player.Give(Chest.cost);
        return await player.Exchange(new PlayerCity.BuyBureauChest { chest = Chest }, [Chest.cost], response => response.rewards);
    }

    /// <summary>Buys a hay bale in the shop and places it on the farm.</summary>
    /// <returns>The id of the hay bale.</returns>
    static async Task<SceneId> BuyHayBale(GamePlayer player)
    {
        var buy = player.Buy(HayBale);
        await player.Play(buy);
        return buy.GetResult().sceneId;
    }

    /// <summary>Creates a player who can build a decoration of the town now, and pay for it.</summary>
    static async Task<(GamePlayer player, CityDecorationSlotData decoration, SceneId lot)> PrepareTownDecoration(string name)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 39 });
        var decoration = ContentFiles.Get<CityDecorationSlotData>(name);
        await player.Give(decoration.cost);
        return (player, decoration, ContentFiles.Get<CitySlotInstanceData>(name).sceneId);
    }

    /// <summary>Builds all decorations that the chest can contain, so that the next one is a duplicate.</summary>
    sealed class BuildAllFromChest : Module<PlayerCity>.Request
    {
        protected override void Process(PlayerCity city)
        {
            foreach (var lot in Chest.AvailableDecors)
                SurpriseDecorChest.Build(lot.SlotData!);
        }
    }
}
