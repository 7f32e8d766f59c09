using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks how many days ordinary players need for each tale.</summary>
public sealed class TaleDaysTests
{
    /// <summary>The number of simulated players. Their average counts, because a player who happens to have the needed items is a day faster.</summary>
    const int Players = 4;

    /// <param name="visits">The number of visits per day.</param>
    /// <param name="minutes">The duration of each visit.</param>
    /// <param name="river">The expected number of days for the first tale.</param>
    /// <param name="notes">The expected number of days for the second tale.</param>
    [Theory]
    [InlineData(5, 10, 3.4f, 3.6f)]
    [InlineData(9, 15, 1.7f, 1.6f)]
    public async Task TaleTakesTheExpectedNumberOfDays(int visits, int minutes, float river, float notes)
    {
        float[] days = [river, notes];
        float[] took = new float[days.Length];
        for (int player = 1; player <= Players; player++)
        {
            var simulatedPlayer = await SimulatedPlayer.Start(time: Timestamp.FromDateTime(new(2030, 1, player, 8, 0, 0)));
            await simulatedPlayer.Game.Play(new LearnTales());
            await simulatedPlayer.Game.Give(ItemStack.Item(GlobalConfigs.Instance.items.bread, player));
            for (int i = 0; i < days.Length; i++)
                took[i] += await Hear(i, simulatedPlayer, visits, minutes) / Players;
        }
        Assert.All(days, (expected, i) => Assert.InRange(took[i], expected * .75f, expected * 1.25f));
    }

    /// <summary>Plays the next tale to its end.</summary>
    /// <returns>The number of days from the start of the tale to its end.</returns>
    static async Task<float> Hear(int index, SimulatedPlayer simulatedPlayer, int visits, int minutes)
    {
        var begin = Timestamp.Null;
        for (int visit = 1; simulatedPlayer.Game.Ask(() => Tales.InstanceReadonly.completed.Count) == index; visit++)
        {
            Assert.True(visit < 30 * visits, simulatedPlayer.Describe());
            await simulatedPlayer.Visit(Duration.Minutes(minutes));
            if (begin.IsNull && simulatedPlayer.Game.Ask(() => Tales.InstanceReadonly.progress) != null)
                begin = simulatedPlayer.Game.Ask(() => Timestamp.Now);
            simulatedPlayer.Rest(visit, visits, Duration.Minutes(minutes));
        }
        return simulatedPlayer.Game.Ask(() => Timestamp.Now - begin) / Duration.Days(1);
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
