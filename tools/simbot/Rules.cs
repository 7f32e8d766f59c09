namespace Source.Bot;

/// <summary>The rules of the game with its content, and no game around them.</summary>
static class Rules
{
    /// <param name="folder">Where the farm is stored.</param>
    public static async Task Start(string folder)
    {
        LocalServerControllerBinding.DataFolder = folder;
        SharedStartup.Run(new SilentLogger());
        var core = CorvaneSharedLogic.Initialize(new("1.0", "simbot", pipelineId: 1, isRelease: false, isChina: false));
        await core.Configure();
        await core.LoadConfigs(ReadContent().Items, "simbot", initGlobalData: true);
        await core.InitContext();
    }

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

    /// <summary>The run counts itself what was refused.</summary>
    sealed class SilentLogger : ILogger
    {
        public void Log(string? message) { }

        public void LogError(string? message) { }

        public void LogWarning(string? message) { }

        public void LogException(Exception exception) { }

        public IDisposable BeginScope(string name, object? value) => this;

        public ILogger ForContext(string name, object? value) => this;

        public void Dispose() { }
    }
}
