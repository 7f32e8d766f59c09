using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the doghouse that players can buy for real money, and what it changes for the farm dog.</summary>
public class DoghouseTests
{
    /// <summary>The player can buy the doghouse whether or not the ordinary one has already been built.</summary>
    [Theory]
    [InlineData(1), InlineData(40)]
    public async Task BoughtDoghouseIsBuiltAtOnceAndGivesItsRewards(int level)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = level });

        await player.Exchange(new TestRequests.PayForSkin { skin = Doghouse.Skin }, [], []);

        Assert.True(player.Server<FarmDog>().BuiltPremiumDoghouse);
        Assert.NotEmpty(await player.PlayForRewards(new FarmDog.TryClaimDefaultDoghouseReward()));
        var daily = Assert.Single(await player.PlayForRewards(new FarmDog.TryClaimDailyReward()));
        Assert.True(daily.IsCurrency(FarmDogData.Instance.premiumDailyReward.currency));
        Assert.Equal([Doghouse.Skin.rewardInfo.item], await player.PlayForRewards(Doghouse.CollectReward));
    }

    /// <summary>A player who collects the rewards only once a day gets the full amount that the offer promises.</summary>
    [Fact]
    public async Task OneVisitADayIsEnoughForAllRewardsOfTheDoghouse()
    {
        var player = await GrownPlayer.Create();
        await player.Play(new TestRequests.PayForSkin { skin = Doghouse.Skin });
        int money = player.Inventory.money;
        await Doghouse.CollectAllRewards(player, Duration.Days(1));
        Assert.Equal(Doghouse.Skin.rewardInfo.Total.amount, player.Inventory.money - money);
    }

    /// <summary>The clock is 1000 days ahead when the player buys the doghouse, and is then corrected.</summary>
    [Fact]
    public async Task DoghouseGivesNoExtraRewardsAfterAWrongClock()
    {
        var player = await GrownPlayer.Create();
        var now = player.Ask(() => Timestamp.Now);
        player.MoveTo(now + Duration.Days(1000));
        await player.Play(new TestRequests.PayForSkin { skin = Doghouse.Skin });
        player.Reload();
        player.MoveTo(now);

        var reward = Doghouse.Skin.rewardInfo;
        int count = await Doghouse.CollectAllRewards(player, reward.nextItemDuration);

        // The first reward is available immediately, and each further one after a fixed time.
        Assert.Equal(1 + (int)(reward.availableDuration / reward.nextItemDuration), count);
    }

    /// <summary>The chance for diamonds instead of coins rises each day, and is certain on the last one.</summary>
    [Fact]
    public async Task DogInABoughtDoghouseBringsDiamondsAtLeastOnceAWeek()
    {
        var player = await GrownPlayer.Create();
        await player.Play(new TestRequests.PayForSkin { skin = Doghouse.Skin });
        var coins = FarmDogData.Instance.dailyReward;
        var diamonds = FarmDogData.Instance.premiumDailyReward;
        int daysWithoutDiamonds = 0;
        for (int day = 0; day < 60; day++)
        {
            var response = await player.Exchange(new FarmDog.TryClaimDailyReward(), [], response => response.rewards!);
            var given = Assert.Single(response.rewards!);
            bool bringsDiamonds = given.IsCurrency(diamonds.currency);
            daysWithoutDiamonds = bringsDiamonds ? 0 : daysWithoutDiamonds + 1;
            Assert.InRange(daysWithoutDiamonds, 0, diamonds.MaxDay - 1);

            var expected = bringsDiamonds ? diamonds : coins;
            Assert.True(given.IsCurrency(expected.currency));
            Assert.InRange(given.amount, expected.count.min, expected.count.max);
            player.Wait(Duration.Days(1));
        }
    }
}
