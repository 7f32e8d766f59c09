using Corvane.Modules;
using Corvane.Tests;

namespace Corvane.Client.Tests;

/// <summary>Tests the minimised game. It keeps running, but new market offers, bureau orders, videos and extra time for tales wait for the player.</summary>
public sealed class MinimisedGameTests : GameTests
{
    public MinimisedGameTests() : base(new(frameTime: .1f) { Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay) })
    {
        App.Await(new BuildTown().WaitForServerApprove());
        App.Advance(2);
        App.Await(Initialization.RestartGame());
        new FinishTutorials().Run();
        App.Advance(2);
    }

    static TaleActionProgress TaleTask => Tales.InstanceReadonly.ActiveTimepressActions.First();

    static Timestamp VideoTime => Advertisement.InstanceReadonly.GetProgress(GlobalConfigs.Instance.hudAdvertisement!)!.lastShowTime;

    static (Timestamp Series, Timestamp Stock, Timestamp Video) Beginnings =>
        (ArchitectureBureau.InstanceReadonly.endTime, Market.InstanceReadonly.updated, VideoTime);

    [Fact]
    public void NothingWithATimeLimitStartsWhileTheGameIsMinimised()
    {
        App.Minimise();
        var before = Beginnings;
        for (int i = 0; i < 38; i++)
        {
            Game.GoTo(GameTime.time + Duration.Hours(1));
            App.Advance(1);
        }
        Assert.Equal(before, Beginnings);

        App.Restore();
        App.Advance(5);
        Assert.False(Market.InstanceReadonly.CanUpdate);
        Assert.Equal(
            [Duration.Hours(20), Duration.Minutes(30), Duration.Zero],
            [ArchitectureBureau.InstanceReadonly.endTime.TimeLeft, TaleTask.finishTime.TimeLeft, VideoTime.TimeLeft]);
    }

    [Fact]
    public void TimedActionGetsExtraTimeAfterTheComputerHasSlept()
    {
        var wake = TaleTask.finishTime + Duration.Hours(8);
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + wake.TimeLeft.ToTimeSpan);
        ((ClientProfile)Profile.current!).SyncWithServerTime(wake, force: false, frozen: false);
        App.Until(() => TaleTask.ExtraTime);
        Assert.InRange(TaleTask.finishTime.TimeLeft.value, 29 * 60, 30 * 60);
    }

    /// <summary>Builds a town with a market and an architecture bureau, and starts a tale with a timed action.</summary>
    sealed class BuildTown : Module<PlayerMap>.Request
    {
        public override bool allowOfflineExecution => false;

        protected override void Process(PlayerMap map)
        {
            GrownTown.Build(level: 26);
            GrownTown.AddUsualUpgrades(storage: 500);
            GrownTown.Arrange();
            var tale = GlobalConfigs.Instance.tales.shallowWater!;
            Tales.Instance.progress = new() { id = tale };
            Tales.Instance.ForceCompleteTaleAction([.. tale.DefaultActions.Take(2)]);
            Tales.Instance.progress.SetActionsExpiration();
        }
    }
}
