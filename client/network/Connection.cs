using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Network;

/// <summary>The door to the current connection.</summary>
public static partial class Connection
{
    static ProfileConfig? s_profileConfig;

    /// <summary>Null between a disconnect and the next login.</summary>
    public static ClientConnection? Current { get; private set; }

    /// <summary>Asset bundles come from a remote storage.</summary>
    public static bool RemoteBundles { get; set; }

    public static bool Established => Current is { Established: true };

    /// <summary>Events for the statistics service can be sent, one way or another.</summary>
    public static bool EstablishedStat => Current is { } connection && (connection.Established || connection.StatisticsEstablished);

    /// <summary>Null before the player is chosen. Never log it.</summary>
    public static string? DeviceId => s_profileConfig?.deviceId;

    public static ServerVersionInfo? ServerVersion
    {
        get => AppVersion.App.Server;
        set => AppVersion.App.Server = value;
    }

    /// <summary>Chooses server and player. They hold until a <see cref="Disconnect"/> that forgets them.</summary>
    public static async Task Initialize()
    {
        if (s_profileConfig != null && ServerVersion != null)
            return;
        var result = await AppVersion.App.GetServerConfiguration();
        result.serverInfo.ValidateServerVersion();
        RemoteBundles = result.remoteBundles;
        ServerVersion = result.serverInfo;
        s_profileConfig = result.profile ?? ProfileConfig.DefaultDevice;
        // Developers play as several players on one device.
        LocalStorage.Player = AppVersion.IsRelease ? "Player" : DeviceId;
        Log.Info($"<b>Connection initialize:</b>\nProfile: {s_profileConfig}\nServer: {ServerVersion.ShortName}");
    }

    /// <summary>Ends when the player is logged in.</summary>
    /// <returns>Cancelled when the connection failed for good: the player has read of it, and the game starts anew.</returns>
    public static async Task Connect()
    {
        if (s_profileConfig is not { } profile || ServerVersion is not { } server)
            throw new InvalidOperationException("No profile configuration");
        if (Current != null)
            throw new InvalidOperationException("Already connected");
        var transport = await SimpleConnection.CreateTransport(server);
        if (!server.IsRemote)
            RecognizeDevice(profile);
        Current = new ClientConnection(transport);
        await Current.Connect(profile, server);
        foreach (var experiment in Experiments.InstanceReadonly.active)
            Log.Info($"ABTEST: {experiment.ToData()?.name} GROUP {experiment.ToGroup()} ({experiment.ToGroupName()})");
    }

    /// <param name="resetProfile">The next start chooses server and player again.</param>
    public static async Task Disconnect(bool resetProfile = false)
    {
        await LetGo();
        Profile.current = null;
        if (resetProfile)
            (s_profileConfig, ServerVersion, LocalStorage.Player) = (null, null, null);
    }

    /// <summary>Whatever waits for the server fails. The player is still there to look at.</summary>
    public static async Task LetGo()
    {
        var connection = Current;
        // Whoever waits for a request that fails now can't send another one.
        Current = null;
        if (connection != null)
            await connection.Disconnect();
    }

    /// <summary>Farms that lie beside the device's settings belong to the device, even if those were lost and it has a new name now.</summary>
    static void RecognizeDevice(ProfileConfig profile)
    {
        if (profile.id == ProfileConfig.DefaultDeviceId && LocalServerControllerBinding.DataFolder == App.Platform.DataFolder)
            ((IdMapperStub)SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>()).LinkToLatestProfile(profile.id);
    }

    /// <summary>Opens the connection anew, as after a short loss.</summary>
    public static Task Reconnect() => Current?.SilentDisconnect() ?? Task.CompletedTask;

    /// <summary>Puts a stored profile in the place of the one that a player has on a server. The current connection isn't touched.</summary>
    public static async Task ResetProfile(ProfileConfig configuration, ServerVersionInfo server, byte[] bytes)
    {
        Log.Info($"ResetProfile {configuration}: {Helpers.DeserializeProfileData(new MemoryStream(bytes)).ToDebugString()}");
        var connection = new SimpleConnection(await SimpleConnection.CreateTransport(server));
        await connection.ConnectAndCall(configuration, new Cheat.ResetProfile { bytes = bytes });
        await connection.Disconnect();
    }

    /// <summary>For what must not be lost: goes on only when the server has answered, on this connection or the next.</summary>
    public static async Task WaitStableConnection()
    {
        await Wait.NextFrame;
        try
        {
            await new Status.Ping();
        }
        catch (Exception exception)
        {
            Log.Warning($"Ping error: {exception.Message}");
        }
        await Wait.Until(() => Current is { CurrentState: GameConnection.State.Ready });
    }

    /// <summary>
    /// For timers that begin what lasts only for a while: a minimised game runs on, and nobody would see it. Ends at once unless the
    /// window is minimised, else when the player is back. Ask then whether it is still due.
    /// </summary>
    public static async Task WaitForPlayer()
    {
        while (App.Window.IsMinimised)
        {
            await Wait.Until(() => !App.Window.IsMinimised);
            // Coming back may drop the connection.
            await Wait.RealSeconds(1);
            await Wait.Until(() => Current is { CurrentState: GameConnection.State.Ready });
        }
    }
}
