using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the shop of an event. It sells planks as its first article, and a crate or a lantern post as its second.</summary>
public class EventShopTests
{
    /// <summary>The indices of the articles in the shop.</summary>
    const int Planks = 0, Crate = 1;

    /// <summary>The price of each article, in coins.</summary>
    const int Price = 10;

    static readonly EventData Fair = TestEvents.Fair;

    /// <summary>The player can buy the planks twice and the crate once. The shop offers no lantern post, because the player already has one.</summary>
    [Fact]
    public async Task EventShopSellsEachArticleOnlyAFewTimes()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.Money(100), ItemStack.FarmDecor(ContentFiles.Get<DecorData>("lanternPost"), 1));
        await player.StartPromotion(Fair);
        int money = player.Inventory.money;

        Assert.Equal([TestEvents.Planks], await player.PlayForRewards(Buy(Planks)));
        Assert.Equal(4, Assert.Single(await player.PlayForRewards(Buy(Crate))).amount); // The crate contains four planks.
        await player.Refused(Buy(Crate));

        // The limits still apply after a restart.
        player = await GamePlayer.Create(player.Stored);
        await player.PlayForRewards(Buy(Planks));
        Assert.Contains("Limit for buying item reached", (await player.Refused(Buy(Planks))).Message);
        Assert.Equal(money - 3 * Price, player.Inventory.money);
        Assert.Equal(0, player.Ask(CountAvailableArticles));
    }

    /// <summary>Returns how many articles the current player can still buy.</summary>
    static int CountAvailableArticles()
    {
        var fair = (TestFairProgress)Promotions.InstanceReadonly.progress[Fair]!;
        return fair.EventShop.GetAvailableShopItemsCount();
    }

    static Promotions.EventShopBuyItem Buy(int index) => new() { data = Fair, itemIndex = index };
}
