using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>An app without a running game. The game clock moves only when a test calls <see cref="Pass"/>.</summary>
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

    /// <summary>Moves the game clock forward, one second per frame.</summary>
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
