using Corvane.Bake.Bundles;

namespace Corvane.Bake.Tests;

public sealed class BundlePackerTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("bake").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Each disk lists files in its own order. The same content must still give the same bundles, because their names contain their hash.</summary>
    [Fact]
    public void OrderOfTheFilesDoesNotChangeTheBundles()
    {
        string[] files = ["Singletons/Fields.data.json", "Singletons/Barn.data.json"];
        Directory.CreateDirectory(Path.Combine(_folder, "Singletons"));
        foreach (string file in files)
            File.WriteAllText(Path.Combine(_folder, file), file);

        Assert.Equal(Pack("one", files), Pack("other", files.Reverse()));
    }

    /// <summary>Returns the names of the created files, which contain the hashes of the bundles.</summary>
    string[] Pack(string target, IEnumerable<string> files)
    {
        target = Path.Combine(_folder, target);
        new BundlePacker(_folder, target).Pack(files);
        return [.. Directory.GetFiles(target).Select(path => Path.GetFileName(path)).Order(StringComparer.Ordinal)];
    }
}
