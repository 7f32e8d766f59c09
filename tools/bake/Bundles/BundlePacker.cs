using System.Text;
using Engine.Formats;

namespace Corvane.Bake.Bundles;

/// <summary>Packs the finished files into bundles, and writes these to the folder that ships with the game.</summary>
/// <param name="source">The folder with the finished files.</param>
/// <param name="target">The folder for the bundles. Its file <c>files</c> lists them; <c>hash</c> contains the hash of the bundle with the asset list.</param>
sealed class BundlePacker(string source, string target)
{
    const string ListName = "files", HashName = "hash";

    /// <summary>Additional names under which the catalog lists some icons. The game finds icons by the names of their sprites instead.</summary>
    static readonly (string Name, string Guid)[] CatalogNames =
    [
        ("Cash", "cash"), ("Money", "money"),
        ("BlastEnergy", "blastEnergy"), ("StoryPoints", "storyPoints"), ("EventHP", "eventHP"), ("ExpeditionEnergy", "expeditionEnergy"),
        ("Level", "exp"), ("Experience", "exp"), ("CurrentLevel", "exp"), ("CurrentExp", "exp"), ("MaxExp", "exp"),
        ("Population", "population"), ("CurrentPopulation", "population"), ("Prosperity", "prosperity"), ("BlastMoves", "blastMoves"),
    ];

    /// <summary>The bundles that were packed, by their file names.</summary>
    readonly Dictionary<string, byte[]> _bundles = [];

    /// <summary>A file to pack, and the names of the assets in it.</summary>
    readonly record struct Content(byte[] Bytes, IReadOnlyList<string> Guids);

    /// <summary>Packs the files into bundles that don't depend on each other. Deletes all other files in the target folder.</summary>
    public void Pack(IEnumerable<string> files)
    {
        var contents = files.ToDictionary(file => file, file => Describe(file, File.ReadAllBytes(Path.Combine(source, file))));
        const string catalog = nameof(BundlerCatalog) + ManifestFile.Ending;
        contents[catalog] = Describe(catalog, ManifestFile.Write(CreateCatalog(contents.Values)));

        var list = PackAssets(contents);
        // Only the alias of this entry is needed. Its hash isn't known yet.
        string listAlias = BundlerAssetList.GetManifestEntry("0").alias;
        var (listHash, _) = AddBundle(listAlias, [(nameof(BundlerAssetList) + ManifestFile.Ending, ManifestFile.Write(list))]);
        Save(listHash);
    }

    /// <summary>Finds the names of the assets in a file: its own name without the ending and, if it is an atlas, the names of its sprites.</summary>
    static Content Describe(string file, byte[] bytes)
    {
        string name = file[..file.IndexOf('.')];
        return new(bytes, file.EndsWith(AtlasFile.Ending) ? [name, .. AtlasFile.ReadNames(new MemoryStream(bytes))] : [name]);
    }

    /// <summary>Creates the catalog, through which the game finds its singletons.</summary>
    static BundlerCatalog CreateCatalog(IEnumerable<Content> contents)
    {
        var guids = contents.SelectMany(content => content.Guids).ToHashSet();
        var icons = CatalogNames.Where(entry => guids.Contains(entry.Guid));
        // The catalog also lists assets in folders, such as "Singletons/SoundConfig". Their name is the same as their guid.
        var inFolders = guids.Where(guid => guid.Contains('/')).Order(StringComparer.Ordinal).Select(guid => (Name: guid, Guid: guid));
        return new()
        {
            references = [.. icons.Concat(inFolders).Select(entry => new BundlerCatalog.NamedAssetReference { name = entry.Name, guid = entry.Guid })]
        };
    }

    /// <summary>Packs all files, and returns the list that tells the game which bundle contains which assets.</summary>
    BundlerAssetList PackAssets(Dictionary<string, Content> contents)
    {
        var entries = new List<BundlerAssetList.Entry>();
        var bundles = BundlePlan.Divide(contents.Select(content => (content.Key, content.Value.Guids)));
        foreach (var bundle in bundles.OrderBy(bundle => bundle.Key, StringComparer.Ordinal))
        {
            var (hash, size) = AddBundle(bundle.Key, [.. bundle.Select(file => (file, contents[file].Bytes))]);
            entries.Add(new()
            {
                alias = bundle.Key,
                hash = hash,
                size = size,
                guids = [.. bundle.SelectMany(file => contents[file].Guids).Distinct().Order(StringComparer.Ordinal)],
                preload = BundlePlan.IsPreloaded(bundle.Key),
            });
        }
        string[] manifests = [.. new[] { nameof(BundlerCatalog), nameof(ConfigManifest) }
            .Where(name => contents.Values.Any(content => content.Guids.Contains(name)))];
        return new() { entries = [.. entries], manifestGuids = manifests, manifestNames = manifests };
    }

    /// <summary>Adds a bundle to those that <see cref="Save"/> writes.</summary>
    (string Hash, int Size) AddBundle(string alias, IReadOnlyCollection<(string, byte[])> files)
    {
        var stream = new MemoryStream();
        BundleFile.Write(stream, files);
        stream.Position = 0;
        string hash = BundlerUtils.ComputeStreamHash(stream);
        _bundles[BundlerUtils.GetBundleFileName(alias, hash)] = stream.ToArray();
        return (hash, (int)stream.Length);
    }

    /// <summary>Writes new bundles and the two text files, and then deletes outdated bundles.</summary>
    void Save(string listHash)
    {
        Directory.CreateDirectory(target);
        foreach (var (name, bytes) in _bundles)
        {
            // A bundle's name contains its hash, so a complete file with the same name hasn't changed.
            var file = new FileInfo(Path.Combine(target, name));
            if (!file.Exists || file.Length != bytes.Length)
                SafeFile.Write(file.FullName, stream => stream.Write(bytes));
        }
        WriteText(ListName, string.Join('\n', _bundles.Keys));
        // The game uses the whole file as the hash, so it must not end with a line break.
        WriteText(HashName, listHash);
        foreach (string path in Directory.EnumerateFiles(target))
        {
            string name = Path.GetFileName(path);
            if (name != ListName && name != HashName && !_bundles.ContainsKey(name))
                File.Delete(path);
        }
    }

    void WriteText(string name, string text) => SafeFile.Write(Path.Combine(target, name), stream => stream.Write(Encoding.UTF8.GetBytes(text)));
}
