namespace Corvane.Network;

/// <summary>Opens and closes the connection to the server, and provides access to it.</summary>
public static partial class Connection
{
    /// <summary>The player to log in, or null before <see cref="Initialize"/>.</summary>
    static ProfileConfig? s_profileConfig;

    /// <summary>The current connection. Null between a disconnect and the next login.</summary>
    public static ClientConnection? Current { get; private set; }

    /// <summary>Whether the game downloads the asset bundles that belong to the server's version.</summary>
    public static bool RemoteBundles { get; set; }

    public static bool Established => Current is { Established: true };

    /// <summary>Whether analytics events can be sent, either to the game server or directly to the analytics service.</summary>
    public static bool EstablishedStat => Current is { } connection && (connection.Established || connection.StatisticsEstablished);

    /// <summary>The device id of the player, or null before a player is chosen. Never write it to the log.</summary>
    public static string? DeviceId => s_profileConfig?.deviceId;

    /// <summary>The server to which the game connects, or null before <see cref="Initialize"/>.</summary>
    public static ServerVersionInfo? ServerVersion { get => AppVersion.App.Server; set => AppVersion.App.Server = value; }

    /// <summary>Chooses the server and the player. Does nothing if this was done before and <see cref="Disconnect"/> hasn't reset it since.</summary>
    public static async Task Initialize()
    {
        if (s_profileConfig != null && ServerVersion != null)
            return;
        var result = await AppVersion.App.GetServerConfiguration();
        result.serverInfo.ValidateServerVersion();
        RemoteBundles = result.remoteBundles;
        ServerVersion = result.serverInfo;
        s_profileConfig = result.profile ?? ProfileConfig.DefaultDevice;
        // Developers use several players on one device, so the stored data of each is kept separate.
        LocalStorage.Player = AppVersion.IsRelease ? "Player" : DeviceId;
        Log.Info($"<b>Connection initialize:</b>\nProfile: {s_profileConfig}\nServer: {ServerVersion.ShortName}");
    }

    /// <returns>Completes after the login. Cancelled if the connection ends before that, for example because the game restarts.</returns>
    public static async Task Connect()
    {
        if (s_profileConfig is not { } profile || ServerVersion is not { } server)
            throw new InvalidOperationException("No profile configuration");
        if (Current != null)
            throw new InvalidOperationException("Already connected");
        var transport = await SimpleConnection.CreateTransport(server);
        // Uses the services of the built-in server, which CreateTransport has started.
        if (!server.IsRemote)
            RecognizeDevice(profile);
        Current = new ClientConnection(transport);
        await Current.Connect(profile, server);
        foreach (var experiment in Experiments.InstanceReadonly.active)
            Log.Info($"ABTEST: {experiment.ToData()?.name} GROUP {experiment.ToGroup()} ({experiment.ToGroupName()})");
    }

    /// <summary>Closes the connection and unloads the profile.</summary>
    /// <param name="resetProfile">Whether the next start chooses the server and the player again.</param>
    public static async Task Disconnect(bool resetProfile = false)
    {
        await DisconnectKeepingProfile();
        Profile.current = null;
        if (!resetProfile)
            return;
        s_profileConfig = null;
        ServerVersion = null;
        LocalStorage.Player = null;
    }

    /// <summary>Closes the connection, so that all pending requests fail. The profile stays loaded, so the game can still display it.</summary>
    public static async Task DisconnectKeepingProfile()
    {
        var connection = Current;
        // Reset this first, so that code that handles a failed request can't send another one.
        Current = null;
        if (connection != null)
            await connection.Disconnect();
    }

    /// <summary>Closes the connection, which then logs in again automatically.</summary>
    public static Task Reconnect() => Current?.SilentDisconnect() ?? Task.CompletedTask;

    /// <summary>Replaces any player's profile on a server with a saved one, for developers. The current connection isn't used.</summary>
    public static async Task ResetProfile(ProfileConfig configuration, ServerVersionInfo server, byte[] bytes)
    {
        Log.Info($"ResetProfile {configuration}: {Helpers.DeserializeProfileData(new MemoryStream(bytes)).ToDebugString()}");
        var transport = await SimpleConnection.CreateTransport(server);
        var connection = new SimpleConnection(transport);
        await connection.ConnectAndCall(configuration, new Cheat.ResetProfile { bytes = bytes });
        await connection.Disconnect();
    }

    /// <summary>Waits until the server responds, on this connection or the next one. Call this before sending something that must not be lost.</summary>
    public static async Task WaitStableConnection()
    {
        // After a loss, the connection may need until the next frame to notice it.
        await Wait.NextFrame;
        try
        {
            await new Status.Ping();
        }
        catch (Exception exception)
        {
            Log.Warning($"Ping error: {exception.Message}");
        }
        // If the ping has failed, this waits for the next login.
        await WaitUntilReady();
    }

    /// <summary>Waits until the window isn't minimised. Call this before showing something temporary, and then check whether it is still needed.</summary>
    public static async Task WaitForPlayer()
    {
        while (App.Window.IsMinimised)
        {
            await Wait.Until(() => !App.Window.IsMinimised);
            // After a long pause, the game reconnects. Until the old connection has closed, its state is still Ready, so wait a moment.
            await Wait.RealSeconds(1);
            await WaitUntilReady();
        }
    }

    static Wait WaitUntilReady() => Wait.Until(() => Current is { CurrentState: GameConnection.State.Ready });

    /// <summary>If no profile is linked to this device, links the last saved one. Needed when the device has lost its settings and has a new id.</summary>
    static void RecognizeDevice(ProfileConfig profile)
    {
        // Developers can choose another player or another folder. Then the id isn't that of the device.
        bool isUsualPlayer = profile.id == ProfileConfig.DefaultDeviceId && LocalServerControllerBinding.DataFolder == App.Platform.DataFolder;
        if (isUsualPlayer)
            LocalServerControllerBinding.Accounts.LinkToLatestProfile(profile.id);
    }
}
