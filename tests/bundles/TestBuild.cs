using System.Text;

namespace Corvane.Bundles.Tests;

/// <summary>A small content build, whose assets are notes.</summary>
sealed class TestBuild
{
    readonly List<(BundlerAssetList.Entry Entry, byte[] File)> _bundles = [];
    readonly List<string> _manifests = [];

    /// <summary>The manifest's own bundle. Complete when all others have been added.</summary>
    public (string Hash, byte[] File) Manifest
    {
        get
        {
            var list = new BundlerAssetList { entries = [.. Entries], manifestGuids = [.. _manifests], manifestNames = [.. _manifests] };
            byte[] file = Pack((nameof(BundlerAssetList) + ManifestFile.Ending, ManifestFile.Write(list)));
            return (BundlerUtils.ComputeStreamHash(new MemoryStream(file)), file);
        }
    }

    public IEnumerable<BundlerAssetList.Entry> Entries => _bundles.Select(bundle => bundle.Entry);

    /// <summary>All bundles by the names of their files, the manifest's included.</summary>
    public Dictionary<string, byte[]> Files =>
        _bundles.Append((BundlerAssetList.GetManifestEntry(Manifest.Hash), Manifest.File)).ToDictionary(bundle => bundle.Item1.ToString(), bundle => bundle.Item2);

    /// <summary>A bundle with a note for each guid. The note says what its guid is.</summary>
    public BundlerAssetList.Entry Add(string alias, params string[] guids) =>
        Add(alias, [.. guids.Select(guid => (guid + ".data.json", ManifestFile.Write(new Note { text = guid })))]);

    /// <summary>A bundle that holds a scene, for which a builder exists in code.</summary>
    public BundlerAssetList.Entry AddScene(string name) =>
        Add(name, (name + AssetStore.SceneEnding, Encoding.UTF8.GetBytes($$"""{ "template": "{{name}}" }""")));

    public void AddManifest<T>(string name, T manifest) where T : AssetManifest
    {
        _manifests.Add(name);
        Add(name, (name + ManifestFile.Ending, ManifestFile.Write(manifest)));
    }

    /// <summary>Makes it the content that came with the game.</summary>
    public void Ship(string contentFolder, params BundlerAssetList.Entry[] without)
    {
        string folder = Directory.CreateDirectory(Path.Combine(contentFolder, "b~")).FullName;
        var shipped = Files.Where(file => !without.Any(entry => entry.ToString() == file.Key)).ToList();
        foreach (var (name, content) in shipped)
            File.WriteAllBytes(Path.Combine(folder, name), content);
        File.WriteAllText(Path.Combine(folder, "files"), string.Join('\n', shipped.Select(file => file.Key)));
        File.WriteAllText(Path.Combine(folder, "hash"), Manifest.Hash);
    }

    BundlerAssetList.Entry Add(string alias, params (string, byte[])[] files)
    {
        byte[] file = Pack(files);
        var entry = new BundlerAssetList.Entry
        {
            alias = alias,
            hash = BundlerUtils.ComputeStreamHash(new MemoryStream(file)),
            guids = [.. files.Select(content => content.Item1.Split('.')[0])],
            size = file.Length,
        };
        _bundles.Add((entry, file));
        return entry;
    }

    static byte[] Pack(params (string, byte[])[] files)
    {
        var stream = new MemoryStream();
        BundleFile.Write(stream, files);
        return stream.ToArray();
    }
}

sealed class Note : DataAsset
{
    public string text = "";
}
