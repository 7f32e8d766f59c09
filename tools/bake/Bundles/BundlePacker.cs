using System.Text;
using Engine.Formats;

namespace Corvane.Bake.Bundles;

/// <summary>Packs the finished files into bundles, and writes these to the folder that ships with the game.</summary>
/// <param name="source">The folder with the finished files.</param>
/// <param name="target">The folder for the bundles. Its file <c>files</c> lists them; <c>hash</c> contains the hash of the bundle with the asset list.</param>
sealed class BundlePacker(string source, string target)
{
    /// <summary>Additional names under which the catalog lists some icons. The game finds icons by the names of their sprites instead.</summary>
    static readonly (string Name, string Guid)[] CatalogNames =
    [
        ("Cash", "cash"), ("Money", "money"),
        ("BlastEnergy", "blastEnergy"), ("StoryPoints", "storyPoints"), ("EventHP", "eventHP"), ("ExpeditionEnergy", "expeditionEnergy"),
        ("Level", "exp"), ("Experience", "exp"), ("CurrentLevel", "exp"), ("CurrentExp", "exp"), ("MaxExp", "exp"),
        ("Population", "population"), ("CurrentPopulation", "population"), ("Prosperity", "prosperity"), ("BlastMoves", "blastMoves"),
    ];

    readonly Dictionary<string, byte[]> _written = [];

    /// <summary>Packs the files into bundles that don't depend on each other.</summary>
    public void Pack(IEnumerable<string> files)
    {
        var content = files.ToDictionary(file => file, file => File.ReadAllBytes(Path.Combine(source, file)));
        var guids = content.ToDictionary(file => file.Key, file => NamesIn(file.Key, file.Value));
        var all = guids.Values.SelectMany(names => names).ToHashSet();
        // The catalog also lists assets in folders, such as "Singletons/SoundConfig". Their name is the same as their guid.
        var named = CatalogNames.Where(entry => all.Contains(entry.Guid))
            .Concat(all.Where(guid => guid.Contains('/')).Order(StringComparer.Ordinal).Select(guid => (Name: guid, Guid: guid)));
        var catalog = new BundlerCatalog
        {
            references = [.. named.Select(entry => new BundlerCatalog.NamedAssetReference { name = entry.Name, guid = entry.Guid })]
        };
        Add(nameof(BundlerCatalog) + ManifestFile.Ending, ManifestFile.Write(catalog));

        var entries = BundlePlan.Divide(guids.Select(file => (file.Key, file.Value))).OrderBy(bundle => bundle.Key, StringComparer.Ordinal).Select(bundle =>
        {
            var (hash, size) = Write(bundle.Key, [.. bundle.Select(file => (file, content[file]))]);
            return new BundlerAssetList.Entry
            {
                alias = bundle.Key,
                hash = hash,
                size = size,
                guids = [.. bundle.SelectMany(file => guids[file]).Distinct().Order(StringComparer.Ordinal)],
                preload = BundlePlan.IsPreloaded(bundle.Key),
            };
        }).ToArray();

        string[] manifests = [.. new[] { nameof(BundlerCatalog), nameof(ConfigManifest) }.Where(name => guids.Values.Any(names => names.Contains(name)))];
        var list = new BundlerAssetList { entries = entries, manifestGuids = manifests, manifestNames = manifests };
        var (listHash, _) = Write(BundlerAssetList.GetManifestEntry("0").alias, [(nameof(BundlerAssetList) + ManifestFile.Ending, ManifestFile.Write(list))]);
        WriteText("files", string.Join('\n', _written.Keys));
        // The game uses the whole file as the hash, so it must not end with a line break.
        WriteText("hash", listHash);
        Save();

        void Add(string file, byte[] bytes) => (content[file], guids[file]) = (bytes, NamesIn(file, bytes));
    }

    /// <summary>Returns the names of the assets in a file: its own name without the ending and, if it is an atlas, the names of its sprites.</summary>
    static IReadOnlyList<string> NamesIn(string file, byte[] content)
    {
        string name = file[..file.IndexOf('.')];
        return file.EndsWith(AtlasFile.Ending) ? [name, .. AtlasFile.ReadNames(new MemoryStream(content))] : [name];
    }

    (string Hash, int Size) Write(string alias, IReadOnlyCollection<(string, byte[])> files)
    {
        var stream = new MemoryStream();
        BundleFile.Write(stream, files);
        stream.Position = 0;
        string hash = BundlerUtils.ComputeStreamHash(stream);
        _written[BundlerUtils.GetBundleFileName(alias, hash)] = stream.ToArray();
        return (hash, (int)stream.Length);
    }

    void WriteText(string name, string text) => _written[name] = Encoding.UTF8.GetBytes(text);

    /// <summary>Writes new bundles and deletes outdated ones. A bundle's name contains its hash, so a bundle with the same name hasn't changed.</summary>
    void Save()
    {
        Directory.CreateDirectory(target);
        foreach (var (name, content) in _written)
        {
            string path = Path.Combine(target, name);
            if (!name.Contains('.') || new FileInfo(path) is not { Exists: true } there || there.Length != content.Length)
                SafeFile.Write(path, stream => stream.Write(content));
        }
        foreach (string path in Directory.EnumerateFiles(target))
            if (!_written.ContainsKey(Path.GetFileName(path)))
                File.Delete(path);
    }
}
