using Corvane.Modules;
using static Corvane.Tests.RaceSteps;

namespace Corvane.Tests;

/// <summary>Checks the games of a race: their scores and the lives that they cost.</summary>
public sealed class RaceTests : RaceTestBase
{
    [Fact]
    public async Task SecondWinInARowCountsDoubleAndADefeatCostsALife()
    {
        var player = await CreatePlayer();
        await AnnounceRuns();
        await player.StartPromotion(TestEvents.Race);
        int lives = CountLives(player);
        Assert.Equal(3, lives);

        // The score of the first win isn't enough to join a leaderboard.
        Assert.Equal(new(Points: 40, WinsBefore: 0, Score: 40), await Win(player, score: 40));
        Assert.False(player.Ask(() => Progress.HasLeaderboard));
        // With the doubled points of the second win, it is enough.
        Assert.Equal(new(Points: 60, WinsBefore: 1, Score: 100), await Win(player, score: 30));
        Assert.True(player.Ask(() => Progress.HasLeaderboard));
        Assert.Equal(lives, CountLives(player));

        // Starting the application again between two games doesn't end the streak of wins, but losing a game does.
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Promotions)] });
        Assert.Equal(new(Points: 0, WinsBefore: 2, Score: 100), await Lose(player, score: 99));
        Assert.Equal(lives - 1, CountLives(player));
        Assert.Equal(0, player.Ask(() => Progress.StreakCount));
    }

    [Fact]
    public async Task NewRaceStartsWithThreeLivesWhateverIsLeftOfTheLastOne()
    {
        var player = await CreatePlayer();
        await player.Give(ItemStack.EventCostItem(TestEvents.Fuel, 2));
        await player.StartPromotion(TestEvents.Race);
        Assert.Equal(3, CountLives(player));
    }

    [Fact]
    public async Task RaceGameNeedsAStartAndALife()
    {
        var player = await CreatePlayer();
        await player.StartPromotion(TestEvents.Race);
        var start = new Promotions.StartMinigame { data = TestEvents.Race };
        await player.Refused(new Promotions.CompleteMinigame { data = TestEvents.Race, score = 50 }, "No level");
        await player.Play(start);
        await player.Refused(new Promotions.CompleteMinigame { data = TestEvents.Race, score = -50 });

        await player.Play(new TestRequests.Take { stacks = [ItemStack.EventCostItem(TestEvents.Fuel, CountLives(player))] });
        await player.Refused(start);
        player.Wait(TestEvents.Race.exchange.accumulationDuration); // The player gets a new life.
        await player.Play(start);
    }
}
