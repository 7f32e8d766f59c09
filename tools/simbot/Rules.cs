namespace Source.Bot;

/// <summary>The rules of the game with its content, and no game around them.</summary>
static class Rules
{
    /// <param name="folder">For what the services of the rules keep.</param>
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

    /// <summary>What the calling thread does from now on belongs to a run of its own, until the result is disposed: nobody else plays in its events.</summary>
    /// <param name="log">The file that tells of it; null for none.</param>
    public static IDisposable BeginRun(string? log) => new World(log);

    static PackSet ReadContent()
    {
        var files = Directory.GetFiles(FindContent(), "*.json").Order(StringComparer.Ordinal)
            .Select(path => PackText.Read(new(Path.GetFileName(path), File.ReadAllBytes(path)))).ToLookup(file => file.File == "ids.json");
        return PackReader.Read(files[false], PackIds.Read(files[true].Single()));
    }

    /// <summary>Of the copy of the project that this program was built from.</summary>
    static string FindContent()
    {
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (File.Exists(Path.Combine(folder, "Corvane.slnx")))
                return Path.Combine(folder, "content");
        throw new DirectoryNotFoundException("The content lies in the project's folder, which isn't above this program.");
    }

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

    /// <summary>Each run has timed events of its own.</summary>
    sealed class Services(ServiceLocatorStub common) : IServiceLocator
    {
        public T Resolve<T>() where T : class => World.Current?.Events as T ?? common.Resolve<T>();

        public T ResolveScoped<T>(object scope) where T : class => Resolve<T>();
    }

    /// <summary>Writes into the run's file, if it has one. What was refused, the run counts itself.</summary>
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
