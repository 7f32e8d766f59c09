using Corvane.Bake.Bundles;

namespace Corvane.Bake.Tests;

public sealed class BundlePackerTests : IDisposable
{
    static readonly string[] Files = ["Singletons/Fields.data.json", "Singletons/Barn.data.json"];

    readonly string _folder = Directory.CreateTempSubdirectory("bake").FullName;

    public BundlePackerTests()
    {
        Directory.CreateDirectory(Path.Combine(_folder, "Singletons"));
        foreach (string file in Files)
            File.WriteAllText(Path.Combine(_folder, file), file);
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Each disk lists files in its own order. The same content must still give the same bundles, because their names contain their hash.</summary>
    [Fact]
    public void OrderOfTheFilesDoesNotChangeTheBundles() => Assert.Equal(Pack("one", Files), Pack("other", Files.Reverse()));

    [Fact]
    public void DeletedAndIncompleteBundlesAreWrittenAgain()
    {
        var packed = Pack("one", Files);
        string[] bundles = [.. Directory.GetFiles(Path.Combine(_folder, "one"), "*.*.*")];
        File.Delete(bundles[0]);
        File.WriteAllText(bundles[1], "");
        Assert.Equal(packed, Pack("one", Files));
    }

    /// <summary>Returns the names of the created files, which contain the hashes of the bundles, and their sizes.</summary>
    (string Name, long Size)[] Pack(string target, IEnumerable<string> files)
    {
        target = Path.Combine(_folder, target);
        new BundlePacker(_folder, target).Pack(files);
        return [.. new DirectoryInfo(target).GetFiles().Select(file => (file.Name, file.Length)).OrderBy(file => file.Name, StringComparer.Ordinal)];
    }
}
