using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks how the server handles the rounds of the event "The Great Sort".</summary>
public sealed class BlastEventTests
{
    static readonly BlastEventData Sort = ContentFiles.Get<BlastEventData>("greatSort");

    static BlastEventPromoProgress Progress => (BlastEventPromoProgress)Promotions.InstanceReadonly.progress[Sort]!;

    /// <summary>Only one continuation in the whole event is free. In each round, the price rises with every further one.</summary>
    [Fact]
    public async Task FirstContinuationIsFreeAndLaterOnesCostMore()
    {
        var player = await Begin();
        foreach (int[] prices in (int[][])[[0, 3, 5, 8, 8], [3, 5]])
        {
            await player.Exchange(new Promotions.StartMinigame { data = Sort }, [Sort.eventCurrencyCost], reward: []);
            foreach (int price in prices)
            {
                await player.Play(new Cheat.SetEventBlastMoves { data = Sort });
                int count = player.Ask(() => Math.Max(Progress.GetRedeemIndex(), 0));
                await player.Exchange(new Promotions.SkipFailRequest { data = Sort, count = count }, [ItemStack.Cash(price)], reward: []);
                Assert.Equal(Sort.buyMovesCount, player.Ask(() => Progress.blastLevel!.moves));
            }
            await player.Ask(new Promotions.BlastEventCompleteMinigame { data = Sort });
        }
    }

    [Fact]
    public async Task ReportedScoresAndPurchasesAfterTheEventAreRefused()
    {
        var player = await Begin();
        await player.Play(new Promotions.StartMinigame { data = Sort });
        await player.Refused(new Promotions.CompleteMinigame { data = Sort, result = Promotions.CompleteMinigame.Result.Win, score = int.MaxValue });

        await player.Play(new Cheat.SetEventBlastMoves { data = Sort });
        await player.Play(new Promotions.SkipFailRequest { data = Sort });
        await player.Play(new Cheat.SetEventBlastMoves { data = Sort });
        player.MoveTo(player.Ask(() => Progress.EndTime) + Duration.Minutes(1));
        Assert.EndsWith("has already done", (await player.Refused(new Promotions.SkipFailRequest { data = Sort })).Message);
    }

    [Theory]
    [InlineData(-7)]
    [InlineData(int.MaxValue)]
    public Task InvalidStoredLevelIndexDoesNotBlockThePlayer(int index) => ComeBackToRound(sort => sort["CurrentLevelIndex"] = index);

    /// <summary>The stored round has more goals than its level in the configuration.</summary>
    [Fact]
    public Task DeletedGoalInAStoredRoundDoesNotBlockThePlayer() => ComeBackToRound(sort =>
    {
        var goals = sort["blastLevel"]["goals"].AsBsonArray;
        goals.Add(goals[0]);
    }, isWon: true);

    /// <summary>Creates a player with 100 diamonds in the first hour of the event.</summary>
    static async Task<GamePlayer> Begin()
    {
        var player = await GamePlayer.Create();
        player.MoveTo(player.Ask(() => Sort.NearestSchedule).startTime + Duration.Hours(1));
        await player.Play(new TestRequests.SetLevel { level = Sort.level });
        await player.Give(ItemStack.Cash(100));
        await PromotionTests.Start(player, Sort);
        return player;
    }

    /// <summary>Starts a round, edits it in the stored profile, and checks that the player can continue after a restart.</summary>
    /// <param name="change">Edits the stored progress of the event.</param>
    /// <param name="isWon">Whether the player wins the round before the restart.</param>
    static async Task ComeBackToRound(Action<BsonValue> change, bool isWon = false)
    {
        var player = await Begin();
        await player.Play(new Promotions.StartMinigame { data = Sort });
        if (isWon)
            await player.Play(new Cheat.CompleteEventBlastLevel { data = Sort });
        var odd = await GamePlayer.Create(StoredProfile.Edit(player.Stored, promotions =>
            change(promotions["progress"].AsBsonDocument.Values.Single(promo => promo.AsBsonDocument.Contains("blastLevel"))), nameof(Promotions)));
        odd.MoveTo(player.Ask(() => GameTime.time));
        await odd.Ask(new Status.ValidateModules { validateList = [nameof(Promotions)] });
        odd.Reload();
        await odd.Play(new Promotions.StartMinigame { data = Sort });
    }
}
