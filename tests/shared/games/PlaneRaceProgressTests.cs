using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks how the server handles the river race: the price for continuing after a crash, and which track comes next.</summary>
public sealed class PlaneRaceProgressTests
{
    static readonly PlaneEventData Race = ContentFiles.Get<PlaneEventData>("riverRace");

    /// <summary>The prices for continuing a race after a crash, in diamonds. After the last one, the price stays the same.</summary>
    static readonly int[] Prices = [.. Race.redeemData.Select(step => step.cost)];

    [Fact]
    public async Task FirstCrashIsFreeAndLaterOnesOfARaceCostMore()
    {
        var player = await EventPlayer.Create(Race);
        await StartRace(player);
        await Continue(priceIndex: 0, price: 0);
        for (int i = 0; i < Prices.Length; i++)
            await Continue(i, Prices[i]);
        await Continue(Prices.Length, Prices[^1]);

        // In the next race, the first crash isn't free any more but has the lowest price.
        await StartRace(player);
        await Continue(priceIndex: 0, Prices[0]);

        Task Continue(int priceIndex, int price) => player.Exchange(SkipCrash(priceIndex), [ItemStack.Cash(price)], reward: []);
    }

    /// <summary>A changed client could send the index of an earlier, lower price, or an impossibly high one.</summary>
    [Fact]
    public async Task ContinuationForAWrongPriceIsRefused()
    {
        var player = await EventPlayer.Create(Race);
        await StartRace(player);
        await player.Play(SkipCrash(priceIndex: 0)); // The free one
        await player.Play(SkipCrash(priceIndex: 0));
        await player.Refused(SkipCrash(priceIndex: 0), "Invalid promo redeem count");
        await player.Refused(SkipCrash(priceIndex: int.MaxValue), "Invalid promo redeem count");
    }

    /// <summary>The game offers only a limited number of videos in each race, so the profile counts them.</summary>
    [Fact]
    public async Task VideosOfARaceAreCounted()
    {
        var player = await EventPlayer.Create(Race);
        await StartRace(player);
        await player.Play(new Advertisement.ShowAndTakeReward { data = Race.redeemAdvData, rewardParams = new((int)Race.itemId) });
        Assert.Equal(1, GetProgress(player).AdsRedeemIndex);
    }

    /// <summary>For players at the same award stage, the seed and the level determine the track.</summary>
    [Fact]
    public async Task VictoryLeadsToAnotherTrackAndADefeatToTheSameOne()
    {
        var player = await EventPlayer.Create(Race);
        var lost = await FinishRace(player, isWon: false);
        var first = await FinishRace(player, isWon: true);
        var second = await FinishRace(player, isWon: true);
        var third = await FinishRace(player, isWon: true);
        Assert.Equal(lost, first);
        Assert.Equal([0, 1, 2], [first.level, second.level, third.level]);
        Assert.Distinct([first.seed, second.seed, third.seed]);
    }

    /// <summary>The game never stores a negative level, but a damaged or edited profile can contain one.</summary>
    [Fact]
    public async Task RaceWithANegativeStoredLevelCanStillBeWon()
    {
        var player = await EventPlayer.Create(Race);
        var now = player.Ask(() => Timestamp.Now);
        player = await GamePlayer.Create(
            StoredProfile.Edit(player.Stored, promotions => promotions["progress"][Race.itemId.ToKeyString()]["CurrentLevelIndex"] = -7, nameof(Promotions)));
        player.MoveTo(now);
        await FinishRace(player, isWon: true);
        Assert.Equal(1, GetProgress(player).CurrentLevelIndex);
    }

    static PlaneEventPromoProgress GetProgress(GamePlayer player) => (PlaneEventPromoProgress)player.Server<Promotions>().progress[Race]!;

    static async Task<Promotions.StartMinigameResponse> StartRace(GamePlayer player)
    {
        var start = new Promotions.StartMinigame { data = Race };
        await player.Play(start);
        return start.GetResult();
    }

    /// <summary>Starts a race and ends it.</summary>
    /// <returns>The seed and the level of the track.</returns>
    static async Task<(int seed, int level)> FinishRace(GamePlayer player, bool isWon)
    {
        var track = await StartRace(player);
        await player.RunOnServer(new Promotions.CompleteMinigame
        {
            data = Race,
            result = isWon ? Promotions.CompleteMinigame.Result.Win : Promotions.CompleteMinigame.Result.Failed,
            score = 5,
            levelIndex = track.CurrentLevelIndex,
        });
        return (track.Seed, track.CurrentLevelIndex);
    }

    /// <summary>Returns the request that continues a race after a crash.</summary>
    /// <param name="priceIndex">The index of the price that the player has seen. Ignored if the continuation is free.</param>
    static Promotions.SkipFailRequest SkipCrash(int priceIndex) => new() { data = Race, count = priceIndex, passedPercentage = 50 };
}
