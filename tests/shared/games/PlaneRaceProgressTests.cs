using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>What it costs to fly on after a crash.</summary>
public sealed class PlaneRaceProgressTests
{
    static readonly PlaneEventData Race = ContentFiles.Get<PlaneEventData>("riverRace");

    [Fact]
    public async Task TheFirstCrashIsFreeAndEachOtherOneOfARaceCostsMore()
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
        // A price that was shown before the last one, and one that nothing can follow.
        Assert.Equal("Invalid promo redeem count", (await player.Refused(new Promotions.SkipFailRequest { data = Race, count = 3 })).Message);
        Assert.Equal("Invalid promo redeem count", (await player.Refused(new Promotions.SkipFailRequest { data = Race, count = int.MaxValue })).Message);

        // The next race begins with the lowest price, but not for free.
        await Begin(player);
        Assert.Equal(prices[0], await Pay(player, 0));
    }

    static Task Begin(GamePlayer player) => player.Play(new Promotions.StartMinigame { data = Race });

    /// <returns>The diamonds that it has cost.</returns>
    static async Task<int> Pay(GamePlayer player, int count)
    {
        int before = player.Inventory.cash;
        await player.Play(new Promotions.SkipFailRequest { data = Race, count = count, passedPercentage = 50 });
        return before - player.Inventory.cash;
    }
}
