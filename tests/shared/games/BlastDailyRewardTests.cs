using Corvane.Modules;
using static Corvane.Tests.BlastSteps;

namespace Corvane.Tests;

/// <summary>Checks what players get for winning several rounds in the sorting yard on one day.</summary>
public class BlastDailyRewardTests
{
    /// <summary>The number of rounds that the player wins. Eight are enough for all daily rewards, so the ninth must give none.</summary>
    const int Rounds = 9;

    [Fact]
    public async Task EightWinsGiveAllDailyRewards()
    {
        var player = await CreatePlayer();
        await FinishTutorials(player);
        var dailyRewards = new List<(int Wins, ItemStack[] Items)>();
        for (int wins = 1; wins <= Rounds; wins++)
        {
            var response = await WinRound(player);
            Assert.NotEmpty(response.levelReward!);
            bool unlocksDailyRewards = wins == BlastData.Instance.requiredPlays;
            Assert.Equal(unlocksDailyRewards, response.unlockReward != null);
            dailyRewards.AddRange(response.dailyRewards!.Select(daily => (wins, daily.reward)));
        }

        // The first reward is for two wins, but the player gets it with the third one, which unlocks the daily rewards.
        Assert.Equal([3, 4, 6, 8], dailyRewards.Select(reward => reward.Wins));
        Assert.Equal("ruby", Assert.Single(dailyRewards[^1].Items).specialItem!.name);
        Assert.True(player.Ask(() => Blast.InstanceReadonly.AllDailyRewardsClaimed));
        Assert.Equal(Rounds, player.Ask(() => Blast.InstanceReadonly.GetCompletedToday()));
    }

    [Fact]
    public async Task PlayerGetsOtherLevelsAfterTheTutorials()
    {
        var player = await CreatePlayer();
        Assert.Equal(FirstLevel, player.Ask(() => Level.data.name));
        await FinishTutorials(player);
        var levels = new HashSet<string>();
        for (int i = 0; i < Rounds; i++)
        {
            levels.Add(player.Ask(() => Level.data.name));
            await WinRound(player);
        }
        // The order is random, and the configuration may list a level more than once. So not all have to be different, but more than half.
        Assert.True(levels.Count > 4, $"The player got only these levels: {string.Join(" ", levels)}");
    }

    [Fact]
    public async Task EachWinCountsForTheTaskOfTheSeason()
    {
        var player = await CreatePlayer();
        await FinishTutorials(player);
        var seasonTask = ContentFiles.Get<SeasonPassDailyQuestData>("dailyPuzzle");
        // The task needs more wins than the player gets here, so that it doesn't end.
        await player.Play(new TestRequests.StartQuest { quest = seasonTask, target = 20 });
        await WinRounds(player);
        Assert.Equal(Rounds, player.Ask(() => Quests.InstanceReadonly.Find(seasonTask)!.GetProgress()));
    }

    [Fact]
    public async Task WinsStillCountInATimeZoneWhereItIsTheDayBefore()
    {
        var player = await CreatePlayerWithWins();
        await player.Play(new Blast.UpdateRewards { timezone = Duration.Hours(-12) });
        Assert.Equal(Rounds, player.Server<Blast>().dailyCompleted);
    }

    [Fact]
    public async Task WinsCountAgainFromZeroOnTheNextDay()
    {
        var player = await CreatePlayerWithWins();
        player.Wait(Duration.Days(1));
        await player.Play(new Blast.UpdateRewards());
        Assert.Equal(0, player.Server<Blast>().dailyCompleted);
        Assert.Equal(0, player.Server<Blast>().dailyClaimed);
        // The daily rewards stay unlocked, so the player now gets the first one with the second win.
        await WinRound(player);
        Assert.Single((await WinRound(player)).dailyRewards!);
    }

    /// <summary>Creates a player who has won all rounds. It is one o'clock (UTC) on the day for which they count.</summary>
    static async Task<GamePlayer> CreatePlayerWithWins()
    {
        var player = await CreatePlayer();
        await FinishTutorials(player);
        await WinRounds(player);
        player.MoveTo(Timestamp.DayStart(player.Server<Blast>().day, default) + Duration.Hours(1));
        return player;
    }

    static async Task WinRounds(GamePlayer player)
    {
        for (int i = 0; i < Rounds; i++)
            await WinRound(player);
    }
}
