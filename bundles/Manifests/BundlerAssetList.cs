namespace Corvane;

/// <summary>All bundles of a content build, and what each of them holds.</summary>
public sealed class BundlerAssetList : DataAsset
{
    readonly Dictionary<string, Entry> _guidMap = [];
    List<Entry>? _preload;

    /// <summary>A bundle. Its text is the name of its file.</summary>
    public sealed class Entry
    {
        string? _fileName;

        public string alias = "";

        /// <summary>The MD5 of the file in lower-case hexadecimal digits.</summary>
        public string hash = "";

        /// <summary>Places in <see cref="entries"/> of all bundles that must be loaded before this one, those that they need included.</summary>
        public int[] dependencies = [];

        public string[] guids = [];

        /// <summary>In bytes.</summary>
        public int size;

        /// <summary>Loaded at the start.</summary>
        public bool preload;

        /// <summary>Fetched at the start if the device doesn't have it yet.</summary>
        public bool include;

        public override string ToString() => _fileName ??= BundlerUtils.GetBundleFileName(alias, hash);
    }

    public Entry[] entries = [];

    /// <summary>Manifests that are registered at the start.</summary>
    public string[] manifestGuids = [];

    /// <summary>Their names, in the same order.</summary>
    public string[] manifestNames = [];

    /// <summary>The bundle that holds the list itself. It stands in no list.</summary>
    public static Entry GetManifestEntry(string hash) => new() { alias = "bundler", hash = hash };

    /// <summary>Prepares the look-ups, once.</summary>
    /// <returns>The bundles to load at the start: the list's own, to which the start may add.</returns>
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

    public Entry GetFromGuid(string guid) =>
        _guidMap.TryGetValue(guid, out var entry) ? entry : throw new InvalidOperationException($"Object with GUID {guid} not present in manifest");

    public Entry GetByDependencyIndex(int index) => entries[index];

    /// <summary>The files that may stay in the cache.</summary>
    public HashSet<string> GetReachableFileNames() => [.. entries.Select(entry => entry.ToString())];
}
