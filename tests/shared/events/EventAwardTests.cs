using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks which awards players get for their points and for their rank in an event.</summary>
public sealed class EventAwardTests : IDisposable
{
    /// <summary>The number of points from one stage to the next.</summary>
    const int StagePoints = 5;

    /// <summary>The current player, who receives the awards.</summary>
    readonly TestPlayer _player = new();

    /// <summary>The event has three stages, so the player reaches the last one with 15 points.</summary>
    /// <param name="repetition">Which stages follow after the last one.</param>
    /// <param name="from">The player's old score.</param>
    /// <param name="to">The player's new score.</param>
    /// <param name="stages">The number of stages for which the player gets an award.</param>
    [Theory]
    [InlineData(StageRepetition.None, 4, 10, 2)]
    [InlineData(StageRepetition.None, 10, 14, 0)]
    [InlineData(StageRepetition.None, 14, 99, 1)]
    [InlineData(StageRepetition.LastStage, 14, 30, 4)] // At the scores 15, 20, 25 and 30
    [InlineData(StageRepetition.LastStage, 1_000_000_000, 1_000_000_005, 1)]
    [InlineData(StageRepetition.AllStages, 14, 31, 4)]
    [InlineData(StageRepetition.AllStages, 1_000_000_000, 1_000_000_005, 1)]
    public void RepeatedStagesPayAgain(StageRepetition repetition, int from, int to, int stages)
    {
        var track = new Track { AwardData = CreateStages(repetition, inRounds: false) };
        Assert.Equal(stages, EventAwardsUtils.CalculatePersonalAward(from, to, track, multiStage: false).Awards.Count);
        // The awards are all of the same kind, so they can be combined into one.
        Assert.Equal(Math.Min(stages, 1), EventAwardsUtils.CalculatePersonalAward(from, to, track, multiStage: true).Awards.Count);
    }

    /// <summary>After the last stage, the player starts again with the first one. Points that are left over count towards it.</summary>
    /// <param name="repetition">The configured repetition, which has no effect on events with rounds.</param>
    [Theory]
    [InlineData(StageRepetition.None), InlineData(StageRepetition.AllStages)]
    public void PointsBeyondTheLastStageCountForTheNextRound(StageRepetition repetition)
    {
        var track = new Track { AwardData = CreateStages(repetition, inRounds: true) };
        track.CalculateAwards();
        Assert.Equal(2, AddPoints(track, 10)); // For the stages at 5 and 10 points
        Assert.Equal(2, AddPoints(track, 12)); // At 15 and 20
        Assert.Equal(0, AddPoints(track, 1));
        Assert.Equal(8, AddPoints(track, 40)); // From 25 to 60

        // The player has 63 points now, and a round needs 15.
        Assert.Equal(4, track.AwardsChainIteration);
        Assert.Equal(3, track.StageProgressScore);
        Assert.Equal(0, track.StageProgressCurrentStage);
    }

    [Fact]
    public void ChestsInAwardsAreOpenedForTheirStage()
    {
        var chest = ItemStack.Chest(ContentFiles.Get<DropTable>("plankCrate"), 2);
        var cash = ItemStack.Cash(3);
        var track = new Track
        {
            AwardData = new()
            {
                awardBlocks = [new() { awards = [chest] }, new() { awards = [cash] }],
                personalAwards = [new() { scorePeriod = StagePoints, blockIndex = 0 }, new() { scorePeriod = StagePoints, blockIndex = 1 }],
            },
        };
        var response = new Promotions.CompleteMinigameResponse();
        EventAwardsUtils.AddScoreWithStage(track, 2 * StagePoints, response, multiStage: false);

        Assert.Equal([chest, cash], response.RawAwards!);
        const int planksInBothChests = 8;
        Assert.Equal(planksInBothChests, response.ForStage(response.Stages![0]).Awards!.Sum(stack => stack.amount));
        Assert.Equal([cash], response.ForStage(response.Stages![1]).Awards!);
    }

    /// <summary>There is an award for the winner, one for the ranks from 1 and one for those from 10.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(10, 2)]
    [InlineData(99, 2)]
    public void LeaderboardRankGetsTheAwardOfItsRow(int rank, int row)
    {
        var data = new LeaderboardAwardData { leaderboardAwards = [new() { MinRank = 0 }, new() { MinRank = 1 }, new() { MinRank = 10 }] };
        Assert.Same(data.leaderboardAwards[row], data.FindAward(rank));
    }

    /// <summary>Removes the current player.</summary>
    public void Dispose() => _player.Dispose();

    /// <summary>Adds points to the player's score, and returns the number of awards for them.</summary>
    static int AddPoints(Track track, int points)
    {
        var response = new Promotions.CompleteMinigameResponse();
        EventAwardsUtils.AddScoreWithStage(track, points, response, multiStage: false);
        return response.RawAwards?.Length ?? 0;
    }

    /// <summary>Creates three stages, each with a coin as its award.</summary>
    static EventStageAwardData CreateStages(StageRepetition repetition, bool inRounds) => new()
    {
        useChain = inRounds,
        repeatLastStage = repetition == StageRepetition.LastStage,
        repeatAllStages = repetition == StageRepetition.AllStages,
        awardBlocks = [new() { awards = [ItemStack.Money(1)] }],
        personalAwards = [new() { scorePeriod = StagePoints }, new() { scorePeriod = StagePoints }, new() { scorePeriod = StagePoints }],
    };

    /// <summary>A player's progress through the stages.</summary>
    sealed class Track : IEventStageAwardsProgress
    {
        public int StageProgressScore { get; set; }
        public int StageProgressLastAwardScore { get; set; }
        public int StageProgressCurrentStage { get; set; }
        public int AwardsChainIteration { get; set; }
        public required EventStageAwardData AwardData { get; init; }
        public List<ItemStack> Awards { get; set; } = [];

        public void CalculateAwards() => Awards = [.. AwardData.personalAwards.Select(award => AwardData.awardBlocks[award.blockIndex].awards[0])];
    }
}
