using Corvane.Contracts;

namespace Corvane;

/// <summary>The shared logic of a process: its version, configuration and services, and access to the players' profiles.</summary>
/// <remarks>
/// A host calls <see cref="Configure"/> first. It can open profiles after calling <see cref="LoadConfigs"/> and <see cref="InitContext"/>. Further
/// calls of <see cref="LoadConfigs"/> replace the configuration.
/// </remarks>
public partial class SharedLogicCore : IGameContext, IInitializableContext, ISerialization
{
    volatile bool _isInitialized;
    volatile bool _disposed;

    /// <summary>Creates the shared logic without a version and services. Derived classes set them.</summary>
    public SharedLogicCore(string configBasePath) => ConfigBasePath = configBasePath;

    /// <summary>
    /// Creates the shared logic of a backend. Its version is that of the installed package or, if the host doesn't provide
    /// it, that of the assembly.
    /// </summary>
    public SharedLogicCore(IServiceLocator serviceLocator, IContextConfigurations configurations)
    {
        ServiceLocator = serviceLocator;
        SetupVersion();
        PackageVersion = configurations.Resolve<SharedLogicPackageInfo>()?.Version;
        // The host's logger isn't in use yet, so this message goes to the previous one.
        Logger.Current.Log($"SL package version is: '{PackageVersion}', will override existing '{Version}'");
        if (PackageVersion != null)
            Version = new(PackageVersion, Version!.IsRelease, Version.IsChina);

        Logger.InitLogger(serviceLocator.Resolve<ILogger>().ForContext("SharedLogicVersion", Version));
        Logger.Current.Log($"SL package version is: '{PackageVersion}'");
        ConfigBasePath = FindConfigs(configurations);
    }

    /// <summary>The shared logic of this process, or null if there is none yet.</summary>
    public static SharedLogicCore? Instance { get; protected set; }

    public SharedLogicVersion? Version { get; protected set; }
    public StringVersion? PackageVersion { get; }
    public IServiceLocator? ServiceLocator { get; protected set; }
    public string ConfigBasePath { get; }

    public bool Initialized => _isInitialized;

    /// <summary>Returns whether servers in this process accept requests of modules with <see cref="DevelopersOnlyAttribute"/>.</summary>
    public Func<bool> AllowsCheats { get; set; } = () => false;

    public virtual Task Init() => Task.CompletedTask;

    /// <summary>Makes this the shared logic of the process, and prepares the serialization.</summary>
    public virtual Task Configure(CancellationToken cancellation = default)
    {
        Instance = this;
        SerializationExtended.Initialize();
        return Task.CompletedTask;
    }

    /// <summary>Allows the host to open profiles from now on.</summary>
    public virtual Task InitContext(CancellationToken cancellation = default)
    {
        _isInitialized = true;
        return Task.CompletedTask;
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

    /// <summary>Starts a server in this process, for play without a backend. Returns the client's connection to it.</summary>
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

    /// <summary>Sets the version. By default, this is the version of the assembly that contains the derived class.</summary>
    protected virtual void SetupVersion() => Version ??= new(GetType().Assembly);

    /// <summary>Returns the folder with the configuration: the one that the host names, or that of the program.</summary>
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

    /// <summary>Throws if the shared logic is disposed, or not initialized yet.</summary>
    void ThrowIfDisposed()
    {
        if (!_isInitialized)
            throw new SharedLogicException(ErrorType.NotReady, "Shared logic must be initialized first!");
        ObjectDisposedException.ThrowIf(_disposed, typeof(SharedLogicCore));
    }
}
