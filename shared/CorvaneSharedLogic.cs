using Corvane.Contracts;

[assembly: Corvane.SharedLogic(typeof(Corvane.CorvaneSharedLogic))]

namespace Corvane;

/// <summary>Runs the game's shared logic in a process, on a player's device or in a backend.</summary>
/// <remarks>
/// The start of the game calls these methods in this order. All of them can be called again, for example when the game restarts.
/// <list type="number">
/// <item><see cref="Initialize"/> creates the context, or returns the one of the previous start.</item>
/// <item><see cref="SharedLogicCore.Configure"/> prepares the serialization.</item>
/// <item><see cref="InitContext"/> allows access to profiles.</item>
/// <item><see cref="LoadConfigs"/> replaces the configuration.</item>
/// <item><see cref="RunLocalServer"/> starts a server in this process. Only called to play without a backend.</item>
/// </list>
/// </remarks>
public class CorvaneSharedLogic : SharedLogicCore
{
    /// <summary>The last announcement of timed events, or null if there was none.</summary>
    TLEAnnouncement? _announcement;

    public CorvaneSharedLogic(SharedLogicVersion version, IServiceLocator services) : base(configBasePath: "")
    {
        Version = version;
        ServiceLocator = services;
    }

    /// <summary>Whether the process has no players, such as a build server. Errors in a release's configuration then throw an exception.</summary>
    public bool Headless { get; init; }

    /// <summary>Whether the service for timed events knows all current ones. If not, call <see cref="InitTLE"/>.</summary>
    public bool IsTLEAnnounced => _announcement is { } last && last.IsCurrent(ServiceLocator!.Resolve<ITLEScheduler>());

    /// <summary>Returns the context of this process. Only the first call creates it.</summary>
    /// <param name="version">The version of the program. Later calls ignore it, because it stays the same while the process runs.</param>
    public static SharedLogicCore Initialize(SharedLogicVersion version) => Instance ??= InstanceLocal(version);

    /// <summary>Creates a context whose services save their data in files on the device.</summary>
    public static CorvaneSharedLogic InstanceLocal(SharedLogicVersion version)
    {
        var services = new ServiceLocatorStub(LocalServerControllerBinding.ProfilesFolderPath, LocalServerControllerBinding.EventsFolderPath);
        var context = new CorvaneSharedLogic(version, services);
        services.SetGameContext(context);
        return context;
    }

    /// <summary>Returns all loaded records of type <typeparamref name="T"/>, without the changes of experiments. The context must exist.</summary>
    public static List<T> All<T>() => [.. Instance!.AllConfigs.OfType<T>()];

    /// <summary>Loads the global data if there is already a configuration, and allows the host to open profiles from now on.</summary>
    public override async Task InitContext(CancellationToken cancellation = default)
    {
        await InitGlobalData();
        await base.InitContext(cancellation);
    }

    /// <summary>Stops the local server before it loads the configuration, so that no request uses a mix of old and new records.</summary>
    /// <param name="initGlobalData">Whether to load the global data, too, and to validate the configuration.</param>
    public override async Task LoadConfigs(IEnumerable<GameItemBase?> configs, string configHash, bool initGlobalData)
    {
        await LocalServerControllerBinding.StopLocalServer();
        await base.LoadConfigs(configs, configHash, initGlobalData);
    }

    /// <summary>Starts a new local server, with current global data and the timed events of the next days.</summary>
    public override async Task<ITransportProtocol> RunLocalServer()
    {
        await LocalServerControllerBinding.StopLocalServer();
        // The start of the game has already called both methods. They run again so that the server uses this context and the current global data.
        await Configure();
        await InitContext();
        await InitTLE();
        return await base.RunLocalServer();
    }

    /// <summary>Announces the timed events of the next days to the service that manages them. "TLE" stands for "time-limited event".</summary>
    public async Task InitTLE() => _announcement = await TLEAnnouncement.Send(ServiceLocator!.Resolve<ITLEScheduler>());

    /// <summary>Releases the context. The subscriptions to global data end in the background, and errors in that are only logged.</summary>
    public override void Dispose()
    {
        base.Dispose();
        GlobalDatabase.Instance?.Dispose().ContinueWith(
            closing => Logger.Current.LogException(closing.Exception!), TaskContinuationOptions.OnlyOnFaulted);
    }

    /// <summary>Loads the global data, and then validates the configuration. Does nothing until a configuration is loaded.</summary>
    protected override async Task InitGlobalData()
    {
        // The database is itself a record of the configuration.
        if (GlobalDatabase.Instance is { } database)
        {
            await database.Initialize(ServiceLocator, All<IGlobalData>());
            ValidateConfigs();
        }
        await base.InitGlobalData();
    }

    /// <summary>Validates the configuration, and creates the item map so that the first player doesn't have to wait for it.</summary>
    void ValidateConfigs()
    {
        Validation.Validate(GameData.All<GameItem>(), Validation.Flags.DefaultError, throwOnError: Headless && Version!.IsRelease);
        _ = ItemsMap.Instance;
    }

    protected override Task<IAuthorizationContext> GetAuthorizationContextInt() =>
        Task.FromResult<IAuthorizationContext>(new AuthorizationContext(ServiceLocator!.Resolve<IIdMapperService>()));

    /// <summary>Does nothing, because the constructor sets the version.</summary>
    protected override void SetupVersion()
    {
    }
}
