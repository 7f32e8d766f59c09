namespace Source.Bot;

/// <summary>Runs the shared logic with the game's content, but without a client.</summary>
static class Rules
{
    /// <summary>Starts the shared logic.</summary>
    /// <param name="folder">The folder for the data of its services.</param>
    public static async Task Start(string folder)
    {
        LocalServerControllerBinding.DataFolder = folder;
        SharedStartup.Run(new RunLogger());
        var core = new CorvaneSharedLogic(new("1.0", "simbot", pipelineId: 1, isRelease: false, isChina: false),
            new Services(new(LocalServerControllerBinding.ProfilesFolderPath, LocalServerControllerBinding.EventsFolderPath)));
        await core.Configure();
        await core.LoadConfigs(ReadContent().Items, "simbot", initGlobalData: true);
        await core.InitContext();
    }

    /// <summary>Starts a run on the calling thread, with its own timed events, so that runs don't share leaderboards.</summary>
    /// <param name="log">The path of the log file, or null for none.</param>
    /// <returns>An object that ends the run when it is disposed.</returns>
    public static IDisposable BeginRun(string? log) => new World(log);

    static PackSet ReadContent()
    {
        var files = Directory.GetFiles(FindContent(), "*.json").Order(StringComparer.Ordinal)
            .Select(path => PackText.Read(new(Path.GetFileName(path), File.ReadAllBytes(path)))).ToLookup(file => file.File == "ids.json");
        return PackReader.Read(files[false], PackIds.Read(files[true].Single()));
    }

    /// <summary>Returns the path of the content, in the checkout from which this program was built.</summary>
    static string FindContent()
    {
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (File.Exists(Path.Combine(folder, "Corvane.slnx")))
                return Path.Combine(folder, "content");
        throw new DirectoryNotFoundException($"There is no Corvane.slnx above {AppContext.BaseDirectory}, so the content can't be found.");
    }

    /// <summary>The data of one run: its timed events with their leaderboards, and its log file.</summary>
    sealed class World : IDisposable
    {
        readonly string _folder = Directory.CreateTempSubdirectory("simbot").FullName;

        public World(string? log)
        {
            Events = new(_folder);
            Log = log == null ? null : File.CreateText(log);
            Current = this;
        }

        [field: ThreadStatic]
        public static World? Current { get; private set; }

        public TLESchedulerStub Events { get; }

        public TextWriter? Log { get; }

        public void Dispose()
        {
            Current = null;
            Log?.Dispose();
            Directory.Delete(_folder, recursive: true);
        }
    }

    /// <summary>Provides each run with its own service for timed events. All other services are shared.</summary>
    sealed class Services(ServiceLocatorStub common) : IServiceLocator
    {
        public T Resolve<T>() where T : class => World.Current?.Events as T ?? common.Resolve<T>();

        public T ResolveScoped<T>(object scope) where T : class => Resolve<T>();
    }

    /// <summary>Writes messages to the log file of the current run, if it has one.</summary>
    sealed class RunLogger : ILogger
    {
        public void Log(string? message) => World.Current?.Log?.WriteLine(message);

        public void LogError(string? message) => Log(message);

        public void LogWarning(string? message) => Log(message);

        public void LogException(Exception exception) => Log($"{exception.GetType().Name}: {exception.Message}");

        public IDisposable BeginScope(string name, object? value) => this;

        public ILogger ForContext(string name, object? value) => this;

        public void Dispose() { }
    }
}
