using Corvane.Modules;
using Result = Corvane.Modules.Promotions.CompleteMinigame.Result;

namespace Corvane.Tests;

/// <summary>Checks the river race: the price for continuing after a crash, and stored progress with an invalid level.</summary>
public sealed class PlaneRaceProgressTests
{
    static readonly PlaneEventData Race = ContentFiles.Get<PlaneEventData>("riverRace");

    [Fact]
    public async Task FirstCrashIsFreeAndLaterOnesOfARaceCostMore()
    {
        var player = await EventPlayer.Create(Race);
        await Begin(player);
        await Pay(player, 0, price: 0);
        int[] prices = [.. Race.redeemData.Select(step => step.cost)];
        for (int i = 0; i <= prices.Length; i++)
            await Pay(player, i, prices[Math.Min(i, prices.Length - 1)]);
        // The index of an earlier price is refused, and so is an impossibly high one.
        Assert.Equal("Invalid promo redeem count", (await player.Refused(new Promotions.SkipFailRequest { data = Race, count = 3 })).Message);
        Assert.Equal("Invalid promo redeem count", (await player.Refused(new Promotions.SkipFailRequest { data = Race, count = int.MaxValue })).Message);

        // The game offers only a limited number of videos in each race, so the profile counts them.
        await player.Play(new Advertisement.ShowAndTakeReward { data = Race.redeemAdvData, rewardParams = new((int)Race.itemId) });
        Assert.Equal(1, player.Ask(() => ((PlaneEventPromoProgress)Promotions.InstanceReadonly.progress[Race]!).AdsRedeemIndex));

        // In the next race, the first crash isn't free any more but has the lowest price.
        await Begin(player);
        await Pay(player, 0, prices[0]);
    }

    /// <summary>For players at the same award stage, the seed and the level determine the track.</summary>
    [Fact]
    public async Task VictoryLeadsToAnotherTrackAndADefeatToTheSameOne()
    {
        var player = await EventPlayer.Create(Race);
        var tracks = new List<(int Seed, int Level)>();
        foreach (var result in (Result[])[Result.Failed, Result.Win, Result.Win, Result.Win])
        {
            var race = new Promotions.StartMinigame { data = Race };
            await player.Play(race);
            var (seed, level) = (race.GetResult().Seed, race.GetResult().CurrentLevelIndex);
            tracks.Add((seed, level));
            await player.RunOnServer(new Promotions.CompleteMinigame { data = Race, result = result, score = 5, levelIndex = level });
        }
        Assert.Equal([0, 0, 1, 2], tracks.Select(track => track.Level));
        Assert.Equal(tracks[0], tracks[1]);
        Assert.Equal(3, tracks.Select(track => track.Seed).Distinct().Count());
    }

    /// <summary>The game never stores a negative level, but a damaged or edited profile can contain one.</summary>
    [Fact]
    public async Task RaceWithANegativeStoredLevelCanStillBeWon()
    {
        var player = await EventPlayer.Create(Race);
        var start = player.Ask(() => Timestamp.Now);
        player = await GamePlayer.Create(
            StoredProfile.Edit(player.Stored, promotions => promotions["progress"][Race.itemId.ToKeyString()]["CurrentLevelIndex"] = -7, nameof(Promotions)));
        player.MoveTo(start);
        var race = new Promotions.StartMinigame { data = Race };
        await player.Play(race);
        await player.RunOnServer(new Promotions.CompleteMinigame
        {
            data = Race,
            result = Result.Win,
            score = 5,
            levelIndex = race.GetResult().CurrentLevelIndex
        });
        Assert.Equal(1, ((PlaneEventPromoProgress)player.Server<Promotions>().progress[Race]!).CurrentLevelIndex);
    }

    static Task Begin(GamePlayer player) => player.Play(new Promotions.StartMinigame { data = Race });

    /// <summary>Continues the race after a crash. The first time is free.</summary>
    /// <param name="player">The player.</param>
    /// <param name="count">The index in <see cref="TLEEventData.redeemData"/> of the price that the player has seen.</param>
    /// <param name="price">The number of diamonds that this must cost.</param>
    static Task Pay(GamePlayer player, int count, int price) => player.Exchange(
        new Promotions.SkipFailRequest { data = Race, count = count, passedPercentage = 50 }, [ItemStack.Cash(price)], reward: []);
}
