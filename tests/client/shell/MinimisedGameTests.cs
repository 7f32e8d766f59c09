using Corvane.Modules;
using Corvane.Tests;

namespace Corvane.Client.Tests;

/// <summary>Tests the minimised game. It keeps running, but new market offers, bureau orders, videos and extra time for tales wait for the player.</summary>
public sealed class MinimisedGameTests : GameTests
{
    public MinimisedGameTests() : base(StartGame())
    {
        App.Await(new BuildTown().WaitForServerApprove());
        // The game reacts to the new town with requests, for example for the first orders of the bureau. This gives them time to end before the restart.
        App.Advance(2);
        // The market's offers, the videos and the tale begin when the game next starts.
        App.Await(Initialization.RestartGame());
        // At the player's new level, the season has begun, too. Its tutorial would start now.
        new FinishTutorials().Run();
        App.Advance(2);
    }

    static TaleActionProgress TaleTask => Tales.InstanceReadonly.ActiveTimepressActions.First();

    /// <summary>The time at which the last offer to watch a video has appeared.</summary>
    static Timestamp VideoTime => Advertisement.InstanceReadonly.GetProgress(GlobalConfigs.Instance.hudAdvertisement!)!.lastShowTime;

    /// <summary>The times that change when new bureau orders, market offers or videos appear.</summary>
    static (Timestamp Orders, Timestamp Offers, Timestamp Video) Times =>
        (ArchitectureBureau.InstanceReadonly.endTime, Market.InstanceReadonly.updated, VideoTime);

    [Fact]
    public void NothingWithATimeLimitStartsWhileTheGameIsMinimised()
    {
        // Long enough for everything to be due: new offers, a new video and, after a pause, new orders. The tale's action has then reached its deadline.
        const int hoursAway = 38;
        App.Minimise();
        var before = Times;
        for (int hour = 0; hour < hoursAway; hour++)
        {
            Game.GoTo(GameTime.time + Duration.Hours(1));
            App.Advance(1);
        }
        Assert.Equal(before, Times);

        // Everything starts when the player returns. GoTo has stopped the clock, so the player still has the full time for it.
        App.Restore();
        App.Advance(5);
        Assert.False(Market.InstanceReadonly.CanUpdate);
        Assert.Equal(ArchitectureBureauData.Instance.ordersDuration, ArchitectureBureau.InstanceReadonly.endTime.TimeLeft);
        Assert.Equal(GlobalConfigs.Instance.tales.shallowWater!.extraTime, TaleTask.finishTime.TimeLeft);
        Assert.Equal(GameTime.time, VideoTime);
    }

    [Fact]
    public void TimedActionGetsExtraTimeAfterTheComputerHasSlept()
    {
        SleepUntil(TaleTask.finishTime + Duration.Hours(8));
        App.Until(() => TaleTask.ExtraTime);
        int extraSeconds = GlobalConfigs.Instance.tales.shallowWater!.extraTime.value;
        // The clock is running, so the first seconds of the extra time may be over.
        Assert.InRange(TaleTask.finishTime.TimeLeft.value, extraSeconds - 60, extraSeconds);
    }

    /// <summary>Lets the computer sleep, so that no frame runs. When it wakes up, the device and the server's first response have the new time.</summary>
    static void SleepUntil(Timestamp time)
    {
        GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + time.TimeLeft.ToTimeSpan);
        ((ClientProfile)Profile.current!).SyncWithServerTime(time, force: false, frozen: false);
    }

    /// <summary>Starts a game with long frames, because many hours pass in these tests.</summary>
    static StartedGame StartGame() => new(frameTime: .1f)
    {
        // Resets the device's clock, which a test may have changed, before the next test can start. Dispose would be too late.
        Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay)
    };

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
