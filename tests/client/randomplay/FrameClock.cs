namespace Corvane.Client.Tests;

/// <summary>The device's clock of a game that runs faster than real time. It follows the app's frames, so that crops grow while a test plays.</summary>
/// <param name="start">The time that the clock shows at first.</param>
sealed class FrameClock(DateTimeOffset start) : TimeProvider
{
    /// <summary>The time since the start, in ticks. The server reads the clock on other threads.</summary>
    long _passed;

    public override DateTimeOffset GetUtcNow() => start.AddTicks(Interlocked.Read(ref _passed));

    /// <summary>Moves the clock forward, as if the computer had slept.</summary>
    public void Skip(TimeSpan time) => Interlocked.Add(ref _passed, time.Ticks);

    /// <summary>Uses this clock for the device, the server and the client. The test must reset GameTime.Clock when the game has ended.</summary>
    public void Begin()
    {
        GameTime.Clock = this;
        App.Scenes.Persistent.Add(new Ticker(this));
    }

    sealed class Ticker(FrameClock clock) : Component, IUpdate
    {
        public void Update()
        {
            clock.Skip(TimeSpan.FromSeconds(App.Clock.RealDelta));
            // Between two responses of the server, the client's clock runs in real time, so it must be set in each frame.
            if (Connection.Current is { CurrentState: GameConnection.State.Ready } connection)
                connection.profile.SyncWithServerTime(GameTime.realtime, force: false, frozen: false);
        }
    }
}
