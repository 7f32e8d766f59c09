namespace Corvane.Bake.Tests;

public sealed class ContentBuildTests : IDisposable
{
    readonly string _root = Directory.CreateTempSubdirectory("bake").FullName;

    public ContentBuildTests() => Source("steps/CapitalLetters.cs", "text.ToUpper()");

    public void Dispose() => Directory.Delete(_root, recursive: true);

    /// <summary>A build step for tests. It converts the text files of a folder to capital letters.</summary>
    sealed class CapitalLetters(Action made) : IBakeStep
    {
        /// <summary>A text that the step reports as an error.</summary>
        public const string Mistake = "mistake";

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

        // All runs of this test share the user's cache. The random text prevents this run from finding files of an earlier one.
        readonly string _salt = Guid.NewGuid().ToString();
    }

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
        int count = Environment.ProcessorCount + 1, running = 0, most = 0;
        using var started = new CountdownEvent(count);
        Build(new TestStep("items", output =>
        {
            string salt = Guid.NewGuid().ToString();
            // Uses new threads, because the thread pool would start them too slowly.
            Thread[] threads = [.. Enumerable.Range(0, count).Select(i => new Thread(() =>
            {
                started.Signal();
                output.Cached($"{salt} {i}", () => Create(() => Parallel.For(0, 2, part => output.Cached($"{salt} {i} {part}", () => []))));
            }) { IsBackground = true })];
            foreach (var thread in threads)
                thread.Start();
            Assert.True(Array.TrueForAll(threads, thread => thread.Join(TimeSpan.FromMinutes(1))), "The items wait for each other.");
        }));
        Assert.InRange(most, 1, Environment.ProcessorCount);

        byte[] Create(Action createParts)
        {
            int now = Interlocked.Increment(ref running);
            lock (started)
                most = Math.Max(most, now);
            // Gives the other threads time to create their items, too, if nothing prevents that.
            started.Wait();
            SpinWait.SpinUntil(() => Volatile.Read(ref most) == count, 100);
            createParts();
            Interlocked.Decrement(ref running);
            return [];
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
}
