using System.Diagnostics;
using System.Text.Json;
using Corvane.Bake.Bundles;
using Engine.Formats;

namespace Corvane.Bake;

/// <summary>Runs the steps of the content build whose inputs have changed, packs their files into bundles and deletes obsolete files.</summary>
sealed class ContentBuild
{
    /// <summary>The last run of a step: the hash of its inputs and code, and the files that it wrote.</summary>
    sealed record Done(string Hash, IReadOnlyList<string> Files);

    readonly string _statePath, _art, _bundles;
    Dictionary<string, Done> _done = [];

    public ContentBuild(string root, string artifacts)
    {
        Root = Path.GetFullPath(root);
        artifacts = Path.GetFullPath(artifacts);
        Output = Path.Combine(artifacts, "content");
        _bundles = Path.Combine(Output, BundlerUtils.FolderName);
        Cache = new(artifacts);
        _statePath = Path.Combine(artifacts, "bake", "state.json");
        _art = Directory.CreateDirectory(Path.Combine(artifacts, "bake", "art")).FullName;
        Directory.CreateDirectory(Output);
    }

    public string Root { get; }

    /// <summary>The folder from which the game loads the finished content.</summary>
    public string Output { get; }

    public Report Report { get; } = new();
    public ItemCache Cache { get; }
    public Progress Progress { get; } = new(Console.WriteLine);

    /// <summary>The names of all art that exists so far, such as <c>bakery.model</c> or <c>wheat.sprite</c>. Updated after each round of steps.</summary>
    public IReadOnlySet<string> Art { get; private set; } = new HashSet<string>();

    /// <summary>Returns the full path of a finished file: in <see cref="Output"/>, or in the folder of files that are packed into bundles at the end.</summary>
    public string PathOf(string file) => Path.GetFullPath(file, BundlePlan.IsBundled(file) ? _art : Output);

    /// <summary>Builds the content. Returns false if it has errors.</summary>
    /// <param name="rounds">The steps. Those of one round run in parallel, and can use the files of earlier rounds.</param>
    public bool Run(IReadOnlyList<IReadOnlyList<IBakeStep>> rounds)
    {
        // Another build at the same time would write the same files.
        using var turn = WaitForTurn();
        using var told = Progress;
        if (File.Exists(_statePath))
            _done = JsonSerializer.Deserialize<Dictionary<string, Done>>(File.ReadAllText(_statePath))!;
        foreach (var step in rounds.SelectMany(round => round).Where(step => !IsDone(step, HashOf(step))))
            Progress.Expect(step.Effort);
        foreach (var round in rounds)
        {
            Parallel.ForEach(round, Run);
            Art = FindArt();
        }
        DropLeftovers([.. rounds.SelectMany(round => round)]);
        if (!Report.HasErrors)
            new BundlePacker(_art, _bundles).Pack(_done.Values.SelectMany(done => done.Files).Where(BundlePlan.IsBundled));
        SafeFile.Write(_statePath, stream => JsonSerializer.Serialize(stream, _done));
        Cache.DropUnused();
        return !Report.HasErrors;
    }

    void Run(IBakeStep step)
    {
        string hash = HashOf(step);
        if (IsDone(step, hash))
            return;

        var time = Stopwatch.StartNew();
        var output = new StepOutput(this, step, HashFiles(step.Code));
        step.Run(output);
        output.End();
        // After an error, the empty hash makes the step run again in the next build, so that the error is reported again.
        lock (_done)
            _done[step.Name] = new(Report.HasErrors ? "" : hash, output.Files);
        string items = output.Made + output.Reused == 0 ? $"{output.Files.Count} files" : $"{output.Made} created, {output.Reused} from the cache";
        Console.WriteLine($"  {step.Name}: {items}, {time.Elapsed.TotalSeconds:0.0} s");
    }

    bool IsDone(IBakeStep step, string hash)
    {
        lock (_done)
            return _done.TryGetValue(step.Name, out var last) && last.Hash == hash && last.Files.All(file => File.Exists(PathOf(file)));
    }

    string HashOf(IBakeStep step) => ItemCache.Hash(HashFiles(step.Code), HashFiles(step.Inputs));

    string HashFiles(IEnumerable<string> inputs) =>
        ItemCache.Hash([.. Sources(inputs).SelectMany(file => new[] { Path.GetRelativePath(Root, file), ReadInput(file) })]);

    /// <summary>Reads a file for its hash. Comment lines in code are left out, so that rewording them doesn't regenerate any art.</summary>
    static string ReadInput(string file) => file.EndsWith(".cs", StringComparison.Ordinal)
        ? string.Join('\n', File.ReadLines(file).Where(line => !line.AsSpan().TrimStart().StartsWith("//")))
        : Convert.ToBase64String(File.ReadAllBytes(file));

    IEnumerable<string> Sources(IEnumerable<string> inputs) => inputs
        .Select(input => Path.Combine(Root, input))
        .SelectMany(path =>
            Directory.Exists(path) ? Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories)
            : path.Contains('*') ? Directory.EnumerateFiles(Path.GetDirectoryName(path)!, Path.GetFileName(path)) : [path])
        .Order(StringComparer.Ordinal);

    HashSet<string> FindArt()
    {
        var names = new HashSet<string>();
        // Leave out files that were deleted since the last build. Their steps will create them again.
        foreach (string file in _done.Values.SelectMany(done => done.Files).Where(file => File.Exists(PathOf(file))))
        {
            names.Add(Path.GetFileName(file));
            if (!file.EndsWith(AtlasFile.Ending) || !File.Exists(PathOf(file)))
                continue;
            using var stream = File.OpenRead(PathOf(file));
            foreach (string sprite in AtlasFile.ReadNames(stream))
                names.Add(sprite + ".sprite");
        }
        return names;
    }

    void DropLeftovers(IReadOnlyList<IBakeStep> steps)
    {
        foreach (string name in _done.Keys.Except(steps.Select(step => step.Name)).ToList())
            _done.Remove(name);
        var wanted = _done.Values.SelectMany(done => done.Files).Select(PathOf).ToHashSet();
        foreach (string file in new[] { _art, Output }
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            .Where(file => !file.StartsWith(_bundles, StringComparison.Ordinal)))
            if (!wanted.Contains(file))
                File.Delete(file);
    }

    FileStream WaitForTurn()
    {
        for (int tries = 0; ; tries++)
            try
            {
                return new(_statePath + ".lock", FileMode.Create, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
            }
            catch (IOException) when (tries < 3000)
            {
                Thread.Sleep(100);
            }
    }
}
