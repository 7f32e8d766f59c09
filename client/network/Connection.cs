namespace Corvane.Network;

/// <summary>Opens and closes the game's connection to the server, and provides access to it.</summary>
/// <remarks>Each start of the game calls <see cref="Initialize"/> and <see cref="Connect"/>. A restart first calls <see cref="Disconnect"/>.</remarks>
public static partial class Connection
{
    /// <summary>The player to log in, or null until <see cref="Initialize"/> has chosen one.</summary>
    static ProfileConfig? s_profileConfig;

    /// <summary>The current connection. Null between <see cref="Disconnect"/> and <see cref="Connect"/>.</summary>
    public static ClientConnection? Current { get; private set; }

    /// <summary>Whether the game downloads the asset bundles that belong to the server's version.</summary>
    public static bool RemoteBundles { get; set; }

    /// <inheritdoc cref="GameConnection.Established"/>
    public static bool Established => Current is { Established: true };

    /// <summary>Whether analytics events can be sent, either to the game server or directly to the analytics service.</summary>
    public static bool EstablishedStat => Current is { } connection && (connection.Established || connection.StatisticsEstablished);

    /// <summary>The device id of the player, or null until one is chosen. Anybody can log in with it, so logs must only contain it masked.</summary>
    public static string? DeviceId => s_profileConfig?.deviceId;

    /// <summary>The server to which the game connects, or null until <see cref="Initialize"/> has chosen one.</summary>
    /// <remarks><see cref="AppVersion"/> stores it, because the version in reports also names the server.</remarks>
    public static ServerVersionInfo? ServerVersion { get => AppVersion.App.Server; set => AppVersion.App.Server = value; }

    /// <summary>Chooses the server and the player. Keeps the previous choice, unless <see cref="Disconnect"/> has reset it.</summary>
    public static async Task Initialize()
    {
        if (s_profileConfig != null && ServerVersion != null)
            return;
        var result = await AppVersion.App.GetServerConfiguration();
        // Throws if a developer has chosen a server that is under maintenance. The next start then chooses again.
        result.serverInfo.ValidateServerVersion();
        RemoteBundles = result.remoteBundles;
        ServerVersion = result.serverInfo;
        s_profileConfig = result.profile ?? ProfileConfig.DefaultDevice;
        // Developers use several players on one device, so the stored data of each is kept separate.
        LocalStorage.Player = AppVersion.IsRelease ? "Player" : DeviceId;
        // The text of a profile configuration masks the device id.
        Log.Info($"<b>Connection initialize:</b>\nProfile: {s_profileConfig}\nServer: {ServerVersion.ShortName}");
    }

    /// <summary>Logs the player in. If this fails, call <see cref="Disconnect"/> before the next attempt.</summary>
    /// <returns>Completes after the login. Fails if the game must be updated or the built-in server can't start. Cancelled if the connection ends.</returns>
    public static async Task Connect()
    {
        if (s_profileConfig is not { } profile || ServerVersion is not { } server)
            throw new InvalidOperationException("No profile configuration");
        if (Current != null)
            throw new InvalidOperationException("Already connected");
        var transport = await SimpleConnection.CreateTransport(server);
        // CreateTransport has started the built-in server, so its list of accounts is available.
        if (!server.IsRemote)
            RecognizeDevice(profile);
        Current = new ClientConnection(transport);
        await Current.Connect(profile, server);
        // In the log, testers can see to which group of each A/B test the player belongs.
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

    /// <summary>Closes the connection, so that the game logs in again. If several requests are unanswered, the game restarts instead.</summary>
    public static Task Reconnect() => Current?.SilentDisconnect() ?? Task.CompletedTask;

    /// <summary>Replaces any player's profile on a server with a saved one, for developers. Uses a connection of its own instead of the current one.</summary>
    /// <param name="configuration">The player whose profile is replaced. The connection logs in as this player.</param>
    /// <param name="bytes">The content of a profile's file.</param>
    public static async Task ResetProfile(ProfileConfig configuration, ServerVersionInfo server, byte[] bytes)
    {
        // The whole profile is logged, so that developers can look up later what the player was given.
        Log.Info($"ResetProfile {configuration}: {Helpers.DeserializeProfileData(new MemoryStream(bytes)).ToDebugString()}");
        var transport = await SimpleConnection.CreateTransport(server);
        var connection = new SimpleConnection(transport);
        await connection.ConnectAndCall(configuration, new Cheat.ResetProfile { bytes = bytes });
        await connection.Disconnect();
    }

    /// <summary>If no profile is linked to this device, links the last saved one. Needed when the device has lost its settings and has a new id.</summary>
    static void RecognizeDevice(ProfileConfig profile)
    {
        // Developers can choose another player or another folder. Then the id isn't that of the device.
        bool isUsualPlayer = profile.id == ProfileConfig.DefaultDeviceId && LocalServerControllerBinding.DataFolder == App.Platform.DataFolder;
        if (isUsualPlayer)
            LocalServerControllerBinding.Accounts.LinkToLatestProfile(profile.id);
    }

    /// <summary>The exception that is thrown when no server was found and the device seems to be offline. Its message contains both parameters.</summary>
    public sealed class ServerNotSpecified(IReadOnlyList<ServerVersionInfo>? servers, bool hasInternet) : Exception(Describe(servers, hasInternet))
    {
        static string Describe(IReadOnlyList<ServerVersionInfo>? servers, bool hasInternet)
        {
            string names = servers == null ? "<NULL>" : string.Join(",", servers.Select(server => server.ShortName));
            return $"Server version not specified! Internet: {hasInternet} Client: {AppVersion.App.GetFullVersion()} / Servers : {names}";
        }
    }
}
