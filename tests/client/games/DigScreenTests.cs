using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the main screen of an event with digging, and what happens if the player leaves it while digging.</summary>
public sealed class DigScreenTests : DigEventTests
{
    /// <summary>The player digs in two cells at once, and leaves before the game has shown what the cells contain.</summary>
    [Fact]
    public void LeavingWhileDiggingKeepsWhatWasFound()
    {
        OpenField();
        int shovels = Shovels;
        ClickClosedTile();
        WaitForShovel();
        App.Click(Screen.Field.ClosedTiles.First().Rect);
        App.Until(() => Progress.openedCellsThisField == 2);
        LeaveField();
        App.Advance(3);
        Assert.Equal(shovels - 2, Shovels);
        Assert.False(DropSystem.Active);
        var found = Progress.GetRewardsCount().Select(count => count.Received).Where(stack => stack.amount > 0);
        Assert.All(found, stack => Assert.Equal(FakeInventory.Item(stack), Inventory.InstanceReadonly.Count(stack)));
    }

    /// <summary>The player clicks the shop's button while digging, and then leaves. The shop must not open above the farm.</summary>
    [Fact]
    public void ShopDoesntOpenAfterThePlayerHasLeftTheDig()
    {
        OpenField();
        ClickClosedTile();
        WaitForShovel();
        App.Click(Screen.ShopButton.Rect);
        App.Advance(.2f);
        LeaveField();
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>The player gets enough yogurt for an offer in the event's shop. The button that opens this shop must then have a mark.</summary>
    [Fact]
    public void ShopButtonIsMarkedWhenThePlayerCanBuySomething()
    {
        OpenField();
        var mark = Screen.ShopButton.Object.GetBelow<NotifyMark>(inactive: true)!;
        Assert.False(mark.Object.Active);
        Give(ItemStack.Item(GameData.All<ItemData>().Single(item => item.name == "yogurt"), 4));
        App.Frames(2);
        Assert.True(mark.Object.Active);
    }

    /// <summary>Waits until the shovel is digging, and the player can already click other tiles.</summary>
    void WaitForShovel() => App.Until(() => Screen.Field is { DiggingInProgress: true, Locked: false });
}
