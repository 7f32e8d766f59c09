using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>A player without a window, who has only a connection to the built-in server. Tests can disturb the connection through <see cref="Wire"/>.</summary>
/// <typeparam name="T">The type of the connection.</typeparam>
sealed class ConnectedPlayer<T> : IDisposable where T : GameConnection
{
    static readonly ServerVersionInfo Server = new() { ServerType = ServerType.Embed, Cluster = new() { name = "Test" } };

    readonly ProfileConfig _player = ProfileConfig.Device(Guid.NewGuid().ToString("N"));
    readonly Func<ITransportProtocol, T> _create;
    readonly ITransportProtocol _transport;

    public ConnectedPlayer(Func<ITransportProtocol, T> create)
    {
        _create = create;
        GameProcess.Prepare();
        App = TestApp.Start(new() { Draws = false });
        App.Await(Initialization.LoadConfigs());
        _transport = App.Await(SimpleConnection.CreateTransport(Server));
        Connect();
    }

    public TestApp App { get; }
    public TestWire Wire { get; private set; } = null!;
    public T Connection { get; private set; } = null!;

    /// <summary>The entries of the <see cref="Journal"/>, as the client has them.</summary>
    public List<int> Entries => Journal.From(Connection.profile).entries;

    /// <summary>The profile that the server has saved.</summary>
    public ProfileData Stored => new ProfileFile(LocalServerControllerBinding.GetProfilePath(Connection.profile.id!)).Read()!;

    /// <summary>Logs in on a new connection, as after a restart of the game.</summary>
    public void Connect()
    {
        Profile.current = null;
        Wire = new(_transport);
        Connection = _create(Wire);
        App.Await(Connection.Connect(_player, Server));
    }

    public TRequest Send<TRequest>(TRequest request) where TRequest : RequestBase
    {
        Connection.Call(request);
        return request;
    }

    /// <summary>Moves the game's clock forward, second by second. The app runs for the same time.</summary>
    public void Pass(int seconds)
    {
        var now = Timestamp.Now;
        for (int second = 1; second <= seconds; second++)
        {
            Connection.profile.SyncWithServerTime(now + new Duration(second), force: false, frozen: true);
            App.Advance(1);
        }
    }

    /// <summary>Waits until the connection is ready and the server has responded to all requests.</summary>
    public void Settle() => App.Until(() => Connection is { CurrentState: GameConnection.State.Ready, RequestsCount: 0 });

    public void Dispose()
    {
        App.Await(Connection.Disconnect());
        GameProcess.ForgetPlayers(App);
        Profile.current = null;
        Initialization.ClearCallbacks();
        App.Dispose();
    }
}
