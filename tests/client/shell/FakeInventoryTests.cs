/*
 * Checks the counters that the player sees, which can differ from the real inventory while rewards
 * are on their way. A stack raises them after Fake and lowers them after Fly, until it is disposed
 * of. The other tests reach the same counters through a drop and the awards screen, and expect
 * them to end at the money noted at the start.
 */
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class FakeInventoryTests
{
    [Fact]
    public void CountersExcludeFlyingItemsAndIncludeTakenOnes()
    {
        using var game = new StartedGame();
        int money = Inventory.InstanceReadonly.money, storage = Inventory.InstanceReadonly.storage;
        var item = GameData.All<ItemData>().First();
        int had = Inventory.InstanceReadonly.Count(item.itemId);
        (int, int, int) Shown() => (FakeInventory.Money - money, FakeInventory.Storage - storage, FakeInventory.Item(ItemStack.Item(item, 1)) - had);

        // The cash affects none of the three counters: 30 is the money alone, and both fours are
        // the items.
        var taken = new FakeStack(ItemStack.Money(30), ItemStack.Item(item, 4), ItemStack.Cash(7)).Fake();
        Assert.Equal((30, 4, 4), Shown());
        using (new FakeStack(ItemStack.Item(item, 4)).Fly())
            Assert.Equal((30, 0, 0), Shown());
        taken.Dispose();
        // The second call must change nothing. If it took the stack away again, the result would
        // be (-30, -4, -4).
        taken.Dispose();
        Assert.Equal((0, 0, 0), Shown());

        // This number is too large for a 32-bit floating-point number, which would lose its last digit.
        using var much = new FakeStack(ItemStack.Money(16_777_217)).Fake();
        Assert.Equal(16_777_217, Shown().Item1);
        // The flying amount exceeds what the counter holds, so the difference is negative and the
        // counter stops at zero.
        using var more = new FakeStack(ItemStack.Money(int.MaxValue)).Fly();
        Assert.Equal(0, FakeInventory.Money);
    }

    [Fact]
    public void CounterIncreasesWhenItsRewardArrives()
    {
        using var game = new StartedGame();
        int money = Inventory.InstanceReadonly.money;

        var drop = DropSystem.DropAsync([ItemStack.Money(40)], default(Vector3));
        // No frame has run since the call, so the drop must hold its amount back before it first
        // waits.
        Assert.Equal(money - 40, FakeInventory.Money);
        Assert.True(DropSystem.Active);
        game.App.Advance(2);
        Assert.Equal(money - 40, FakeInventory.Money);
        game.App.Await(drop);

        Assert.Equal(money, FakeInventory.Money);
        Assert.False(DropSystem.Active);
    }

    [Fact]
    public void RewardsCountAfterThePlayerHasCollectedThem()
    {
        using var game = new StartedGame();
        int money = Inventory.InstanceReadonly.money;
        ItemStack[] coins = [ItemStack.Money(40)];
        // The last value, needDrop, is false. So the rewards don't fly to their counter, which includes them immediately.
        var bought = game.App.Await(ScreenController.Screen<AwardsScreen>().Show((coins, false, false)));
        Assert.Equal(money, FakeInventory.Money);
        bought.Close();
        game.App.Until(() => !ScreenController.Instance.IsBusy);

        var gift = game.App.Await(ScreenController.Screen<AwardsScreen>().Show(coins));
        Assert.Equal(money - 40, FakeInventory.Money);
        gift.Close();
        game.App.Until(() => !ScreenController.Instance.IsBusy);
        // The coins take off only when the awards screen has closed, so the counter is still
        // behind here.
        Assert.True(DropSystem.Active);
        game.App.Until(() => !DropSystem.Active);

        Assert.Equal(money, FakeInventory.Money);
    }
}
