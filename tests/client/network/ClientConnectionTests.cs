using Corvane.Kit;

namespace Corvane.Client.Tests;

public sealed class ClientConnectionTests : IDisposable
{
    readonly ConnectedPlayer<ClientConnection> _player = new(transport => new(transport));

    static bool IsMarked => TooltipOverlayCanvas.Instance.IsVisible;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void SlowServerIsIndicatedUntilItResponds()
    {
        _player.App.Await(Icons.LoadAsync());
        _player.Wire.HoldsAnswers = true;
        _player.Send(new Journal.WriteThere());
        _player.Pass(9);
        Assert.False(IsMarked);
        _player.Pass(5);
        Assert.True(IsMarked);
        _player.Wire.HoldsAnswers = false;
        _player.Settle();
        _player.Pass(3);
        Assert.False(IsMarked);
    }

    /// <summary>A warning appears after a few seconds without a server, although the game's clock stands still during that time.</summary>
    [Fact]
    public void LostServerIsIndicatedUntilItIsBack()
    {
        _player.App.Await(Icons.LoadAsync());
        _player.Wire.AnswersCalls = false;
        _player.App.Await(_player.Wire.Cut());
        _player.App.Advance(4);
        Assert.False(IsMarked);
        _player.App.Advance(3);
        Assert.True(IsMarked);
        _player.Wire.AnswersCalls = true;
        _player.Settle();
        Assert.False(IsMarked);
        // The connection checks every second whether a warning is needed.
        _player.App.Advance(2);
        Assert.False(IsMarked);
    }

    /// <summary>Servers close the connections of silent clients without notifying them, so the client opens a new connection after a long pause.</summary>
    /// <param name="seconds">The time for which the game is minimised.</param>
    /// <param name="isLong">Whether the client must open a new connection after that time.</param>
    [Theory]
    [InlineData(15, false)]
    [InlineData(25, true)]
    public void LongPauseOpensANewConnection(int seconds, bool isLong)
    {
        var before = _player.Wire.Sent[0];
        _player.App.Await(_player.Connection.OnApplicationPause(true));
        _player.App.Advance(seconds);
        _player.App.Await(_player.Connection.OnApplicationPause(false));
        Assert.True(_player.Connection.AutoReconnect);
        _player.App.Advance(1);
        Assert.Equal(isLong, _player.Wire.Sent[0] != before);
        Assert.Equal(!isLong, _player.Connection.AutoReconnect);
        Assert.Equal(GameConnection.State.Ready, _player.Connection.CurrentState);
    }
}
