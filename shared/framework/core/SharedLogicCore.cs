using Corvane.Contracts;

namespace Corvane;

/// <summary>
/// The shared logic of a process: its version, its configuration, the services of its host, and the door to the
/// players' profiles.
/// </summary>
public class SharedLogicCore : IGameContext, IInitializableContext, ISerialization
{
    volatile bool _isInitialized;
    volatile bool _disposed;

    /// <summary>Replaced as a whole by each load, so that readers on other threads never see half a configuration.</summary>
    OrderedDictionary<ItemId, GameItemBase> _guidMap = new();

    /// <summary>For the client, which sets the version and the services itself.</summary>
    public SharedLogicCore(string configBasePath) => ConfigBasePath = configBasePath;

    /// <summary>For a backend. Its package version holds over what the build says of itself.</summary>
    public SharedLogicCore(IServiceLocator serviceLocator, IContextConfigurations configurations)
    {
        ServiceLocator = serviceLocator;
        SetupVersion();
        PackageVersion = configurations.Resolve<SharedLogicPackageInfo>()?.Version;
        Logger.Current.Log($"SL package version is: '{PackageVersion}', will override existing '{Version}'");
        if (PackageVersion != null)
            Version = new(PackageVersion, Version!.IsRelease, Version.IsChina);

        Logger.InitLogger(serviceLocator.Resolve<ILogger>().ForContext("SharedLogicVersion", Version));
        Logger.Current.Log($"SL package version is: '{PackageVersion}'");
        ConfigBasePath = FindConfigs(configurations);
    }

    /// <summary>The process's shared logic; none until it is configured.</summary>
    public static SharedLogicCore? Instance { get; protected set; }

    public SharedLogicVersion? Version { get; protected set; }
    public StringVersion? PackageVersion { get; }
    public IServiceLocator? ServiceLocator { get; protected set; }
    public string ConfigBasePath { get; }

    /// <summary>Names the configuration that was loaded last.</summary>
    public string? ConfigHash { get; private set; }

    public bool Initialized => _isInitialized;

    /// <summary>Whether servers of this process let players send what only developers may. It is asked with each such request.</summary>
    public Func<bool> AllowsCheats { get; set; } = () => false;

    /// <summary>Every configuration item but the variants, by ascending id.</summary>
    public IReadOnlyCollection<GameItemBase> AllConfigs => _guidMap.Values;

    public virtual Task Init() => Task.CompletedTask;

    public virtual Task Configure(CancellationToken cancellation = default)
    {
        Instance = this;
        SerializationExtended.Initialize();
        return Task.CompletedTask;
    }

    public virtual Task InitContext(CancellationToken cancellation = default)
    {
        _isInitialized = true;
        return Task.CompletedTask;
    }

    /// <summary>The configuration item of that id, or none.</summary>
    public virtual GameItemBase? GetGameItem(int itemId) =>
        _guidMap.TryGetValue(((ItemId)itemId).ResolveAlias(), out var item) ? item : null;

    /// <summary>Takes over a configuration set. If two items share an id, the old set stays.</summary>
    public virtual async Task LoadConfigs(IEnumerable<GameItemBase?> configs, string configHash, bool initGlobalData)
    {
        Logger.Current.Log("Configs reloaded: " + configHash);
        var loaded = new OrderedDictionary<ItemId, GameItemBase>();
        foreach (var item in configs.OfType<GameItemBase>().OrderBy(item => (int)item.itemId))
            if (item.itemId != ItemId.None && !VariantExtender.IsVariant(item))
                Add(loaded, item);

        foreach (var item in _guidMap.Values.OfType<IStaticConfig>())
            item.ClearInstance();
        ConfigHash = configHash;
        _guidMap = loaded;
        InitConfigs();
        if (initGlobalData)
            await InitGlobalData();
    }

    public Task<IAuthorizationContext> GetAuthorizationContext()
    {
        ThrowIfDisposed();
        return GetAuthorizationContextInt();
    }

    public Task<IPlayerContext> GetPlayerContext(ProfileData profile, IContextConfigurations? configurations)
    {
        ThrowIfDisposed();
        return Task.FromResult<IPlayerContext>(new ServerProfile(profile));
    }

    public Task<IPlayerReadonlyContext> GetPlayerReadonlyContext(ProfileData profile, IContextConfigurations? configurations)
    {
        ThrowIfDisposed();
        return Task.FromResult<IPlayerReadonlyContext>(new ServerProfile(profile));
    }

    public Task<IPlayerAdminContext> GetPlayerAdminContext(IPlayerContext player, IContextConfigurations? configurations)
    {
        ThrowIfDisposed();
        return GetPlayerAdminContextInt();
    }

    /// <summary>Starts a server in this process, for play without a backend, and returns the client's way to it.</summary>
    public virtual Task<ITransportProtocol> RunLocalServer() => LocalServerControllerBinding.RunLocalServer(this);

    public void Serialize<T>(Stream stream, T value) => Serialization.SerializeToStream(stream, value);

    public T? Deserialize<T>(Stream stream, T? populate) => Serialization.Deserialize(stream, populate);

    public object? Deserialize(Stream stream, Type type, object? populate) => Serialization.Deserialize(stream, type, populate);

    public virtual void Dispose()
    {
        _disposed = true;
        _guidMap = new();
        GC.SuppressFinalize(this);
    }

    protected virtual Task InitGlobalData() => Task.CompletedTask;

    protected virtual Task<IAuthorizationContext> GetAuthorizationContextInt() =>
        throw new NotImplementedException("Must be overriden in inherited class");

    protected virtual Task<IPlayerAdminContext> GetPlayerAdminContextInt() =>
        throw new NotImplementedException("Must be overriden in inherited class");

    /// <summary>By default the build identity of the assembly that holds the context.</summary>
    protected virtual void SetupVersion() => Version ??= new(GetType().Assembly);

    static string FindConfigs(IContextConfigurations configurations)
    {
        string folder = AppContext.BaseDirectory;
        Logger.Current.Log("SL Assembly directory " + folder);
        string path;
        try
        {
            path = Path.Combine(folder, configurations.Get<string>("Configs"));
        }
        catch (KeyNotFoundException)
        {
            path = folder;
        }
        Logger.Current.Log("Configs base path " + path);
        return path;
    }

    static void Add(OrderedDictionary<ItemId, GameItemBase> items, GameItemBase item)
    {
        if (items.TryGetValue(item.itemId, out var other))
            throw new ArgumentException($"The configuration items '{other}' and '{item}' have the same id");
        items.Add(item.itemId, item);
    }

    /// <summary>An item that can't start doesn't keep the others from it.</summary>
    void InitConfigs()
    {
        foreach (var item in _guidMap.Values)
        {
            try
            {
                item.Init();
                foreach (var variant in item.variant?.variants ?? [])
                    variant?.Init();
            }
            catch (Exception exception)
            {
                Logger.Current.LogError("Config initialization failed: " + item.name);
                Logger.Current.LogException(exception);
            }
        }
    }

    void ThrowIfDisposed()
    {
        if (!_isInitialized)
            throw new SharedLogicException(ErrorType.NotReady, "Shared logic must be initialized first!");
        ObjectDisposedException.ThrowIf(_disposed, typeof(SharedLogicCore));
    }
}
