using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>A tale takes a few evenings, and gives all its rewards to whoever does what can be done.</summary>
public sealed class TaleDaysTests
{
    /// <param name="name">Of the tale. Those before it are heard first.</param>
    /// <param name="level">At which the player stays.</param>
    /// <param name="barn">As large as players have it there.</param>
    /// <param name="visits">A day.</param>
    /// <param name="minutes">Of each visit.</param>
    /// <param name="days">That it takes, within a quarter. At the higher level the mayor hands in only half as many orders as people do.</param>
    [Theory]
    [InlineData("shallowWater", 12, 200, 5, 10, 4)]
    [InlineData("shallowWater", 12, 200, 9, 15, 2)]
    [InlineData("labStory", 19, 300, 5, 10, 6)]
    [InlineData("labStory", 19, 300, 9, 15, 3)]
    public async Task ATaleIsToldInAFewDays(string name, int level, int barn, int visits, int minutes, float days)
    {
        var tale = ContentFiles.Get<TaleData>(name);
        var mayor = await Mayor.Start(time: Timestamp.FromDateTime(new(2030, 1, 1, 8, 0, 0)), grows: false);
        await mayor.Game.Play(new TestRequests.SettleDown { level = level, storage = barn });
        await mayor.Game.Play(new LearnTales());
        var begin = Timestamp.Null;
        for (int visit = 1; !mayor.Game.Ask(() => Tales.InstanceReadonly.IsComplete(tale)); visit++)
        {
            if (begin.IsNull && mayor.Game.Ask(() => tale.GetRequirement() == null))
                begin = mayor.Game.Ask(() => Timestamp.Now);
            Assert.True(visit < 20 * visits, mayor.Describe());
            await mayor.Visit(Duration.Minutes(minutes));
            mayor.Game.Wait(Duration.Hours(16) * (1f / visits) - Duration.Minutes(minutes) + (visit % visits == 0 ? Duration.Hours(8) : Duration.Zero));
        }
        float took = mayor.Game.Ask(() => Timestamp.Now - begin) / Duration.Days(1);
        Assert.InRange(took, days * .75f, days * 1.25f);
    }

    sealed class LearnTales : Module<Modules.Tutorial>.Request
    {
        protected override void Process(Modules.Tutorial lessons)
        {
            lessons.SetState(TutorialId.TalesOpenTutorial, TutorialState.Completed);
            lessons.SetState(TutorialId.TalesTimepress, TutorialState.Completed);
        }
    }
}
