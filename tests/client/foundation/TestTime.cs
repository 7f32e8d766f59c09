using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>An empty app whose game clock moves only when a test says so.</summary>
sealed class TestTime : IDisposable
{
    readonly ClientProfile _profile = new();
    Timestamp _now = new(1_000_000);

    public TestTime()
    {
        App = TestApp.Start(new() { Draws = false });
        Profile.current = _profile;
        _ = VornSchedule.Instance;
        Pass(0);
    }

    public TestApp App { get; }

    /// <summary>Each second comes in a frame of its own.</summary>
    public void Pass(int seconds)
    {
        for (int i = 0; i <= seconds; i++)
        {
            _profile.SyncWithServerTime(_now, force: false, frozen: true);
            App.Frames();
            if (i < seconds)
                _now += new Duration(1);
        }
    }

    public void Dispose()
    {
        Profile.current = null;
        App.Dispose();
    }
}
