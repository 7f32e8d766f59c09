using Corvane.Modules;

namespace Corvane.Tests;

public class EventShopTests
{
    static readonly EventData Fair = TestEvents.Fair;

    /// <summary>The player can buy the planks twice and the crate once. The shop offers no lantern post, because the player already has one.</summary>
    [Fact]
    public async Task EventShopSellsEachArticleOnlyAFewTimes()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Money(100), ItemStack.FarmDecor(ContentFiles.Get<DecorData>("lanternPost"), 1));
        await player.StartPromotion(Fair);
        int money = player.Inventory.money;

        Assert.Equal([TestEvents.Planks], await player.PlayForRewards(Buy(0)));
        Assert.Equal(4, Assert.Single(await player.PlayForRewards(Buy(1))).amount); // The player gets the contents of the crate.
        await player.Refused(Buy(1));

        player = await GamePlayer.Create(player.Stored);
        await player.PlayForRewards(Buy(0));
        Assert.Contains("Limit for buying item reached", (await player.Refused(Buy(0))).Message);
        Assert.Equal(money - 30, player.Inventory.money);
        Assert.Equal(0, player.Ask(() => ((TestFairProgress)Promotions.InstanceReadonly.progress[Fair]!).EventShop.GetAvailableShopItemsCount()));
    }

    static Promotions.EventShopBuyItem Buy(int index) => new() { data = Fair, itemIndex = index };
}
