namespace Corvane;

/// <summary>Starts the shared logic of a process, and gives access to it. The shared logic contains the rules that change players' profiles.</summary>
/// <remarks>
/// <para>The host is the program that runs the shared logic: the game itself, or a backend. Before it opens profiles, it must start the shared logic:</para>
/// <code>
/// await core.Configure(); // First, because the records find each other through SharedLogicCore.Instance.
/// await core.LoadConfigs(records, hash, initGlobalData: true); // Further calls replace the configuration.
/// await core.InitContext(); // The game calls this before LoadConfigs, which is also possible.
/// </code>
/// <para>Programs that only read the configuration use this class itself. Those with players use <see cref="CorvaneSharedLogic"/>, which also knows how
/// players log in.</para>
/// <para>SharedLogicCore.Configs.cs contains the configuration, SharedLogicCore.Players.cs the access to players, and SharedLogicCore.Backend.cs the
/// constructor for backends.</para>
/// </remarks>
public partial class SharedLogicCore : IGameContext, IInitializableContext, ISerialization
{
    // InitContext and Dispose set these to true. Volatile because SharedLogicCore.Players.cs checks them on other threads, whenever it opens a profile.
    volatile bool _isInitialized;
    volatile bool _disposed;

    /// <summary>Creates the shared logic of a program that isn't a backend. Derived classes set the version and the services if they need them.</summary>
    public SharedLogicCore(string configBasePath) => ConfigBasePath = configBasePath;

    /// <summary>The shared logic of this process, or null if there is none yet.</summary>
    public static SharedLogicCore? Instance { get; protected set; }

    /// <summary>The version of the shared logic that is running. Null if the program only reads the configuration.</summary>
    public SharedLogicVersion? Version { get; protected set; }

    /// <summary>The version of the package that a backend has installed. Only the constructor for backends sets it, so it is null in the game.</summary>
    public StringVersion? PackageVersion { get; }

    /// <summary>Finds the services that the host provides, such as the one for payments. Null if the program only reads the configuration.</summary>
    public IServiceLocator? ServiceLocator { get; protected set; }

    /// <summary>The folder with the configuration in a backend. Empty in the game, which passes the records to <see cref="LoadConfigs"/> itself.</summary>
    public string ConfigBasePath { get; }

    public bool Initialized => _isInitialized;

    /// <summary>A function that returns whether servers in this process accept requests of modules with <see cref="DevelopersOnlyAttribute"/>.</summary>
    /// <remarks>The game sets it at each start. By default, such requests are refused.</remarks>
    public Func<bool> AllowsCheats { get; set; } = () => false;

    /// <summary>Does nothing, because <see cref="Configure"/> and <see cref="InitContext"/> have prepared the shared logic. Servers call it anyway.</summary>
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

    /// <summary>Starts a server in this process, for play without a backend. Returns the client's connection to it.</summary>
    public virtual Task<ITransportProtocol> RunLocalServer() => LocalServerControllerBinding.RunLocalServer(this);

    public void Serialize<T>(Stream stream, T value) => Serialization.SerializeToStream(stream, value);

    public T? Deserialize<T>(Stream stream, T? populate) => Serialization.Deserialize(stream, populate);

    public object? Deserialize(Stream stream, Type type, object? populate) => Serialization.Deserialize(stream, type, populate);

    /// <summary>Refuses access to players from now on, and forgets the configuration.</summary>
    /// <remarks>
    /// Only backends need this method, because the game uses the same shared logic until its process ends. <see cref="Instance"/> still returns this
    /// object until <see cref="Configure"/> is called for another one.
    /// </remarks>
    public virtual void Dispose()
    {
        _disposed = true;
        // Frees the memory of the configuration, even if something still refers to this object.
        _guidMap = new();
        GC.SuppressFinalize(this);
    }
}
