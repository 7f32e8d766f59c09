using Corvane.Contracts;

[assembly: Corvane.SharedLogic(typeof(Corvane.CorvaneSharedLogic))]

namespace Corvane;

/// <summary>The game's shared logic: what a host, on a device or a backend, needs to run the rules.</summary>
public class CorvaneSharedLogic : SharedLogicCore
{
    /// <summary>How far ahead timed events are made known.</summary>
    static readonly Duration ScheduledAhead = Duration.Days(10);

    Announcement? _announcement;

    public CorvaneSharedLogic(SharedLogicVersion version, IServiceLocator services) : base(configBasePath: "")
    {
        Version = version;
        ServiceLocator = services;
    }

    /// <summary>Nobody plays here, as on a build server: mistakes in the content of a release then end the start.</summary>
    public bool Headless { get; init; }

    /// <summary>
    /// The context of the device. The first start makes it; it lives as long as the process, whatever version is given later.
    /// </summary>
    public static SharedLogicCore Initialize(SharedLogicVersion version) => Instance ??= InstanceLocal(version);

    /// <summary>A context whose services keep what they know in the files of the device.</summary>
    public static CorvaneSharedLogic InstanceLocal(SharedLogicVersion version)
    {
        var services = new ServiceLocatorStub(LocalServerControllerBinding.ProfilesFolderPath, LocalServerControllerBinding.EventsFolderPath);
        var context = new CorvaneSharedLogic(version, services);
        services.SetGameContext(context);
        return context;
    }

    /// <summary>The service of timed events knows what takes place now. It doesn't when the server has run for days, or a clock was moved.</summary>
    public bool IsTLEAnnounced => _announcement is { } known && known.Service == ServiceLocator!.Resolve<ITLEScheduler>() && known.Schedules == GlobalDatabase.Instance?.SnapshotData()
        && Timestamp.Now >= known.Start && Timestamp.Now < known.Start + ScheduledAhead;

    /// <summary>Every loaded configuration item that is a <typeparamref name="T"/>.</summary>
    public static List<T> All<T>() => [.. Instance!.AllConfigs.OfType<T>()];

    public override async Task InitContext(CancellationToken cancellation = default)
    {
        await InitGlobalData();
        await base.InitContext(cancellation);
    }

    /// <summary>A local server that still runs requests must not see half of the old and half of the new configuration.</summary>
    public override async Task LoadConfigs(IEnumerable<GameItemBase?> configs, string configHash, bool initGlobalData)
    {
        await LocalServerControllerBinding.StopLocalServer();
        await base.LoadConfigs(configs, configHash, initGlobalData);
    }

    /// <summary>Each new server begins with fresh global data and the timed events of the days to come.</summary>
    public override async Task<ITransportProtocol> RunLocalServer()
    {
        await LocalServerControllerBinding.StopLocalServer();
        await Configure();
        await InitContext();
        await InitTLE();
        return await base.RunLocalServer();
    }

    /// <summary>Makes the occurrences of the next days known to the service of timed events, one after another.</summary>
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

    /// <summary>The global data closes by itself; nobody waits for it.</summary>
    public override void Dispose()
    {
        base.Dispose();
        GlobalDatabase.Instance?.Dispose().ContinueWith(
            closing => Logger.Current.LogException(closing.Exception!), TaskContinuationOptions.OnlyOnFaulted);
        GC.SuppressFinalize(this);
    }

    /// <summary>Without a <see cref="GlobalDatabase"/> in the configuration there is nothing to do, as before it is loaded.</summary>
    protected override async Task InitGlobalData()
    {
        if (GlobalDatabase.Instance is { } database)
        {
            await database.Initialize(ServiceLocator, All<IGlobalData>());
            ValidateConfigs();
        }
        await base.InitGlobalData();
    }

    /// <summary>Also makes the map of all items, for which the first player would have to wait.</summary>
    void ValidateConfigs()
    {
        Validation.Validate(GameData.All<GameItem>(), Validation.Flags.DefaultError, throwOnError: Headless && Version!.IsRelease);
        _ = ItemsMap.Instance;
    }

    protected override Task<IAuthorizationContext> GetAuthorizationContextInt() =>
        Task.FromResult<IAuthorizationContext>(new AuthorizationContext(ServiceLocator!.Resolve<IIdMapperService>()));

    /// <summary>The version was given to the constructor.</summary>
    protected override void SetupVersion()
    {
    }

    /// <summary>Of what the service of timed events was told.</summary>
    sealed record Announcement(ITLEScheduler Service, object? Schedules, Timestamp Start);
}
