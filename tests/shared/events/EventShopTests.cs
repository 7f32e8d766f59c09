using Corvane.Modules;

namespace Corvane.Tests;

public class EventShopTests
{
    static readonly EventData Fair = TestEvents.Fair;

    /// <summary>Of each group the player finds what there is least of at home, and for the whole event.</summary>
    [Fact]
    public async Task AnEventSellsAFewThingsAFewTimes()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Money(100), ItemStack.FarmDecor(ContentFiles.Get<DecorData>("lanternPost"), 1));
        await PromotionTests.Start(player, Fair);
        int money = player.Inventory.money;

        Assert.Equal([TestEvents.Planks], await player.PlayForRewards(Buy(0)));
        Assert.Equal(4, Assert.Single(await player.PlayForRewards(Buy(1))).amount); // The crate is opened.
        await player.Refused(Buy(1));

        player = await GamePlayer.Create(player.Stored);
        await player.PlayForRewards(Buy(0));
        Assert.Contains("Limit for buying item reached", (await player.Refused(Buy(0))).Message);
        Assert.Equal(money - 30, player.Inventory.money);
        Assert.Equal(0, player.Ask(() => ((TestFairProgress)Promotions.InstanceReadonly.progress[Fair]!).EventShop.GetAvailableShopItemsCount()));
    }

    static Promotions.EventShopBuyItem Buy(int index) => new() { data = Fair, itemIndex = index };
}
