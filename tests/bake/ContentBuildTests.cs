namespace Corvane.Bake.Tests;

public sealed class ContentBuildTests : IDisposable
{
    readonly string _root = Directory.CreateTempSubdirectory("bake").FullName;

    public void Dispose() => Directory.Delete(_root, recursive: true);

    /// <summary>Makes a file in capitals out of each text of its folder.</summary>
    sealed class Shouting(Action made) : IBakeStep
    {
        public string Name => "shouting";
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

        // The cache is the user's own: other runs of this test must not fill it for this one.
        readonly string _salt = Guid.NewGuid().ToString();
    }

    [Fact]
    public void OnlyWhatChangedIsMadeAgain()
    {
        int made = 0;
        var step = new Shouting(() => made++);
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

        // What has no source any more goes; what was deleted by hand comes back from the cache.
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
