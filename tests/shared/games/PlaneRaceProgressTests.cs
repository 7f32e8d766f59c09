using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the river race: the price for continuing after a crash, and stored progress with an invalid level.</summary>
public sealed class PlaneRaceProgressTests
{
    static readonly PlaneEventData Race = ContentFiles.Get<PlaneEventData>("riverRace");

    [Fact]
    public async Task FirstCrashIsFreeAndLaterOnesOfARaceCostMore()
    {
        var player = await GamePlayer.Create();
        player.MoveTo(player.Ask(() => Race.NearestSchedule).startTime + Duration.Hours(1));
        await player.Play(new TestRequests.SetLevel { level = Race.level });
        await player.Give(ItemStack.Cash(100));
        await PromotionTests.Start(player, Race);
        await Begin(player);
        Assert.Equal(0, await Pay(player, 0));
        int[] prices = [.. Race.redeemData.Select(step => step.cost)];
        for (int i = 0; i <= prices.Length; i++)
            Assert.Equal(prices[Math.Min(i, prices.Length - 1)], await Pay(player, i));
        // The index of an earlier price is refused, and so is an impossibly high one.
        Assert.Equal("Invalid promo redeem count", (await player.Refused(new Promotions.SkipFailRequest { data = Race, count = 3 })).Message);
        Assert.Equal("Invalid promo redeem count", (await player.Refused(new Promotions.SkipFailRequest { data = Race, count = int.MaxValue })).Message);

        // In the next race, the first crash isn't free any more but has the lowest price.
        await Begin(player);
        Assert.Equal(prices[0], await Pay(player, 0));
    }

    /// <summary>The game never stores a negative level, but a damaged or edited profile can contain one.</summary>
    [Fact]
    public async Task RaceWithANegativeStoredLevelCanStillBeWon()
    {
        var player = await GamePlayer.Create();
        var start = player.Ask(() => Race.NearestSchedule).startTime + Duration.Hours(1);
        player.MoveTo(start);
        await player.Play(new TestRequests.SetLevel { level = Race.level });
        await PromotionTests.Start(player, Race);
        player = await GamePlayer.Create(
            StoredProfile.Edit(player.Stored, promotions => promotions["progress"][Race.itemId.ToKeyString()]["CurrentLevelIndex"] = -7, nameof(Promotions)));
        player.MoveTo(start);
        var race = new Promotions.StartMinigame { data = Race };
        await player.Play(race);
        await player.Ask(new Promotions.CompleteMinigame
        {
            data = Race,
            result = Promotions.CompleteMinigame.Result.Win,
            score = 5,
            levelIndex = race.GetResult().CurrentLevelIndex
        });
        Assert.Equal(1, ((PlaneEventPromoProgress)player.Server<Promotions>().progress[Race]!).CurrentLevelIndex);
    }

    static Task Begin(GamePlayer player) => player.Play(new Promotions.StartMinigame { data = Race });

    /// <summary>Continues the race after a crash. The first time is free.</summary>
    /// <param name="player">The player.</param>
    /// <param name="count">The index in <see cref="TLEEventData.redeemData"/> of the price that the player has seen.</param>
    /// <returns>The number of diamonds that the player has paid.</returns>
    static async Task<int> Pay(GamePlayer player, int count)
    {
        int before = player.Inventory.cash;
        await player.Play(new Promotions.SkipFailRequest { data = Race, count = count, passedPercentage = 50 });
        return before - player.Inventory.cash;
    }
}
