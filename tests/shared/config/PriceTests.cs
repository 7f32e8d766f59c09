/*
 * Checks the cash prices of stock exchanges, with fixed offers or a rate, and the choice of the
 * reward for a video.
 */
namespace Corvane.Tests;

public class PriceTests
{
    [Fact]
    public void OnlyOffersForCashAloneHaveACashPrice()
    {
        var energy = new ItemStockExchange
        {
            offers =
            [
                new() { amount = 5, cost = ItemStack.Money(100) },
                new() { amount = 10, cost = ItemStack.Cash(3) },
                new() { amount = 20, cost = [ItemStack.Cash(5), ItemStack.Money(1)] }
            ],
        };

        // An offer must match the amount exactly. 5 costs money, 20 costs cash and money, and 15
        // and -10 aren't offered, so these have no cash price.
        Assert.Equal(3, energy.GetCashCost(10));
        foreach (int amount in new[] { 5, 20, 15, -10 })
            Assert.Throws<ItemNotFoundException>(() => energy.GetCashCost(amount));
    }

    [Fact]
    public void CashPricesAreRoundedUpAndNegativeAmountsRefused()
    {
        var money = new SimpleStockExchange(0.025f, int.MaxValue);
        // 40 × 0.025 is exactly 1 and must not become 2; 41 gives 1.025 and is rounded up to 2.
        Assert.Equal([0, 1, 1, 2], new[] { 0, 1, 40, 41 }.Select(money.GetCashCost));
        Assert.Throws<ItemNotFoundException>(() => money.GetCashCost(-100));
    }

    [Theory]
    [InlineData(1, null)]
    [InlineData(2, 10)]
    [InlineData(6, 10)]
    [InlineData(9, 30)]
    public void RewardedVideoPaysTheHighestRowThatThePlayersLevelReaches(int level, int? money)
    {
        using var player = new TestPlayer(level);
        // The rows are deliberately not sorted by level: level 9 reaches both and gets 30, level 6
        // gets 10. Level 1 reaches none, so there is no reward data and the result is null.
        var video = new AdvertisementData { levels = [new() { level = 7, rewards = ItemStack.Money(30) }, new() { level = 2, rewards = ItemStack.Money(10) }] };
        Assert.Equal(money, video.GetRewardData()?.Rewards.Single().amount);
    }
}
