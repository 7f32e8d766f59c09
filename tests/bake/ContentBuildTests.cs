namespace Corvane.Bake.Tests;

public sealed class ContentBuildTests : IDisposable
{
    readonly string _root = Directory.CreateTempSubdirectory("bake").FullName;

    public void Dispose() => Directory.Delete(_root, recursive: true);

    /// <summary>A build step for tests. It converts the text files of a folder to capital letters.</summary>
    sealed class CapitalLetters(Action made) : IBakeStep
    {
        public string Name => "capital letters";
        public IReadOnlyList<string> Code => [];
        public IReadOnlyList<string> Inputs => ["texts"];

        public void Run(StepOutput output)
        {
            foreach (string path in Directory.EnumerateFiles(output.Source("texts")))
            {
                string text = File.ReadAllText(path);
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
        Source("a.txt", "one");
        Source("b.txt", "two");
        Build(step);
        Assert.Equal(2, made);

        Build(step);
        Assert.Equal(2, made);

        Source("b.txt", "three");
        Build(step);
        Assert.Equal(3, made);
        Assert.Equal("THREE", Built("b.txt"));

        // A file whose source is gone is deleted. A file that was deleted by hand is restored from the cache.
        File.Delete(Path.Combine(_root, "texts", "b.txt"));
        File.Delete(Path.Combine(_root, "artifacts", "content", "a.txt"));
        Build(step);
        Assert.Equal(3, made);
        Assert.Equal("ONE", Built("a.txt"));
        Assert.False(File.Exists(Path.Combine(_root, "artifacts", "content", "b.txt")));
    }

    void Source(string name, string text)
    {
        Directory.CreateDirectory(Path.Combine(_root, "texts"));
        File.WriteAllText(Path.Combine(_root, "texts", name), text);
    }

    string Built(string name) => File.ReadAllText(Path.Combine(_root, "artifacts", "content", name));

    void Build(IBakeStep step) => Assert.True(new ContentBuild(_root, Path.Combine(_root, "artifacts")).Run([[step]]));
}
