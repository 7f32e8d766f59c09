using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks how profiles store tutorials, and what tutorials give to the player.</summary>
public class TutorialRulesTests
{
    [Fact]
    public async Task TutorialGivesMissingItemsAndCompletesOnlyOnce()
    {
        var player = await GamePlayer.Create();
        var id = TutorialId.FirstStartBakery;
        var (item, amount) = (GlobalConfigs.Instance.items.wheat, TutorialData.Instance.GetRequired(id, out _)!.Single().amount);
        int before = player.Inventory.items[item.itemId];

        await player.Play(new Modules.Tutorial.Start { id = id });
        Assert.Equal(Math.Max(before, amount), player.Inventory.items[item.itemId]);

        await player.Play(new Modules.Tutorial.Complete { id = id });
        await player.Refused(new Modules.Tutorial.Complete { id = id });
        await player.Refused(new Modules.Tutorial.Start { id = id });
        Assert.True(player.Server<Modules.Tutorial>().IsFinished(id));
    }

    /// <summary>The tutorial about orders needs a bread and a milk. The player has one bread already.</summary>
    [Fact]
    public async Task TutorialGivesOnlyMissingItemsAndItsRewardAtTheEnd()
    {
        var player = await GamePlayer.Create();
        var (id, bread, milk) = (TutorialId.FirstStartOrder, GlobalConfigs.Instance.items.bread, ContentFiles.Get<ItemData>("milk"));
        Assert.Equal((0, 0), (player.Inventory.items[bread.itemId], player.Inventory.items[milk.itemId]));
        await player.Give(ItemStack.Item(bread, 1));
        await player.Exchange(new Modules.Tutorial.Start { id = id }, price: [], [ItemStack.Item(milk, 1)]);
        await player.Exchange(new Modules.Tutorial.Complete { id = id }, price: [], TutorialData.Instance.rewards.Single(reward => reward.id == id).items);
    }

    [Fact]
    public async Task TipGivesItsRewardALimitedNumberOfTimes()
    {
        var player = await GamePlayer.Create();
        var tip = TipsData.Instance.GetTipData(TipId.CollectOrder)!;
        for (int i = 0; i < tip.count; i++)
            await player.Exchange(new Modules.Tutorial.CompleteTip { id = tip.id }, price: [], TipsData.Instance.rewards);
        Assert.EndsWith("already finished", (await player.Refused(new Modules.Tutorial.CompleteTip { id = tip.id })).Message);
    }

    /// <summary>The tutorial includes one free speedup of a flight. Players who skip the tutorial can use that speedup later.</summary>
    [Fact]
    public async Task SkippedTutorialLeavesOneFreeSpeedup()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 20 });
        await player.RunOnServer(new Modules.Status.ValidateModules { validateList = [nameof(Modules.Hydroplanes)] });
        player.Reload();
        await player.Play(new Modules.Tutorial.Start { id = TutorialId.Hydroplane });
        await player.Play(new Modules.Tutorial.Complete { id = TutorialId.Hydroplane });

        Assert.Equal(0, await SendPlane(player));
        await player.Play(new Modules.Hydroplanes.SpeedupPlaneRequest());
        for (int i = 0; player.Server<Modules.Hydroplanes>().planes![0]!.IsFinishFly; i++)
            await player.Play(new Modules.Hydroplanes.GetItemsRequest { slotIndex = i });

        Assert.NotEqual(0, await SendPlane(player));
        await player.Refused(new Modules.Hydroplanes.SpeedupPlaneRequest());
    }

    /// <summary>The tutorial asks the player to build a house and to buy a field. It gives exactly the coins for both.</summary>
    /// <remarks>The price of a field depends on how many the player has. Here, the player has only the fields of a new farm.</remarks>
    [Fact]
    public async Task TutorialGivesEnoughCoinsForItsPurchases()
    {
        var player = await GamePlayer.Create();
        var house = CityData.Instance.GetSlots(GameData.All<CityBuildingSlotData>().Single(slot => slot.name == "lilyHouse")).Single().sceneId;
        await player.Play(new TestRequests.BuildTown { level = 12 });
        await player.Play(new TestRequests.SetCityLevel { sceneId = house, level = 0 });
        await player.Play(new TestRequests.Take { stacks = [ItemStack.Money(player.Inventory.money)] });

        await player.Play(new Modules.Tutorial.Start { id = TutorialId.PopulationAndField });
        await player.Play(new Modules.PlayerCity.UpgradeBuilding { sceneId = house });
        await player.Play(player.Buy(GlobalConfigs.Instance.entities.field));
        Assert.Equal(0, player.Inventory.money);
    }

    /// <summary>If the player quits the game during a tutorial, some tutorials start again and others are aborted. A reconnect changes nothing.</summary>
    [Theory]
    [InlineData(TutorialId.FirstStartField, false, TutorialState.Seen)]
    [InlineData(TutorialId.FeedMill, false, TutorialState.Seen)]
    [InlineData(TutorialId.BuyDistrict, false, TutorialState.Aborted)]
    [InlineData(TutorialId.BuyDistrict, true, TutorialState.InProgress)]
    public async Task InterruptedTutorialStartsAgainOrIsAborted(TutorialId id, bool reconnecting, TutorialState state)
    {
        var player = await GamePlayer.Create();
        await player.Play(new Modules.Tutorial.Start { id = id });
        player = await GamePlayer.Create(player.Stored);
        await player.RunOnServer(new Modules.Status.ValidateModules { validateList = [nameof(Modules.Tutorial)], reconnecting = reconnecting });
        Assert.Equal(state, player.Server<Modules.Tutorial>().GetState(id));
    }

    /// <summary>Old profiles may have a high level but no tutorials. The first ones then count as completed, because the story waits for them.</summary>
    [Theory]
    [InlineData(1, TutorialState.Unseen)]
    [InlineData(20, TutorialState.Completed)]
    public async Task AdvancedPlayersHaveCompletedTheFirstTutorials(int level, TutorialState state)
    {
        var player = await GamePlayer.Create();
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, wallet => wallet["level"] = level, nameof(Modules.Inventory)));
        Assert.Equal(level > 1, player.Ask(() => Modules.Tutorial.InstanceReadonly.NeedValidate));
        await player.RunOnServer(new Modules.Status.ValidateModules { validateList = [nameof(Modules.Tutorial)] });
        Assert.Equal(state, player.Server<Modules.Tutorial>().GetState(TutorialId.FirstStartOrder));
    }

    [Fact]
    public async Task RedesignedTutorialsAreUnseenInOldProfiles()
    {
        // The numbers of the states in saved games. They must not change, and StoredMembersTests can't check them, because the module stores integers.
        const int seen = 0, completed = 3;
        var player = await GamePlayer.Create();
        var stored = StoredProfile.Edit(player.Stored, tutorial =>
        {
            tutorial["v"] = 0;
            tutorial["tutorials"] = new BsonDocument
            {
                { "Blast", completed },
                { "TalesTipTutorial", completed },
                { "GoldDiggerScoop", seen },
                { "Market", completed },
            };
        }, nameof(Modules.Tutorial));
        var module = (await GamePlayer.Create(stored)).Server<Modules.Tutorial>();
        Assert.Equal(TutorialState.Unseen, module.GetState(TutorialId.Blast));
        Assert.Equal(TutorialState.Unseen, module.GetState(TutorialId.TalesTipTutorial));
        Assert.Equal(TutorialState.Completed, module.GetState(TutorialId.Market));
        // This tutorial was the second part of GoldDiggerScoop, which the player has seen.
        Assert.Equal(TutorialState.Completed, module.GetState(TutorialId.GoldDiggerScoopTake));
    }

    /// <summary>Sends the first plane to an island, and returns the price in diamonds for ending this flight.</summary>
    static async Task<int> SendPlane(GamePlayer player)
    {
        var island = player.Ask(() =>
            HydroplaneData.Instance.islands.Select(island => island.ToVariant()!).First(Modules.Hydroplanes.InstanceReadonly.IsIslandReady));
        await player.Play(new TestRequests.Give { stacks = island.flyCost });
        await player.Play(new Modules.Hydroplanes.SendPlaneRequest { itemId = island.itemId });
        var home = player.Server<Modules.Hydroplanes>().planes![0]!.finishTime;
        // Something else that ends at another time is never free.
        Assert.NotEqual(0, player.Ask(() => SharedUtils.GetSpeedupCashCost(home + Duration.Seconds(1))));
        return player.Ask(() => SharedUtils.GetSpeedupCashCost(home, SpeedupType.Hydroplane));
    }
}
