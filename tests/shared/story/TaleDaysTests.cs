using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks how many days ordinary players need for each tale.</summary>
public sealed class TaleDaysTests
{
    /// <summary>The number of simulated players. Their average counts, because a player who happens to have the needed items is a day faster.</summary>
    const int Players = 4;

    /// <summary>The number of days after which a tale should have ended in any case.</summary>
    const int MostDays = 30;

    /// <param name="visitsPerDay">How often the players open the game each day.</param>
    /// <param name="minutes">The duration of each visit.</param>
    /// <param name="firstTale">The expected number of days for the first tale.</param>
    /// <param name="secondTale">The expected number of days for the second tale.</param>
    [Theory]
    [InlineData(5, 10, 3.4f, 3.6f)]
    [InlineData(9, 15, 1.7f, 1.6f)]
    public async Task TaleTakesTheExpectedNumberOfDays(int visitsPerDay, int minutes, float firstTale, float secondTale)
    {
        List<float> firstDays = [], secondDays = [];
        for (int number = 1; number <= Players; number++)
        {
            var simulatedPlayer = await CreatePlayer(number);
            firstDays.Add(await PlayNextTale(simulatedPlayer, visitsPerDay, Duration.Minutes(minutes)));
            secondDays.Add(await PlayNextTale(simulatedPlayer, visitsPerDay, Duration.Minutes(minutes)));
        }
        Assert.InRange(firstDays.Average(), firstTale * .75f, firstTale * 1.25f);
        Assert.InRange(secondDays.Average(), secondTale * .75f, secondTale * 1.25f);
    }

    /// <summary>Creates a player who knows the tutorials of tales.</summary>
    /// <param name="number">Players with different numbers begin on different days and with different stocks. Otherwise, all would play alike.</param>
    static async Task<SimulatedPlayer> CreatePlayer(int number)
    {
        var simulatedPlayer = await SimulatedPlayer.Start(time: Timestamp.FromDateTime(new(2030, 1, day: number, 8, 0, 0)));
        await simulatedPlayer.Game.Play(new LearnTales());
        await simulatedPlayer.Game.Give(ItemStack.Item(GlobalConfigs.Instance.items.bread, number));
        return simulatedPlayer;
    }

    /// <summary>Plays until the player has completed another tale.</summary>
    /// <returns>The number of days from the end of the visit in which the tale began to the start of the visit after its end.</returns>
    static async Task<float> PlayNextTale(SimulatedPlayer simulatedPlayer, int visitsPerDay, Duration length)
    {
        var game = simulatedPlayer.Game;
        int completedBefore = game.Server<Tales>().completed.Count;
        var start = Timestamp.Null;
        int visit = 0;
        while (game.Server<Tales>().completed.Count == completedBefore)
        {
            visit++;
            Assert.True(visit < MostDays * visitsPerDay, simulatedPlayer.Describe());
            await simulatedPlayer.Visit(length);
            if (start.IsNull && game.Server<Tales>().progress != null)
                start = game.Ask(() => Timestamp.Now);
            simulatedPlayer.Rest(visit, visitsPerDay, length);
        }
        return game.Ask(() => Timestamp.Now - start) / Duration.Days(1);
    }

    sealed class LearnTales : Module<Modules.Tutorial>.Request
    {
        protected override void Process(Modules.Tutorial tutorials)
        {
            tutorials.SetState(TutorialId.TalesOpenTutorial, TutorialState.Completed);
            tutorials.SetState(TutorialId.TalesTimepress, TutorialState.Completed);
        }
    }
}
