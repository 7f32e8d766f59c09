using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class UnreliableConnectionTests : IDisposable
{
    readonly ConnectedPlayer<TestConnection> _player = new(transport => new(transport));
    readonly Random _luck = new(1);

    public void Dispose() => _player.Dispose();

    /// <summary>Simulates ten minutes on the farm in which responses are late, the connection breaks, or the disk is full.</summary>
    [Fact]
    public void ApprovedRequestsAreNeitherLostNorRepeated()
    {
        var start = Timestamp.Now;
        var written = new List<Journal.Write>();
        int harvests = 0, logins = 0;
        for (int second = 0; second < 600; second++)
        {
            _player.Send(new Journal.StopClock { time = start + new Duration(second) });
            written.Add(Write(second));
            harvests += Farm();
            Trouble();
            Assert.Empty(_player.Connection.GetDesyncHistory());
            Assert.NotNull(_player.Stored[nameof(Journal)]);
            logins += EnsureConnected();
        }
        _player.Settle();

        var kept = _player.Entries;
        Assert.Equal(kept.Distinct(), kept);
        Assert.Empty(written.Where(request => request.state == RequestState.Approved).Select(request => request.entry).Except(kept));
        var stored = _player.Stored;
        foreach (var (name, document) in _player.Connection.profile.source.Data!)
            Assert.True(document.AsSpan().SequenceEqual(stored[name]), $"{name} differs");
        // Fails if too little has happened during the test, because the checks above would then prove nothing.
        Assert.InRange(kept.Count, 300, 599);
        Assert.InRange(harvests, 2, 10);
        Assert.InRange(logins, 5, 100);
    }

    /// <summary>Sends an entry to the server. If no other request is running, the connection breaks before the entry arrives.</summary>
    /// <remarks>Only one request may be lost at a time. After losing several, the client wouldn't log in again automatically.</remarks>
    Journal.Write Write(int second)
    {
        if (_luck.Next(10) == 0)
            RunFrames(4);
        _player.Wire.LosesRequests = _player.Connection.RequestsCount == 0;
        var request = _player.Send(new Journal.Write { entry = second });
        if (_player.Wire.LosesRequests)
            _player.App.Await(_player.Wire.Cut());
        _player.Wire.LosesRequests = false;
        return request;
    }

    int Farm()
    {
        if (_player.Connection.CurrentState != GameConnection.State.Ready)
            return 0;
        var (field, host) = Recipes.From(_player.Connection.profile).buildings.First(building => building.Value is RecipeHostFarm);
        if (host.IsEmpty)
            _player.Send(new Recipes.AddRecipe { building = field, recipe = ((RecipeHostFarm)host).data.elements[0] });
        else if (host.Finished)
            return _player.Send(new Recipes.CollectRecipe { building = field }).state == RequestState.Completed ? 1 : 0;
        return 0;
    }

    void Trouble()
    {
        string obstacle = LocalServerControllerBinding.GetProfilePath(_player.Connection.profile.id!) + ".new";
        switch (_luck.Next(20))
        {
            case 0:
                _player.App.Await(_player.Wire.Cut());
                break;
            case 1:
                _player.Wire.HoldsAnswers = true;
                break;
            case 2:
                // A folder with the name of the server's temporary file makes saving fail. It can't be created while the server is writing that file.
                Record.Exception(() => Directory.CreateDirectory(obstacle));
                break;
        }
        RunFrames(_luck.Next(4));
        _player.Wire.HoldsAnswers = false;
        if (Directory.Exists(obstacle))
            Directory.Delete(obstacle);
    }

    /// <summary>Runs frames and ignores logged errors, since the server logs that it can't save.</summary>
    void RunFrames(int count) => Record.Exception(() => _player.App.Frames(count));

    /// <summary>Opens a new connection if the old one is lost for good, as a restart of the game does.</summary>
    /// <returns>The number of logins on the replaced connection, which the test adds up. 0 if the connection wasn't replaced.</returns>
    int EnsureConnected()
    {
        int logins = _player.Connection.Told.Count(what => what == "login");
        if (_player.Connection.CurrentState != GameConnection.State.Disconnected)
            return 0;
        _player.Connect();
        return logins;
    }
}
