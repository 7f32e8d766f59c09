namespace Corvane.Tests;

/// <summary>Checks the awards of events, such as those for reaching a stage or a rank.</summary>
public sealed class EventAwardTests : IDisposable
{
    readonly TestPlayer _player = new();

    [Theory]
    [InlineData("", 4, 10, 2)]
    [InlineData("", 10, 14, 0)]
    [InlineData("", 14, 99, 1)]
    [InlineData("last", 14, 30, 4)] // At the scores 15, 20, 25 and 30.
    [InlineData("last", 1_000_000_000, 1_000_000_005, 1)]
    [InlineData("all", 14, 31, 4)]
    [InlineData("all", 1_000_000_000, 1_000_000_005, 1)]
    public void RepeatedStagesPayAgain(string repeat, int from, int to, int stages)
    {
        var track = new Track { AwardData = Stages(chain: false, repeat) };
        Assert.Equal(stages, EventAwardsUtils.CalculatePersonalAward(from, to, track, multiStage: false).Awards.Count);
        Assert.Equal(stages > 0 ? 1 : 0, EventAwardsUtils.CalculatePersonalAward(from, to, track, multiStage: true).Awards.Count);
    }

    /// <summary>After the last stage, the player starts again with the first one. Points that are left over count towards it.</summary>
    /// <param name="repeat">"all" sets <see cref="EventStageAwardData.repeatAllStages"/>, which must not change the result.</param>
    [Theory]
    [InlineData("")]
    [InlineData("all")]
    public void PointsBeyondTheLastStageCountForTheNextRound(string repeat)
    {
        var track = new Track { AwardData = Stages(chain: true, repeat) };
        track.CalculateAwards();
        int[] paid = [.. new[] { 10, 12, 1, 40 }.Select(gain =>
        {
            var response = new Modules.Promotions.CompleteMinigameResponse();
            EventAwardsUtils.AddScoreWithStage(track, gain, response, multiStage: false);
            return response.RawAwards?.Length ?? 0;
        })];

        Assert.Equal([2, 2, 0, 8], paid); // At the total scores 5 and 10, then 15 and 20, then 25 to 60.
        Assert.Equal((4, 3, 0), (track.AwardsChainIteration, track.StageProgressScore, track.StageProgressCurrentStage));
    }

    [Fact]
    public void ChestsInAwardsAreOpenedForTheirStage()
    {
        var chest = ItemStack.Chest(ContentFiles.Get<DropTable>("plankCrate"), 2);
        var track = new Track
        {
            AwardData = new()
            {
                awardBlocks = [new() { awards = [chest] }, new() { awards = [ItemStack.Cash(3)] }],
                personalAwards = [new() { scorePeriod = 5 }, new() { scorePeriod = 5, blockIndex = 1 }]
            }
        };
        var response = new Modules.Promotions.CompleteMinigameResponse();
        EventAwardsUtils.AddScoreWithStage(track, 10, response, multiStage: false);
        Assert.Equal([chest, ItemStack.Cash(3)], response.RawAwards!);
        Assert.Equal(8, response.ForStage(response.Stages![0]).Awards!.Sum(stack => stack.amount));
        Assert.Equal([ItemStack.Cash(3)], response.ForStage(response.Stages![1]).Awards!);
    }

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

    [Theory]
    [InlineData(ConversionOptions.RoundType.Ceil, 250, 3)]
    [InlineData(ConversionOptions.RoundType.Floor, 250, 2)]
    [InlineData(ConversionOptions.RoundType.Round, 250, 2)]
    [InlineData(ConversionOptions.RoundType.Round, 350, 4)]
    [InlineData(ConversionOptions.RoundType.Floor, 50, 0)]
    public void LeftoverCurrencyIsExchangedWithTheGivenRounding(ConversionOptions.RoundType round, int held, int rewards)
    {
        var options = new ConversionOptions { amountPerReward = 100, reward = [ItemStack.Cash(2)], round = round };
        Assert.Equal([ItemStack.Cash(2 * rewards)], ConversionExtension.Convert(options, ItemStack.Money(held)));
    }

    [Theory]
    [InlineData(0, "0 3 3")]
    [InlineData(3, "3 3 3 0 3")]
    public void FirstFreeGiftsNeedNoWaiting(int free, string gifts)
    {
        var shop = new EventCurrencyShopData { accumulationDuration = Duration.Hours(1), accumulationCount = 3 };
        var progress = new EventLifeShopProgress(free);
        var collected = new List<int>();
        for (int i = 0; i < gifts.Split(' ').Length; i++)
        {
            if (i > free)
                _player.AdvanceTime(Duration.Hours(1));
            collected.Add(progress.Collect(shop));
        }
        Assert.Equal(gifts, string.Join(' ', collected));
    }

    public void Dispose() => _player.Dispose();

    static EventStageAwardData Stages(bool chain, string repeat) => new()
    {
        useChain = chain,
        repeatLastStage = repeat == "last",
        repeatAllStages = repeat == "all",
        awardBlocks = [new() { awards = [ItemStack.Money(1)] }],
        personalAwards = [new() { scorePeriod = 5 }, new() { scorePeriod = 5 }, new() { scorePeriod = 5 }],
    };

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
