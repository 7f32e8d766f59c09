using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the feed mill with drags, clicks and sweeps.</summary>
public sealed class MillTests : FarmGameTests
{
    static Inventory Wallet => Inventory.InstanceReadonly;

    static ItemData Wheat => GlobalConfigs.Instance.items.wheat!;

    static ManufactureEntityBehaviour FeedMill => FindBuilding<ManufactureEntityBehaviour>("feedMill");

    /// <summary>What the mill needs for a sack of feed, and what the sack contains.</summary>
    static ManufactureData.Manufacture Recipe => FeedMill.Mill.Data.manufacture;

    static ItemData Feed => Recipe.RewardItem!;

    static int FeedPerSack => Recipe.reward.Single().amount;

    static ManufactureScreen Panel => (ManufactureScreen)Top;

    /// <summary>The tile in the panel from which wheat can be dragged into the mill. A click on the tile adds wheat, too.</summary>
    static ManufactureItemView WheatTile => Panel.GetItemView(Wheat.itemId)!;

    [Fact]
    public void WheatDroppedBesideTheTrayReturnsToThePanel()
    {
        RestartAtTheMill(wheat: 20);
        int wheat = Wallet.Count(Wheat);
        DragWheatTo(App.Center(WheatTile.Rect) + new Vector2(0, 200));
        Assert.Equal(wheat, Wallet.Count(Wheat));
    }

    [Fact]
    public void MillTurnsCropsIntoFeedThatOneSweepCollects()
    {
        RestartAtTheMill(wheat: 20);
        int wheat = Wallet.Count(Wheat);
        ChooseLoads(3);
        DragWheatTo(App.Center(Panel.CurrentMachine.Rect));
        Assert.Equal(wheat - 3, Wallet.Count(Wheat));
        Assert.Equal(3 * Recipe.GetPoints(Wheat), FeedMill.Mill.fill);

        // Twelve loads of wheat make exactly two sacks.
        ClickWheat(times: 3);
        Assert.Equal(wheat - 12, Wallet.Count(Wheat));
        Assert.Equal(0, FeedMill.Mill.fill);
        Assert.Equal(2, CountSacks());

        App.Advance(2);
        int feed = Wallet.Count(Feed);
        SweepShelf();
        App.Advance(3);
        Assert.Equal(feed + 2 * FeedPerSack, Wallet.Count(Feed));
        Assert.Equal(FakeInventory.Storage, Wallet.storage);
        Assert.Equal(0, CountSacks());
    }

    /// <summary>When the shelf is full, the panel asks the player to collect the feed. This message replaces the crops.</summary>
    [Fact]
    public void FullShelfStopsTheMill()
    {
        RestartAtTheMill(wheat: 30);
        ChooseLoads(3);
        ClickWheat(times: 8);
        Assert.Equal(0, FeedMill.Mill.CountFreeSlots());
        Assert.False(WheatTile.IsRunning);
    }

    [Fact]
    public void FullBarnOffersAnUpgrade()
    {
        FillShelf();
        int roomForOneSack = FeedPerSack + 1;
        Game.RestartLater(Duration.Zero, wallet => wallet.FillBarn(roomForOneSack));
        OpenMill();
        SweepShelf();
        App.Advance(2);
        Assert.IsType<InventoryUpgradeScreen>(Top);
        Assert.Equal(1, FeedMill.Mill.CountFreeSlots());
    }

    [Fact]
    public void DraggedCropShowsHowOftenItIsAdded()
    {
        RestartAtTheMill(wheat: 20);
        ChooseLoads(1);
        Assert.Empty(DragWheatAndReadBadges());
        ChooseLoads(3);
        Assert.Equal(["3"], DragWheatAndReadBadges());
    }

    /// <summary>Both mills share one panel. The player opens the other one before the new sack has reached the shelf.</summary>
    /// <param name="seconds">The time until then: the sack is still in the mill, or already flying.</param>
    [Theory]
    [InlineData(.1f), InlineData(.6f)]
    public void NewSackStaysOnTheShelfOfItsMill(float seconds)
    {
        Build("bigFeedMill", new(8, 5));
        RestartAtTheMill(wheat: 6);
        ChooseLoads(3);
        App.Click(WheatTile.Rect);
        App.Advance(seconds);
        App.Click(WheatTile.Rect);
        App.Advance(seconds);
        FindBuilding<ManufactureEntityBehaviour>("bigFeedMill").Tap();
        // The big mill doesn't accept wheat.
        App.Until(() => Top is ManufactureScreen { active: true } panel && panel.GetItemView(Wheat.itemId) == null);
        Assert.DoesNotContain(Panel.Object.AllBelow<Image>().ToArray(), image => image.Object.IsLive && image.Sprite?.Name == Feed.name);
        App.Advance(2);
        Assert.DoesNotContain(Panel.StorageList.Elements, slot => slot.IsReady);

        int feed = Wallet.Count(Feed);
        OpenMill();
        App.Click(Panel.StorageList.GetElement(0).Rect);
        App.Advance(2);
        Assert.Equal(feed + FeedPerSack, Wallet.Count(Feed));
    }

    [Fact]
    public void MillShowsItsSacksOnlyAfterTheConstruction()
    {
        Game.RestartLater(Duration.Zero, map: map =>
        {
            var site = map.objects.Values.OfType<PlayerBuilding>().Single(building => building.data!.name == "feedMill");
            // The construction time is over, but the player hasn't clicked the building yet.
            site.step = -1;
            site.stepTime = Timestamp.Now;
            site.buildDuration = Duration.Minutes(1);
        });
        var mill = FeedMill;
        var house = mill.Object.AllBelow<PlayerEntityView>().ToArray().Single(view => view.FindPart("sails") != null);
        var sacks = house.FindPart("parts")!;
        Assert.NotSame(mill.View, house);
        Assert.False(sacks.Active);

        // The click completes the construction.
        mill.Tap();
        App.Advance(2);
        Assert.Same(mill.View, house);
        Assert.True(sacks.Active);
    }

    /// <summary>Restarts the game for a player with this much wheat, and opens the panel of the feed mill.</summary>
    void RestartAtTheMill(int wheat)
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.SetItems(wheat, "wheat"));
        OpenMill();
    }

    void OpenMill()
    {
        FeedMill.Tap();
        App.Advance(1.5f);
    }

    /// <summary>Chooses how often a click or drag adds a crop to the mill.</summary>
    /// <param name="loads">One of the three buttons, from 1 on the left to 3 on the right.</param>
    void ChooseLoads(int loads) => App.Click(Panel.Multiplier.Rect.ScreenAt((loads - .5f) / 3, .5f));

    void ClickWheat(int times)
    {
        for (int i = 0; i < times; i++)
        {
            App.Click(WheatTile.Rect);
            App.Advance(.5f);
        }
    }

    void DragWheatTo(Vector2 position)
    {
        App.Drag(6, App.Center(WheatTile.Rect), position);
        App.Advance(.5f);
    }

    /// <summary>Drags wheat into the mill, and returns the texts of all badges that are visible just before the player drops it.</summary>
    string[] DragWheatAndReadBadges()
    {
        App.Press(App.Center(WheatTile.Rect));
        App.MoveTo(App.Center(Panel.CurrentMachine.Rect));
        App.Frames(2);
        string[] badges = [.. Panel.Object.AllBelow<Badge>().ToArray().Select(badge => badge.Text)];
        App.Release();
        App.Advance(1);
        return badges;
    }

    /// <summary>Collects the feed with a drag over all slots of the shelf.</summary>
    void SweepShelf() => App.Drag(6, App.Center(Panel.StorageList.Elements.First().Rect), App.Center(Panel.StorageList.Elements.Last().Rect));

    /// <summary>Fills the shelf of the mill with sacks, without its panel.</summary>
    void FillShelf()
    {
        int loads = Recipe.slotCount * Recipe.capacity / Recipe.GetPoints(Wheat);
        new ChangeInventory { stacks = [ItemStack.Item(Wheat, loads)] }.Run();
        var fill = new Manufacture.PutItemRequest { sceneId = FeedMill.SceneId, incoming = ItemStack.Item(Wheat, 1), multiplier = loads };
        App.Await(fill.WaitForServerApprove());
        Assert.Equal(0, FeedMill.Mill.CountFreeSlots());
    }

    static int CountSacks() => FeedMill.Mill.storage.Count(slot => slot.isOccupied);
}
