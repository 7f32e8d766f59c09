using Corvane.Contracts;

[assembly: Corvane.SharedLogic(typeof(Corvane.CorvaneSharedLogic))]

namespace Corvane;

/// <summary>The context in which a process runs the game's shared logic, on a player's device or in a backend.</summary>
public class CorvaneSharedLogic : SharedLogicCore
{
    /// <summary>How far ahead timed events are announced to the service that manages them.</summary>
    static readonly Duration ScheduledAhead = Duration.Days(10);

    Announcement? _announcement;

    public CorvaneSharedLogic(SharedLogicVersion version, IServiceLocator services) : base(configBasePath: "")
    {
        Version = version;
        ServiceLocator = services;
    }

    /// <summary>Whether the process has no players, such as a build server. Mistakes in a release's configuration then stop the start.</summary>
    public bool Headless { get; init; }

    /// <summary>Returns the context of this process. Only the first call creates it, so later ones ignore <paramref name="version"/>.</summary>
    public static SharedLogicCore Initialize(SharedLogicVersion version) => Instance ??= InstanceLocal(version);

    /// <summary>Creates a context whose services save their data in files on the device.</summary>
    public static CorvaneSharedLogic InstanceLocal(SharedLogicVersion version)
    {
        var services = new ServiceLocatorStub(LocalServerControllerBinding.ProfilesFolderPath, LocalServerControllerBinding.EventsFolderPath);
        var context = new CorvaneSharedLogic(version, services);
        services.SetGameContext(context);
        return context;
    }

    /// <summary>Whether the last announcement of timed events covers the current time and is based on the current global data.</summary>
    /// <remarks>The global data returns the same object until a value changes.</remarks>
    public bool IsTLEAnnounced => _announcement is { } known
        && known.Service == ServiceLocator!.Resolve<ITLEScheduler>()
        && known.Schedules == GlobalDatabase.Instance?.SnapshotData()
        && Timestamp.Now >= known.Start
        && Timestamp.Now < known.Start + ScheduledAhead;

    /// <summary>Returns all loaded records of type <typeparamref name="T"/>.</summary>
    public static List<T> All<T>() => [.. Instance!.AllConfigs.OfType<T>()];

    public override async Task InitContext(CancellationToken cancellation = default)
    {
        await InitGlobalData();
        await base.InitContext(cancellation);
    }

    /// <summary>Stops the local server before it loads the configuration, so that no request uses a mix of old and new records.</summary>
    public override async Task LoadConfigs(IEnumerable<GameItemBase?> configs, string configHash, bool initGlobalData)
    {
        await LocalServerControllerBinding.StopLocalServer();
        await base.LoadConfigs(configs, configHash, initGlobalData);
    }

    /// <summary>Starts a new local server, with current global data and the timed events of the next days.</summary>
    public override async Task<ITransportProtocol> RunLocalServer()
    {
        await LocalServerControllerBinding.StopLocalServer();
        await Configure();
        await InitContext();
        await InitTLE();
        return await base.RunLocalServer();
    }

    /// <summary>Announces the timed events of the next days to the service that manages them.</summary>
    public async Task InitTLE()
    {
        var scheduler = ServiceLocator!.Resolve<ITLEScheduler>();
        var now = Timestamp.Now;
        var announcement = new Announcement(scheduler, GlobalDatabase.Instance?.SnapshotData(), now);
        foreach (var events in GameData.AllAsInterface<ITLEScheduleContext>())
            foreach (var occurrence in events?.Schedule(now, now + ScheduledAhead) ?? [])
                await scheduler.CreateOrUpdateTLE(new()
                {
                    Id = occurrence.guid,
                    StartTime = occurrence.startTime.ToDateTime,
                    Duration = occurrence.duration.ToTimeSpan,
                    RatingBasketSize = (uint)occurrence.basketSize,
                });
        _announcement = announcement;
    }

    /// <summary>Releases the context. Doesn't wait until the subscriptions to global data have ended.</summary>
    public override void Dispose()
    {
        base.Dispose();
        GlobalDatabase.Instance?.Dispose().ContinueWith(
            closing => Logger.Current.LogException(closing.Exception!), TaskContinuationOptions.OnlyOnFaulted);
        GC.SuppressFinalize(this);
    }

    /// <summary>Loads the global data and validates the configuration. Does so only if the configuration has a <see cref="GlobalDatabase"/>.</summary>
    protected override async Task InitGlobalData()
    {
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

    /// <summary>Does nothing, because the constructor has already set the version.</summary>
    protected override void SetupVersion()
    {
    }

    /// <summary>The state at the last announcement of timed events: the service, the global data and the time.</summary>
    sealed record Announcement(ITLEScheduler Service, object? Schedules, Timestamp Start);
}
