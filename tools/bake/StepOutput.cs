namespace Corvane.Bake;

/// <summary>Writes the files of a build step, and gives the step access to its sources, the cache and the files of earlier steps.</summary>
sealed class StepOutput(ContentBuild build, IBakeStep step, string code)
{
    readonly List<string> _files = [];
    double _effort = step.Effort;
    int _made, _asked;

    public Report Report => build.Report;

    /// <summary>The names of all files that the step has written in this run.</summary>
    public IReadOnlyList<string> Files => _files;

    /// <summary>The number of items that the step has created in this run. All others came from the cache.</summary>
    public int Made => _made;
    public int Reused => _asked - _made;

    /// <summary>The approximate number of items that the step will get from <see cref="Cached"/>, for the progress display.</summary>
    public int Items { private get; set; }

    /// <summary>Returns the full path of a file or folder of the project.</summary>
    public string Source(string path) => Path.Combine(build.Root, path);

    /// <summary>Returns the full path of a file from an installed npm package.</summary>
    public string Package(string path) => Path.Combine(build.Root, "tools/bake/node_modules", path);

    /// <summary>Whether an earlier round of build steps has created this art.</summary>
    /// <param name="name">The name with its ending, such as <c>bakery.model</c> or <c>wheat.sprite</c>.</param>
    public bool HasArt(string name) => build.Art.Contains(name);

    /// <summary>Reads a file that an earlier round of build steps has created.</summary>
    public byte[] ReadArt(string name) => File.ReadAllBytes(build.PathOf(name));

    /// <summary>Returns an item from the cache, or creates it if it isn't there.</summary>
    /// <param name="ingredients">Text that changes whenever the item has to be created again. The step's code is taken into account automatically.</param>
    /// <param name="items">How many of the <see cref="Items"/> this one counts as, for the progress display.</param>
    public byte[] Cached(string ingredients, Func<byte[]> make, int items = 1)
    {
        Interlocked.Increment(ref _asked);
        bool isMade = false;
        byte[] item = build.Cache.Get(ItemCache.Hash(code, ingredients), () =>
        {
            isMade = true;
            Interlocked.Increment(ref _made);
            return make();
        });
        Count(Items == 0 ? 0 : (double)step.Effort * items / Items, isMade);
        return item;
    }

    /// <summary>Writes a file of the finished content. Can be called from several threads.</summary>
    public void Write(string name, Action<Stream> write)
    {
        string path = build.PathOf(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        SafeFile.Write(path, write);
        lock (_files)
            _files.Add(name);
    }

    public void Write(string name, byte[] bytes) => Write(name, stream => stream.Write(bytes));

    /// <summary>Marks all of the step's work as done, for the progress display.</summary>
    public void End() => Count(double.PositiveInfinity, isMade: true);

    void Count(double effort, bool isMade)
    {
        lock (_files)
        {
            effort = Math.Min(effort, _effort);
            _effort -= effort;
        }
        if (isMade)
            build.Progress.Finish(effort);
        else
            build.Progress.Expect(-effort);
    }
}
