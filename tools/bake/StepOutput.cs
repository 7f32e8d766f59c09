using Engine;

namespace Corvane.Bake;

/// <summary>What a step works with.</summary>
sealed class StepOutput(ContentBuild build, IBakeStep step, string code)
{
    readonly List<string> _files = [];
    double _effort = step.Effort;
    int _made, _asked;

    public Report Report => build.Report;

    /// <summary>What the step wrote in this run.</summary>
    public IReadOnlyList<string> Files => _files;

    /// <summary>Items made in this run, and those that were there already.</summary>
    public int Made => _made;
    public int Reused => _asked - _made;

    /// <summary>About how many items the step asks for. Those who wait then see it get on.</summary>
    public int Items { private get; set; }

    /// <summary>A file or folder of the project.</summary>
    public string Source(string path) => Path.Combine(build.Root, path);

    /// <summary>A file of an installed package.</summary>
    public string Package(string path) => Path.Combine(build.Root, "tools/bake/node_modules", path);

    /// <summary>Names of all art made so far, each with its ending: <c>bakery.model</c>, <c>wheat.sprite</c>.</summary>
    public bool HasArt(string name) => build.Art.Contains(name);

    /// <summary>A finished file of an earlier round.</summary>
    public byte[] ReadArt(string name) => File.ReadAllBytes(build.PathOf(name));

    /// <summary>Makes an item, or takes it from an earlier build. The step's own code counts among the ingredients by itself.</summary>
    /// <param name="ingredients">All that it depends on.</param>
    /// <param name="make">Makes it.</param>
    /// <param name="items">As how many of the <see cref="Items"/> it counts.</param>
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

    /// <summary>Writes a file of the game's content. May be called from several threads.</summary>
    public void Write(string name, Action<Stream> write)
    {
        string path = build.PathOf(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        SafeFile.Write(path, write);
        lock (_files)
            _files.Add(name);
    }

    public void Write(string name, byte[] bytes) => Write(name, stream => stream.Write(bytes));

    /// <summary>The step has run: whatever it had to do is done.</summary>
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
