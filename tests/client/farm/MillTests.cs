using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the feed mill with drags, clicks and sweeps.</summary>
public sealed class MillTests : FarmGameTests
{
    static ManufactureScreen Screen => (ManufactureScreen)ScreenController.Instance.Peek()!;
    static Inventory Wallet => Inventory.InstanceReadonly;
    static CommonItems Items => GlobalConfigs.Instance.items;

    [Fact]
    public void MillTurnsCropsIntoFeedThatOneSweepCollects()
    {
        Game.RestartLater(Duration.Zero, wallet => Give(wallet, Items.wheat!, 20));
        var mill = Open();
        var wheat = Screen.GetItemView(Items.wheat!.itemId)!;
        int owned = Wallet.Count(Items.wheat);
        // Wheat that the player drops beside the mill's tray returns to the panel.
        App.Drag(6, App.Center(wheat.Rect), App.Center(wheat.Rect) + new Vector2(0, 200));
        App.Advance(.5f);
        Assert.Equal(owned, Wallet.Count(Items.wheat));

        App.Click(Screen.Multiplier.Rect.ScreenAt(.84f, .5f));
        App.Drag(6, App.Center(wheat.Rect), App.Center(Screen.CurrentMachine.Rect));
        App.Advance(.5f);
        Assert.Equal((owned - 3, 6), (Wallet.Count(Items.wheat), mill.Mill.fill));
        for (int i = 0; i < 3; i++)
        {
            App.Click(wheat.Rect);
            App.Advance(.5f);
        }
        Assert.Equal((owned - 12, 0), (Wallet.Count(Items.wheat), mill.Mill.fill));
        Assert.Equal(2, mill.Mill.storage.Count(slot => slot.isOccupied));

        App.Advance(2);
        int feed = Wallet.Count(Feed(mill));
        App.Drag(6, App.Center(Screen.StorageList.GetElement(0).Rect), App.Center(Screen.StorageList.GetElement(3).Rect));
        App.Advance(3);
        Assert.Equal(feed + 8, Wallet.Count(Feed(mill)));
        Assert.Equal(FakeInventory.Storage, Wallet.storage);
        Assert.Equal(0, mill.Mill.storage.Count(slot => slot.isOccupied));
    }

    [Fact]
    public void FullShelfStopsTheMillAndFullBarnOffersAnUpgrade()
    {
        Game.RestartLater(Duration.Zero, wallet => Give(wallet, Items.wheat!, 24));
        var mill = Open();
        App.Click(Screen.Multiplier.Rect.ScreenAt(.84f, .5f));
        for (int i = 0; i < 8; i++)
        {
            App.Click(Screen.GetItemView(Items.wheat!.itemId)!.Rect);
            App.Advance(.5f);
        }
        Assert.Equal(0, mill.Mill.CountFreeSlots());
        // The mill has stopped because its shelf is full. In place of the crops, the panel asks the player to collect the feed.
        Assert.False(Screen.GetItemView(Items.wheat!.itemId)!.IsRunning);

        Game.RestartLater(Duration.Zero, wallet => Give(wallet, Items.milk!, wallet.storageLimit - wallet.storage - 5));
        mill = Open();
        App.Drag(6, App.Center(Screen.StorageList.GetElement(0).Rect), App.Center(Screen.StorageList.GetElement(3).Rect));
        App.Advance(2);
        Assert.IsType<InventoryUpgradeScreen>(ScreenController.Instance.Peek());
        Assert.Equal(1, mill.Mill.CountFreeSlots());
    }

    [Fact]
    public void DraggedCropShowsHowOftenItIsAdded()
    {
        Game.RestartLater(Duration.Zero, wallet => Give(wallet, Items.wheat!, 20));
        Open();
        foreach (int loads in (int[])[1, 3])
        {
            App.Click(Screen.Multiplier.Rect.ScreenAt(loads == 3 ? .84f : .16f, .5f));
            App.Press(App.Center(Screen.GetItemView(Items.wheat!.itemId)!.Rect));
            App.MoveTo(App.Center(Screen.CurrentMachine.Rect));
            App.Frames(2);
            var badges = Screen.Object.AllBelow<Badge>().ToArray().Select(badge => badge.Text);
            Assert.Equal(loads == 3 ? ["3"] : [], badges);
            App.Release();
            App.Advance(1);
        }
    }

    /// <summary>Both mills share one panel. The player opens the other one before the new sack has reached the shelf.</summary>
    /// <param name="seconds">The time until then: the sack is still in the mill, or already flying.</param>
    [Theory]
    [InlineData(.1f), InlineData(.6f)]
    public void NewSackStaysOnTheShelfOfItsMill(float seconds)
    {
        Build("bigFeedMill", new(8, 5));
        Game.RestartLater(Duration.Zero, wallet => Give(wallet, Items.wheat!, 6));
        var mill = Open();
        var other = Scene.PlayerMap.PlayerEntities.OfType<ManufactureEntityBehaviour>().Single(building => building != mill);
        App.Click(Screen.Multiplier.Rect.ScreenAt(.84f, .5f));
        for (int i = 0; i < 2; i++)
        {
            App.Click(Screen.GetItemView(Items.wheat!.itemId)!.Rect);
            App.Advance(seconds);
        }
        other.Tap();
        App.Until(() => ScreenController.Instance.Peek() is ManufactureScreen { active: true } screen && screen.GetItemView(Items.wheat.itemId) == null);
        Assert.DoesNotContain(Screen.Object.AllBelow<Image>().ToArray(), image => image.Object.IsLive && image.Sprite?.Name == Feed(mill).name);
        App.Advance(2);
        Assert.DoesNotContain(Screen.StorageList.Elements, slot => slot.IsReady);

        int feed = Wallet.Count(Feed(mill));
        mill.Tap();
        App.Advance(1.5f);
        App.Click(Screen.StorageList.GetElement(0).Rect);
        App.Advance(2);
        Assert.Equal(feed + 4, Wallet.Count(Feed(mill)));
    }

    [Fact]
    public void MillShowsItsSacksOnlyAfterTheConstruction()
    {
        Game.RestartLater(Duration.Zero, map: map =>
        {
            var site = map.objects.Values.OfType<PlayerBuilding>().Single(building => building.data!.name == "feedMill");
            (site.step, site.stepTime, site.buildDuration) = (-1, Timestamp.Now, Duration.Minutes(1));
        });
        var mill = Scene.PlayerMap.PlayerEntities.OfType<ManufactureEntityBehaviour>().Single();
        var house = mill.Object.AllBelow<PlayerEntityView>().ToArray().Single(view => view.FindPart("sails") != null);
        Assert.NotSame(mill.View, house);
        Assert.False(house.FindPart("parts")!.Active);
        mill.Tap();
        App.Advance(2);
        Assert.Same(mill.View, house);
        Assert.True(house.FindPart("parts")!.Active);
    }

    ManufactureEntityBehaviour Open()
    {
        var mill = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.OfType<ManufactureEntityBehaviour>().First();
        mill.Tap();
        App.Advance(1.5f);
        return mill;
    }

    static ItemData Feed(ManufactureEntityBehaviour mill) => mill.Mill.Data.manufacture.RewardItem!;

    static void Give(Inventory wallet, ItemData good, int amount)
    {
        wallet.items[good.itemId] += amount;
        wallet.storage += amount;
    }
}
