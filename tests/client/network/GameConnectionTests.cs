/*
 * Checks how a connection predicts, orders and completes requests, and how it recovers from lost
 * answers, cuts and server errors. Each test sends requests of the Journal through a
 * ConnectedPlayer, which is already logged in, and disturbs the TestWire between client and
 * server, which can hold, change or drop answers or be cut. Settle or Await then runs the app
 * until the answers have arrived, and the test compares the states of the requests and the entries
 * in the profile.
 */
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class GameConnectionTests : IDisposable
{
    readonly ConnectedPlayer<TestConnection> _player = new(transport => new(transport));

    /// <summary>
    /// Both are read from the player each time, because its Connect method replaces them.
    /// </summary>
    TestWire Wire => _player.Wire;
    TestConnection Connection => _player.Connection;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void PredictedRequestsDontWaitForTheirResponses()
    {
        Wire.HoldsAnswers = true;
        var (first, second) = (_player.Send(new Journal.Write { entry = 1 }), _player.Send(new Journal.Write { entry = 2 }));
        // Completed means that the client has run the request itself. It becomes Approved only
        // when the server's answer arrives.
        Assert.Equal([RequestState.Completed, RequestState.Completed], [first.state, second.state]);
        Assert.Equal([1, 2], _player.Entries);
        // The second request starts from the state in which the first one has left the profile.
        Assert.Equal(Wire.Sent[^2].PostHash, Wire.Sent[^1].PreHash);
        Assert.Equal(1, Wire.Sent[0].Id);
        // Ids count up from 1 without gaps in the order of sending.
        Assert.Equal(Enumerable.Range(1, Wire.Sent.Count), Wire.Sent.Select(message => message.Id));

        var all = Connection.WaitForAllRequests();
        _player.App.Advance(1);
        Assert.False(all.IsCompleted);
        Wire.HoldsAnswers = false;
        _player.App.Await(all);
        Assert.Equal([RequestState.Approved, RequestState.Approved], [first.state, second.state]);
    }

    [Fact]
    public void RequestOnlyForTheServerDelaysLaterOnes()
    {
        Wire.HoldsAnswers = true;
        var there = _player.Send(new Journal.WriteThere { entry = 1 });
        var here = _player.Send(new Journal.Write { entry = 2 });
        _player.App.Advance(1);
        // The second request could be predicted, but it doesn't even start while the first one
        // waits for the server. This keeps the entries in the order 1, 2.
        Assert.Equal([RequestState.Running, RequestState.None], [there.state, here.state]);
        Wire.HoldsAnswers = false;
        _player.Settle();
        Assert.Equal([1, 2], _player.Entries);
    }

    [Fact]
    public void RequestThatFailsOnlyOnTheClientGetsTheServersResult()
    {
        Wire.HoldsAnswers = true;
        var refused = _player.Send(new Journal.WriteInVain { entry = 1 });
        _player.Send(new Journal.Write { entry = 2 });
        Assert.Equal(RequestState.Error, refused.state);
        // The later request has no entry yet either, as it waits for the server's result of the
        // refused one.
        Assert.Empty(_player.Entries);
        Wire.HoldsAnswers = false;
        _player.Settle();
        Assert.Equal([1, 2], _player.Entries);
        // A single login shows that the client got the result without reconnecting.
        Assert.Equal(["login"], Connection.Told);
    }

    [Fact]
    public void RequestThatCantBeSerializedFailsAlone()
    {
        var broken = _player.Send(new Journal.Unwritable());
        _player.Send(new Journal.Write { entry = 1 });
        Assert.Equal(RequestState.Error, broken.state);
        _player.Settle();
        Assert.Equal([1], _player.Entries);
    }

    [Fact]
    public void EachKindOfDesyncIsReportedOnce()
    {
        int reports = 0;
        for (int i = 0; i < 2; i++)
        {
            _player.Send(new Journal.Differ());
            // The logged error interrupts Settle with an exception, so a second call below has to
            // finish the waiting.
            Assert.Contains("Possible desync of Differ", Assert.Throws<LoggedErrorException>(_player.Settle).Message);
            reports += Connection.Requests.OfType<Status.LogError>().Count();
            _player.Settle();
        }
        // The history names the kind once, although it occurred twice.
        Assert.Equal("Journal.Differ", Connection.GetDesyncHistory());
        // Each request adds 1 on the client and 2 on the server. The client keeps its own entries.
        Assert.Equal([1, 1], _player.Entries);
    }

    [Fact]
    public void RequestWithoutAResponseFails()
    {
        // Ids equal positions in the list plus one, so this is the id of the next message. After
        // one message, for example, it is 2.
        int lost = Wire.Sent.Count + 1;
        Wire.Answer = answer => answer.Id == lost ? null : answer;
        var (skipped, next) = (_player.Send(new Journal.Write { entry = 1 }), _player.Send(new Journal.Write { entry = 2 }));
        // The first request is still open when the answer to the second arrives, which logs this
        // error. The next Settle completes the rest.
        Assert.Contains("UNEXPECTED REQUEST", Assert.Throws<LoggedErrorException>(_player.Settle).Message);
        _player.Settle();
        Assert.Equal([RequestState.Error, RequestState.Approved], [skipped.state, next.state]);
    }

    [Theory]
    [InlineData(0, 0, null)]
    [InlineData(1, 0, null)]
    [InlineData(2, 0, ErrorType.Disconnected)] // With two unanswered requests, the game must restart.
    [InlineData(0, 1, ErrorType.Disconnected)]
    public void LostConnectionIsReopenedOnceIfFewRequestsAreUnanswered(int unanswered, int refusals, ErrorType? end)
    {
        Wire.HoldsAnswers = true;
        for (int entry = 0; entry < unanswered; entry++)
            _player.Send(new Journal.Write { entry = entry });
        // Answers must flow again before the cut, or the login on the reopened connection would be
        // held too.
        Wire.HoldsAnswers = false;
        Wire.Refusals = refusals;
        _player.App.Await(Wire.Cut());
        _player.App.Advance(1);
        Assert.Equal(end, Connection.CriticalError);
        if (end != null)
            return;
        // The connection was lost once and logged in again once, after the first login.
        Assert.Equal(["login", "lost", "login"], Connection.Told);
        _player.Send(new Journal.Write { entry = 7 });
        _player.Settle();
        Assert.Equal(7, _player.Entries[^1]);
    }

    [Fact]
    public void ConnectionIsReopenedEachTimeItIsLost()
    {
        // The second cut hits a connection that has already been reopened, so this fails if
        // reopening works only once.
        for (int i = 0; i < 2; i++)
        {
            _player.App.Await(Wire.Cut());
            _player.App.Advance(1);
            Assert.Null(Connection.CriticalError);
            Assert.Equal(GameConnection.State.Ready, Connection.CurrentState);
        }
    }

    /// <summary>If the clock moved on, the player could complete something that the server also completes automatically as soon as it is back.</summary>
    [Fact]
    public void ClockStandsStillWithoutAServer()
    {
        _player.App.Await(Wire.Cut());
        _player.App.Until(() => Connection.CurrentState == GameConnection.State.Error);
        // Real time must pass here, and more than a second of it, so that a running clock would
        // have moved.
        Thread.Sleep(1100);
        Assert.False(Connection.profile.UpdateCurrentFrameTime());
        _player.Settle();
        // After the next login, the profile's clock has caught up to within three seconds of real
        // time.
        Assert.True(GameTime.realtime - Connection.profile.time < new Duration(3));
    }

    [Fact]
    public void UnsentRequestsAreSentAfterTheNextLogin()
    {
        Wire.HoldsAnswers = true;
        var lost = _player.Send(new Journal.WriteThere { entry = 1 });
        var waiting = _player.Send(new Journal.Write { entry = 2 });
        Wire.HoldsAnswers = false;
        _player.App.Await(Wire.Cut());
        _player.Settle();
        // This request was already sent, and its answer was lost with the connection. The other
        // one was still queued behind it, so it survives and goes out after the login.
        Assert.Equal(RequestState.Error, lost.state);
        Assert.Equal(RequestState.Approved, waiting.state);
        Assert.Equal(2, _player.Entries[^1]);
    }

    [Theory]
    [InlineData(ErrorType.UpdateRequired)]
    [InlineData(ErrorType.ConcurrentConnection)]
    [InlineData(ErrorType.Maintenance)]
    public void ServerErrorEndsTheConnection(ErrorType error)
    {
        // The error keeps the id of the answer that it replaces, so it still belongs to a request.
        Wire.Answer = answer => new() { Id = answer.Id, Error = new() { Type = error } };
        var (request, queued) = (_player.Send(new Journal.WriteThere()), _player.Send(new Journal.Write()));
        // An exception during the wait is ignored here, because the checks below decide the
        // result.
        Record.Exception(() => _player.App.Until(() => Connection.CriticalError != null));
        Assert.Equal(error, Connection.CriticalError);
        // The queued request fails too, although it was waiting behind the first. Nothing remains
        // open, so code that waits for all requests doesn't hang.
        Assert.Equal([RequestState.Error, RequestState.Error], [request.state, queued.state]);
        Assert.True(Connection.WaitForAllRequests().IsCompleted);
    }
}
