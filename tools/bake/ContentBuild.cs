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

    /// <param name="root">The folder of the project.</param>
    /// <param name="artifacts">
    /// The folder for generated files. The build deletes everything that its steps haven't written from the subfolders <c>content</c> and <c>bake/art</c>.
    /// </param>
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
        using var progress = Progress;
        if (File.Exists(_statePath))
            _done = JsonSerializer.Deserialize<Dictionary<string, Done>>(File.ReadAllText(_statePath))!;
        IBakeStep[] steps = [.. rounds.SelectMany(round => round)];
        foreach (var step in steps.Where(step => !IsDone(step, HashOf(step))))
            progress.Expect(step.Effort);
        foreach (var round in rounds)
        {
            Parallel.ForEach(round, Run);
            Art = FindArt();
        }
        DeleteObsoleteFiles(steps);
        if (!Report.HasErrors)
            new BundlePacker(_art, _bundles).Pack(_done.Values.SelectMany(done => done.Files).Where(BundlePlan.IsBundled));
        SafeFile.Write(_statePath, stream => JsonSerializer.Serialize(stream, _done));
        Cache.DropUnused();
        return !Report.HasErrors;
    }

    /// <summary>Runs a step, unless its last files are still up to date.</summary>
    void Run(IBakeStep step)
    {
        // A developer may have edited the step's sources since the build began, so their first hash may be outdated.
        string hash = HashOf(step);
        if (IsDone(step, hash))
            return;

        var time = Stopwatch.StartNew();
        var output = new StepOutput(this, step, HashFiles(step.Code));
        step.Run(output);
        output.End();
        // An empty hash makes the step run again in the next build, so that an error is reported again. The report doesn't tell
        // which step an error belongs to. Therefore all steps that end after an error run again.
        lock (_done)
            _done[step.Name] = new(Report.HasErrors ? "" : hash, output.Files);
        string items = output.Made + output.Reused == 0 ? $"{output.Files.Count} files" : $"{output.Made} created, {output.Reused} from the cache";
        Console.WriteLine($"  {step.Name}: {items}, {time.Elapsed.TotalSeconds:0.0} s");
    }

    /// <summary>Whether a step has already run with these sources, and all of its files still exist.</summary>
    bool IsDone(IBakeStep step, string hash)
    {
        lock (_done)
            return _done.TryGetValue(step.Name, out var last) && last.Hash == hash && last.Files.All(file => File.Exists(PathOf(file)));
    }

    string HashOf(IBakeStep step) => ItemCache.Hash(HashFiles(step.Code), HashFiles(step.Inputs));

    /// <summary>Returns a hash of the names and contents of files.</summary>
    /// <param name="inputs">Files, folders, and patterns such as <c>content/*.json</c>, relative to <see cref="Root"/>.</param>
    string HashFiles(IEnumerable<string> inputs) =>
        ItemCache.Hash([.. FindFiles(inputs).SelectMany(file => new[] { Path.GetRelativePath(Root, file), ReadInput(file) })]);

    /// <summary>Reads a file for its hash. Comment lines in code are left out, so that rewording them doesn't regenerate any art.</summary>
    static string ReadInput(string file) => file.EndsWith(".cs", StringComparison.Ordinal)
        ? string.Join('\n', File.ReadLines(file).Where(line => !line.AsSpan().TrimStart().StartsWith("//")))
        : Convert.ToBase64String(File.ReadAllBytes(file));

    IEnumerable<string> FindFiles(IEnumerable<string> inputs) => inputs
        .Select(input => Path.Combine(Root, input))
        .SelectMany(path =>
            Directory.Exists(path) ? Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories)
            : path.Contains('*') ? Directory.EnumerateFiles(Path.GetDirectoryName(path)!, Path.GetFileName(path)) : [path])
        .Order(StringComparer.Ordinal);

    /// <summary>Returns the names of all files that the steps have written, and of the sprites in atlases.</summary>
    HashSet<string> FindArt()
    {
        var names = new HashSet<string>();
        // Leave out files that were deleted since the last build. Their steps will create them again.
        foreach (string file in _done.Values.SelectMany(done => done.Files).Where(file => File.Exists(PathOf(file))))
        {
            names.Add(Path.GetFileName(file));
            if (!file.EndsWith(AtlasFile.Ending))
                continue;
            using var stream = File.OpenRead(PathOf(file));
            foreach (string sprite in AtlasFile.ReadNames(stream))
                names.Add(sprite + ".sprite");
        }
        return names;
    }

    /// <summary>Deletes all files from the output folders that none of the steps has written. Bundles are left to the <see cref="BundlePacker"/>.</summary>
    void DeleteObsoleteFiles(IReadOnlyList<IBakeStep> steps)
    {
        foreach (string name in _done.Keys.Except(steps.Select(step => step.Name)).ToList())
            _done.Remove(name);
        var written = _done.Values.SelectMany(done => done.Files).Select(PathOf).ToHashSet();
        foreach (string folder in new[] { _art, Output })
            foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                if (!file.StartsWith(_bundles, StringComparison.Ordinal) && !written.Contains(file))
                    File.Delete(file);
    }

    /// <summary>Waits until no other build uses the same folder, for up to five minutes. The returned file locks out other builds until it is closed.</summary>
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
