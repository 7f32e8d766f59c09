using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks how the server handles the rounds of the event "The Great Sort".</summary>
public sealed class BlastEventTests
{
    static readonly BlastEventData Sort = ContentFiles.Get<BlastEventData>("greatSort");

    static BlastEventPromoProgress Progress => (BlastEventPromoProgress)Promotions.InstanceReadonly.progress[Sort]!;

    /// <summary>Only one continuation in the whole event is free. In each round, the price of further ones rises up to a maximum.</summary>
    [Fact]
    public async Task FirstContinuationIsFreeAndLaterOnesCostMore()
    {
        var player = await EventPlayer.Create(Sort);
        int[] prices = [.. Sort.redeemData.Select(step => step.cost)];
        await LoseRound(player, continuationPrices: [0, .. prices, prices[^1]]);
        await LoseRound(player, continuationPrices: prices[..2]);
        Assert.Equal(2, player.Ask(() => Progress.CurrentLevelIndex)); // A lost round leads to another level, too.
    }

    /// <summary>A victory brings points, some more for each move that is left, up to a limit, and a multiple of all that after other victories.</summary>
    [Fact]
    public async Task ScoreDependsOnTheMovesLeftAndOnVictoriesInARow()
    {
        var player = await EventPlayer.Create(Sort);
        Assert.Equal(Sort.defaultLevelScore + 3 * Sort.bonusScorePerMove, await WinRound(movesLeft: 3));
        int mostPoints = Sort.defaultLevelScore + Sort.maxMovesBonusScore;
        foreach (float factor in Sort.streakRewardCoef)
            Assert.Equal((int)MathF.Ceiling(factor * mostPoints), await WinRound(movesLeft: 99));

        async Task<int> WinRound(int movesLeft)
        {
            await player.Play(new Promotions.StartMinigame { data = Sort });
            await player.Play(new Cheat.CompleteEventBlastLevel { data = Sort });
            await player.Play(new Cheat.SetEventBlastMoves { data = Sort, moves = movesLeft });
            var result = await player.Exchange(
                new Promotions.BlastEventCompleteMinigame { data = Sort }, price: [], response => [Sort.eventCurrencyCost, .. response.Awards ?? []]);
            return result.LevelScoreWithStreak;
        }
    }

    [Fact]
    public async Task VideoGivesMovesWithoutRaisingTheirPrice()
    {
        var player = await EventPlayer.Create(Sort);
        await player.Play(new Promotions.StartMinigame { data = Sort });
        await RunOutOfMoves(player);
        await player.Play(new Promotions.SkipFailRequest { data = Sort }); // The free continuation

        await RunOutOfMoves(player);
        await player.Play(new Advertisement.ShowAndTakeReward { data = Sort.redeemAdvData, rewardParams = new((int)Sort.itemId) });
        Assert.Equal(Sort.buyMovesCount, player.Ask(() => Progress.blastLevel!.moves));
        Assert.Equal(1, player.Ask(() => Progress.GetAdsRedeemIndex()));

        await RunOutOfMoves(player);
        await player.Exchange(new Promotions.SkipFailRequest { data = Sort }, [ItemStack.Cash(Sort.redeemData[0].cost)], reward: []);
    }

    /// <summary>The rake removes tiles. Players get some at the start of their first event, but can use them only in later levels.</summary>
    [Fact]
    public async Task RakeIsUsedUp()
    {
        var (rake, unlockLevel) = (Sort.expendables[0].item!, Sort.expendables[0].unlockLevel);
        var player = await EventPlayer.Create(Sort);
        player = await EditEvent(player, sort => sort["CurrentLevelIndex"] = unlockLevel - 1);
        await player.Play(new Promotions.StartMinigame { data = Sort });
        var tile = player.Ask(() => Progress.blastLevel!.field!.TilesAndPositions.First().position);
        var use = new Promotions.BlastEventApplyExpendable { data = Sort, expendableItem = rake, x = tile.x, y = tile.y };
        await player.Exchange(use, [ItemStack.BlastExpendable(rake, 1)], reward: []);
    }

    /// <summary>The server counts the points of this event itself.</summary>
    [Fact]
    public async Task ScoreReportedByTheClientIsRefused()
    {
        var player = await EventPlayer.Create(Sort);
        await player.Play(new Promotions.StartMinigame { data = Sort });
        await player.Refused(new Promotions.CompleteMinigame { data = Sort, result = Promotions.CompleteMinigame.Result.Win, score = int.MaxValue });
    }

    [Fact]
    public async Task ContinuationAfterTheEventIsRefused()
    {
        var player = await EventPlayer.Create(Sort);
        await player.Play(new Promotions.StartMinigame { data = Sort });
        await RunOutOfMoves(player);
        await player.Play(new Promotions.SkipFailRequest { data = Sort });
        await RunOutOfMoves(player);
        player.MoveTo(player.Ask(() => Progress.EndTime) + Duration.Minutes(1));
        Assert.EndsWith("has already done", (await player.Refused(new Promotions.SkipFailRequest { data = Sort })).Message);
    }

    /// <summary>A damaged profile can contain any number.</summary>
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

    /// <summary>Starts a round, continues it whenever the player runs out of moves, and loses it in the end.</summary>
    /// <param name="player">The player.</param>
    /// <param name="continuationPrices">The expected price of each continuation, in diamonds.</param>
    static async Task LoseRound(GamePlayer player, int[] continuationPrices)
    {
        await player.Exchange(new Promotions.StartMinigame { data = Sort }, [Sort.eventCurrencyCost], reward: []);
        foreach (int price in continuationPrices)
        {
            await RunOutOfMoves(player);
            // The request contains the index of the price that the player has seen. Before the free continuation, there is none, and the index is negative.
            int priceIndex = player.Ask(() => Math.Max(Progress.GetRedeemIndex(), 0));
            await player.Exchange(new Promotions.SkipFailRequest { data = Sort, count = priceIndex }, [ItemStack.Cash(price)], reward: []);
            Assert.Equal(Sort.buyMovesCount, player.Ask(() => Progress.blastLevel!.moves));
        }
        await player.RunOnServer(new Promotions.BlastEventCompleteMinigame { data = Sort });
    }

    static Task RunOutOfMoves(GamePlayer player) => player.Play(new Cheat.SetEventBlastMoves { data = Sort, moves = 0 });

    /// <summary>Starts a round, edits it in the stored profile, and checks that the player can start the next round after a restart.</summary>
    /// <param name="change">Edits the stored progress of the event.</param>
    /// <param name="isWon">Whether the player wins the round before the restart.</param>
    static async Task ComeBackToRound(Action<BsonValue> change, bool isWon = false)
    {
        var player = await EventPlayer.Create(Sort);
        await player.Play(new Promotions.StartMinigame { data = Sort });
        if (isWon)
            await player.Play(new Cheat.CompleteEventBlastLevel { data = Sort });
        player = await EditEvent(player, change);
        await player.Play(new Promotions.StartMinigame { data = Sort });
        Assert.True(player.Ask(() => Progress.blastLevel!.IsStarted));
    }

    /// <summary>Edits the stored progress of the event, and starts the game again with it.</summary>
    static async Task<GamePlayer> EditEvent(GamePlayer player, Action<BsonValue> change)
    {
        byte[] stored = StoredProfile.Edit(player.Stored, promotions =>
        {
            var progressOfAll = promotions["progress"].AsBsonDocument.Values;
            change(progressOfAll.Single(progress => progress.AsBsonDocument.Contains("blastLevel")));
        }, nameof(Promotions));
        var edited = await GamePlayer.Create(stored);
        edited.MoveTo(player.Ask(() => GameTime.time));
        await edited.RunOnServer(new Status.ValidateModules { validateList = [nameof(Promotions)] });
        edited.Reload();
        return edited;
    }
}
