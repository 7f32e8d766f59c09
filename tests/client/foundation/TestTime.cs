using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>An app without a running game, for code that waits for game time. This time moves only when a test calls <see cref="Pass"/>.</summary>
sealed class TestTime : IDisposable
{
    /// <summary>An empty profile. Game time is the time of the current profile, so there must be one.</summary>
    readonly ClientProfile _profile = new();

    Timestamp _now = new(1_000_000);

    public TestTime()
    {
        App = TestApp.Start(new() { Draws = false });
        Profile.current = _profile;
        // The first access adds the schedule to the app. From then on, it calls back in each frame.
        _ = VornSchedule.Instance;
        RunFrame();
    }

    public TestApp App { get; }

    /// <summary>Runs a frame at the present time, in which new objects start, and then moves the game clock forward by one second per frame.</summary>
    public void Pass(int seconds)
    {
        RunFrame();
        for (int i = 0; i < seconds; i++)
        {
            _now += new Duration(1);
            RunFrame();
        }
    }

    void RunFrame()
    {
        _profile.SyncWithServerTime(_now, force: false, frozen: true);
        App.Frames();
    }

    public void Dispose()
    {
        Profile.current = null;
        App.Dispose();
    }
}
