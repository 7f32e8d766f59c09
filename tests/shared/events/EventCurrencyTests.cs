namespace Corvane.Tests;

/// <summary>Checks the currencies with which players pay for the games of an event: free gifts, and the exchange of what is left.</summary>
public class EventCurrencyTests
{
    /// <summary>A player collects all gifts that are available at once, and then has to wait for each further one.</summary>
    [Theory]
    [InlineData(0), InlineData(3)]
    public void FirstFreeGiftsNeedNoWaiting(int freeCount)
    {
        using var player = new TestPlayer();
        var shop = new EventCurrencyShopData { accumulationDuration = Duration.Hours(1), accumulationCount = 7 };
        var gifts = new EventLifeShopProgress(freeCount);
        for (int i = 0; i < freeCount; i++)
            Assert.Equal(7, gifts.Collect(shop));
        Assert.Equal(0, gifts.Collect(shop));
        for (int i = 0; i < 2; i++)
        {
            player.AdvanceTime(Duration.Hours(1));
            Assert.Equal(7, gifts.Collect(shop));
        }
    }

    /// <param name="round">How the number of rewards is rounded.</param>
    /// <param name="amount">The amount of the currency. There is a reward for each 100.</param>
    /// <param name="rewardCount">The expected number of rewards.</param>
    [Theory]
    [InlineData(ConversionOptions.RoundType.Ceil, 250, 3)]
    [InlineData(ConversionOptions.RoundType.Floor, 250, 2)]
    [InlineData(ConversionOptions.RoundType.Round, 250, 2)]
    [InlineData(ConversionOptions.RoundType.Round, 350, 4)]
    [InlineData(ConversionOptions.RoundType.Floor, 50, 0)]
    public void LeftoverCurrencyIsExchangedWithTheGivenRounding(ConversionOptions.RoundType round, int amount, int rewardCount)
    {
        var options = new ConversionOptions { amountPerReward = 100, reward = [ItemStack.Cash(2)], round = round };
        Assert.Equal([ItemStack.Cash(2 * rewardCount)], ConversionExtension.Convert(options, ItemStack.Money(amount)));
    }
}
