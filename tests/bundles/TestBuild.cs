using System.Text;

namespace Corvane.Bundles.Tests;

/// <summary>A small content build for tests. Most of its assets are instances of <see cref="Note"/>.</summary>
sealed class TestBuild
{
    readonly List<(BundlerAssetList.Entry Entry, byte[] File)> _bundles = [];
    readonly List<string> _manifests = [];

    /// <summary>The bundle that lists all other bundles, and the hash of its file. Read it only after all bundles have been added.</summary>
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

    /// <summary>The content of all bundles, by their file names. This includes the manifest.</summary>
    public Dictionary<string, byte[]> Files =>
        _bundles.Append((BundlerAssetList.GetManifestEntry(Manifest.Hash), Manifest.File))
            .ToDictionary(bundle => bundle.Item1.ToString(), bundle => bundle.Item2);

    /// <summary>Adds a bundle with a <see cref="Note"/> for each guid. The text of each note is its guid.</summary>
    public BundlerAssetList.Entry Add(string alias, params string[] guids) =>
        Add(alias, [.. guids.Select(guid => (guid + ".data.json", ManifestFile.Write(new Note { text = guid })))]);

    /// <summary>Adds a bundle with a scene. The scene is created by the class or method whose <see cref="TemplateAttribute"/> has the same name.</summary>
    public BundlerAssetList.Entry AddScene(string name) =>
        Add(name, (name + AssetStore.SceneEnding, Encoding.UTF8.GetBytes($$"""{ "template": "{{name}}" }""")));

    public void AddManifest<T>(string name, T manifest) where T : AssetManifest
    {
        _manifests.Add(name);
        Add(name, (name + ManifestFile.Ending, ManifestFile.Write(manifest)));
    }

    /// <summary>Writes the build into a content folder, as if it had been installed with the game. Can leave out some bundles.</summary>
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
