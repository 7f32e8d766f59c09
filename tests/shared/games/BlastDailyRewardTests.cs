using Corvane.Modules;
using static Corvane.Tests.BlastSteps;

namespace Corvane.Tests;

/// <summary>Checks the rewards of the sorting yard for winning several rounds on one day.</summary>
public class BlastDailyRewardTests
{
    [Fact]
    public async Task EightWinsGiveAllDailyRewards()
    {
        const int rounds = 9;
        var player = await CreatePlayer();
        Assert.Equal(FirstLevel, player.Ask(() => Level.data.name));
        await FinishTutorials(player);
        var seasonTask = ContentFiles.Get<SeasonPassDailyQuestData>("dailyPuzzle");
        await player.Play(new TestRequests.StartQuest { quest = seasonTask, target = 20 });

        var levels = new HashSet<string>();
        var dailyRewards = new List<(int Wins, ItemStack[] Items)>();
        for (int wins = 1; wins <= rounds; wins++)
        {
            levels.Add(player.Ask(() => Level.data.name));
            var response = await WinRound(player);
            Assert.NotEmpty(response.levelReward!);
            bool unlocksDailyRewards = wins == BlastData.Instance.requiredPlays;
            Assert.Equal(unlocksDailyRewards, response.unlockReward != null);
            dailyRewards.AddRange(response.dailyRewards!.Select(daily => (wins, daily.reward)));
        }

        Assert.True(levels.Count > 4, $"The player got only these levels: {string.Join(" ", levels)}");
        // The first reward is for two wins, but the player gets it with the third one, which unlocks the daily rewards.
        Assert.Equal([3, 4, 6, 8], dailyRewards.Select(reward => reward.Wins));
        Assert.Equal("ruby", Assert.Single(dailyRewards[^1].Items).specialItem!.name);
        Assert.True(player.Ask(() => Blast.InstanceReadonly.AllDailyRewardsClaimed));
        Assert.Equal(rounds, player.Ask(() => Blast.InstanceReadonly.GetCompletedToday()));
        Assert.Equal(rounds, player.Ask(() => Quests.InstanceReadonly.Find(seasonTask)!.GetProgress()));
    }

    [Fact]
    public async Task WinsCountAgainFromZeroOnTheNextDayButNotInAnotherTimeZone()
    {
        const int rounds = 9;
        var player = await CreatePlayer();
        await FinishTutorials(player);
        for (int i = 0; i < rounds; i++)
            await WinRound(player);

        // In this time zone, it is still the day before.
        player.MoveTo(Timestamp.DayStart(player.Server<Blast>().day, default) + Duration.Hours(1));
        await player.Play(new Blast.UpdateRewards { timezone = Duration.Hours(-12) });
        Assert.Equal(rounds, player.Server<Blast>().dailyCompleted);

        player.Wait(Duration.Days(1));
        await player.Play(new Blast.UpdateRewards());
        Assert.Equal(0, player.Server<Blast>().dailyCompleted);
        Assert.Equal(0, player.Server<Blast>().dailyClaimed);
        await WinRound(player);
        Assert.Single((await WinRound(player)).dailyRewards!);
    }
}
