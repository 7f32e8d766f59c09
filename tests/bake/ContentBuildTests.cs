namespace Corvane.Bake.Tests;

/// <summary>Tests which files the content build creates again after a change, and how much work it does at the same time.</summary>
public sealed class ContentBuildTests : IDisposable
{
    /// <summary>The folder of a small project with the sources of one build step. The build adds its own files in the subfolder <c>artifacts</c>.</summary>
    readonly string _root = Directory.CreateTempSubdirectory("bake").FullName;

    // The build only compares this file with the one of its last run. The step that it runs is the class CapitalLetters below.
    public ContentBuildTests() => Source("steps/CapitalLetters.cs", "text.ToUpper()");

    public void Dispose() => Directory.Delete(_root, recursive: true);

    [Fact]
    public void OnlyFilesWithChangedSourcesAreBuiltAgain()
    {
        int made = 0;
        var step = new CapitalLetters(() => made++);
        Source("texts/a.txt", "one");
        Source("texts/b.txt", "two");
        Build(step);
        Assert.Equal(2, made);

        Build(step);
        Assert.Equal(2, made);

        Source("texts/b.txt", "three");
        Build(step);
        Assert.Equal(3, made);
        Assert.Equal("THREE", Built("b.txt"));

        // A file whose source is gone is deleted.
        File.Delete(Path.Combine(_root, "texts", "b.txt"));
        Build(step);
        Assert.Equal(3, made);
        Assert.Equal("ONE", Built("a.txt"));
        Assert.False(File.Exists(Path.Combine(_root, "artifacts", "content", "b.txt")));
    }

    [Fact]
    public void DeletedFileIsRestoredFromTheCacheAlthoughNoSourceHasChanged()
    {
        int made = 0;
        var step = new CapitalLetters(() => made++);
        Source("texts/a.txt", "one");
        Build(step);
        File.Delete(Path.Combine(_root, "artifacts", "content", "a.txt"));
        Build(step);
        Assert.Equal((1, "ONE"), (made, Built("a.txt")));
    }

    [Fact]
    public void ChangedCodeOfAStepCreatesItsFilesAgainUnlessOnlyCommentsHaveChanged()
    {
        int made = 0;
        var step = new CapitalLetters(() => made++);
        Source("texts/a.txt", "one");
        Build(step);
        Source("steps/CapitalLetters.cs", "// A comment\ntext.ToUpper()");
        Build(step);
        Assert.Equal(1, made);
        Source("steps/CapitalLetters.cs", "text.ToUpperInvariant()");
        Build(step);
        Assert.Equal(2, made);
    }

    [Fact]
    public void MistakeFailsEachBuildUntilItIsCorrected()
    {
        var step = new CapitalLetters(() => { });
        Source("texts/a.txt", CapitalLetters.Mistake);
        Assert.False(Run(step));
        Assert.False(Run(step));
        Source("texts/a.txt", "one");
        Build(step);
        Assert.Equal("ONE", Built("a.txt"));
    }

    /// <summary>Creates items on many threads, each from two other items. More items at a time would need too much memory.</summary>
    [Fact]
    public void BuildCreatesOneItemPerCoreAtATime()
    {
        int count = Environment.ProcessorCount + 1;
        var load = new Load();
        using var started = new CountdownEvent(count);
        Build(new TestStep("items", output =>
        {
            string salt = Guid.NewGuid().ToString();
            // Uses new threads, because the thread pool would start them too slowly.
            Thread[] threads = [.. Enumerable.Range(0, count).Select(i => new Thread(() => GetItem(output, $"{salt} {i}")) { IsBackground = true })];
            foreach (var thread in threads)
                thread.Start();
            Assert.True(Array.TrueForAll(threads, thread => thread.Join(TimeSpan.FromMinutes(1))), "The items wait for each other.");
        }));
        Assert.InRange(load.Highest, 1, Environment.ProcessorCount);

        void GetItem(StepOutput output, string name)
        {
            started.Signal();
            output.Cached(name, () =>
            {
                load.Add(1);
                // Gives the other threads time to create their items, too, if nothing prevents that.
                started.Wait();
                SpinWait.SpinUntil(() => load.Highest == count, 100);
                // These parts must not wait for a free core, because each core may be used by an item that waits for its parts.
                Parallel.For(0, 2, part => output.Cached($"{name} {part}", () => []));
                load.Add(-1);
                return [];
            });
        }
    }

    void Source(string name, string text)
    {
        string path = Path.Combine(_root, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    string Built(string name) => File.ReadAllText(Path.Combine(_root, "artifacts", "content", name));

    void Build(IBakeStep step) => Assert.True(Run(step));

    bool Run(IBakeStep step) => new ContentBuild(_root, Path.Combine(_root, "artifacts")).Run([[step]]);

    /// <summary>A build step that converts the text files of a folder to capital letters.</summary>
    /// <param name="made">Called whenever the step converts a text instead of getting it from the cache.</param>
    sealed class CapitalLetters(Action made) : IBakeStep
    {
        /// <summary>A text that the step reports as an error.</summary>
        public const string Mistake = "mistake";

        /// <summary>All runs of the tests share the user's cache. This random text prevents a run from finding files of an earlier one.</summary>
        readonly string _salt = Guid.NewGuid().ToString();

        public string Name => "capital letters";
        public IReadOnlyList<string> Code => ["steps"];
        public IReadOnlyList<string> Inputs => ["texts"];

        public void Run(StepOutput output)
        {
            foreach (string path in Directory.EnumerateFiles(output.Source("texts")))
            {
                string text = File.ReadAllText(path);
                if (text == Mistake)
                    output.Report.Error(new(path, 1), "There is a mistake in this file.");
                output.Write(Path.GetFileName(path), output.Cached(_salt + text, () =>
                {
                    made();
                    return System.Text.Encoding.UTF8.GetBytes(text.ToUpperInvariant());
                }));
            }
        }
    }

    /// <summary>Counts how many items are being created. Can be used from several threads.</summary>
    sealed class Load
    {
        readonly Lock _lock = new();
        int _current, _highest;

        /// <summary>The largest number of items that were being created at the same time.</summary>
        public int Highest => Volatile.Read(ref _highest);

        public void Add(int change)
        {
            lock (_lock)
            {
                _current += change;
                _highest = Math.Max(_highest, _current);
            }
        }
    }
}
