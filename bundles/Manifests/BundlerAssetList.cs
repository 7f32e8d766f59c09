namespace Corvane;

/// <summary>The list of all bundles of a content build, with the guids of the assets in each bundle.</summary>
public sealed class BundlerAssetList : DataAsset
{
    public Entry[] entries = [];

    /// <summary>The guids of the manifests that are loaded when the provider starts.</summary>
    public string[] manifestGuids = [];

    /// <summary>The names of the manifests in <see cref="manifestGuids"/>, in the same order.</summary>
    public string[] manifestNames = [];

    /// <summary>The bundle of each asset, by the asset's guid.</summary>
    readonly Dictionary<string, Entry> _guidMap = [];

    /// <summary>The result of <see cref="Initialize"/>, or null before its first call.</summary>
    List<Entry>? _preload;

    /// <summary>Returns an entry for the bundle that contains the asset list itself. That bundle isn't in the list.</summary>
    public static Entry GetManifestEntry(string hash) => new() { alias = "bundler", hash = hash };

    /// <summary>Prepares the list for searches by guid (<see cref="Contains"/>, <see cref="GetFromGuid"/>). Call this once, after loading the list.</summary>
    /// <returns>The bundles to load when the provider starts. The caller may add more bundles to the returned list.</returns>
    public List<Entry> Initialize()
    {
        if (_preload != null)
            return _preload;
        foreach (var entry in entries)
            foreach (string guid in entry.guids)
                _guidMap[guid] = entry;
        return _preload = [.. entries.Where(entry => entry.preload)];
    }

    public bool Contains(string guid) => _guidMap.ContainsKey(guid);

    /// <summary>Returns the bundle that contains an asset. Throws if there is none.</summary>
    public Entry GetFromGuid(string guid) =>
        _guidMap.TryGetValue(guid, out var entry) ? entry : throw new InvalidOperationException($"Object with GUID {guid} not present in manifest");

    /// <summary>Returns the bundle to which a number in <see cref="Entry.dependencies"/> refers.</summary>
    public Entry GetByDependencyIndex(int index) => entries[index];

    /// <summary>Returns all bundles on which a bundle depends, directly or indirectly.</summary>
    public IEnumerable<Entry> GetDependencies(Entry entry) => entry.dependencies.Select(GetByDependencyIndex);

    /// <summary>Returns the file names of all bundles in the list. The bundle that contains the list itself isn't included.</summary>
    public HashSet<string> GetReachableFileNames() => [.. entries.Select(entry => entry.ToString())];

    /// <summary>One bundle in the list. <see cref="ToString"/> returns the name of its file.</summary>
    public sealed class Entry
    {
        /// <summary>The result of <see cref="ToString"/>, which loading calls very often. The alias and the hash don't change after the first call.</summary>
        string? _fileName;

        /// <summary>The name of the bundle, such as <c>icons</c>.</summary>
        public string alias = "";

        /// <summary>The MD5 hash of the file, in lower-case hexadecimal digits.</summary>
        public string hash = "";

        /// <summary>The indices in <see cref="entries"/> of all bundles that this one needs, directly or indirectly. They must be loaded first.</summary>
        public int[] dependencies = [];

        public string[] guids = [];

        /// <summary>The size of the file in bytes.</summary>
        public int size;

        /// <summary>Whether the bundle is loaded when the provider starts.</summary>
        public bool preload;

        /// <summary>Whether the bundle is downloaded when the provider starts, if it isn't on the device yet.</summary>
        public bool include;

        public override string ToString() => _fileName ??= BundlerUtils.GetBundleFileName(alias, hash);
    }
}
