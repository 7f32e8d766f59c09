namespace Corvane.Bundles.Tests;

/// <summary>Checks downloads of bundles from servers that are slow, broken or malicious.</summary>
public sealed class DownloadTests : IDisposable
{
    /// <summary>The number of requests with which the first start downloads the manifest, the list of all bundles.</summary>
    const int ManifestRequests = 1;

    static readonly DownloadSettings Impatient = new() { progressTimeout = .25f };

    readonly TestBuild _build = new();
    readonly List<IDisposable> _opened = [];
    readonly TestGame _game = new(new TestBuild());

    static string Cache => Path.Combine(App.Platform.DataFolder, "b~");

    public void Dispose()
    {
        _game.Dispose();
        _opened.ForEach(opened => opened.Dispose());
    }

    [Theory]
    [InlineData(Answer.Missing), InlineData(Answer.Broken), InlineData(Answer.Silent)]
    [InlineData(Answer.Cut), InlineData(Answer.Short), InlineData(Answer.Foreign), InlineData(Answer.Endless), InlineData(Answer.Stalled)]
    public void BadResponseIsDiscardedAndTheNextServerAsked(Answer answer)
    {
        _build.Add("letters", "a", "b");
        var (bad, good) = (Open(answer), Open());
        Start(answer == Answer.Stalled ? Impatient : new(), bad, good);
        Assert.Equal("b", _game.Text("b"));
        // Without a response, .NET itself repeats the request. On a slow computer, the short time limit can also cause more requests.
        Assert.InRange(bad.Requests.Count, 2, answer is Answer.Silent or Answer.Stalled ? 20 : 2);
        AssertCacheIsSound();
    }

    [Theory]
    [InlineData(Answer.Missing, BundleErrorType.FailedLoadBundle), InlineData(Answer.Foreign, BundleErrorType.InvalidBundle)]
    public void BundleThatNoServerHasFailsForEveryCaller(Answer answer, BundleErrorType type)
    {
        var letters = _build.Add("letters", "a");
        var (first, second) = (Open(), Open());
        Start(first, second);
        first.Answer = second.Answer = answer;
        Assert.Equal(type, Assert.Throws<BundleIOException>(() => _game.Text("a")).Type);
        Assert.Equal(type, Assert.Throws<BundleIOException>(() => _game.Text("a")).Type);
        // The download asks each server twice. The first server has also sent the manifest.
        Assert.Equal((ManifestRequests + 2, 2), (first.Requests.Count, second.Requests.Count));
        Assert.False(File.Exists(Path.Combine(Cache, letters.ToString())));

        // After the failed bundle is unloaded, it can be requested again.
        first.Answer = Answer.Whole;
        Bundler.UnloadBundles(["a"]);
        Assert.Equal("a", _game.Text("a"));
    }

    [Fact]
    public void SlowDownloadReportsItsProgressAndSucceeds()
    {
        var letters = _build.Add("letters", "a");
        var store = Open();
        Start(store);
        store.Answer = Answer.Slow;
        Assert.Equal(letters.size, Bundler.GetTotalBytesToLoad(["a"], out int bundles));
        Assert.Equal(1, bundles);

        var told = new List<BundlerAssetList.Entry>();
        Bundler.activeProvider!.OnBundleDownloaded += (entry, seconds) => told.Add(entry);
        var load = Bundler.Prefetch("a");
        _game.App.Until(() => Bundler.GetLoadingBytesRemaining([]) < letters.size);
        Assert.Equal(1, Bundler.GetLoadingProgressReport().tasksRemaining);
        _game.App.Await(load);
        Assert.Equal((0, 0), (Bundler.GetLoadingBytesRemaining([]), Bundler.GetTotalBytesToLoad(["a"], out _)));
        Assert.Equal("letters", Assert.Single(told).alias);
        Assert.Equal(ManifestRequests + 1, store.Requests.Count);
    }

    [Fact]
    public void DownloadsStayWithinTheRequestLimit()
    {
        string[] notes = AddNotes(7);
        var store = Open(Answer.Slow);
        Start(new DownloadSettings { requestLimit = 2 }, store);
        var load = Bundler.LoadAll<Note>(notes);
        int most = 0;
        _game.App.Until(() =>
        {
            most = Math.Max(most, Bundler.GetLoadingProgressReport().tasksRemaining);
            return load.IsCompleted;
        });
        Assert.Equal(notes, _game.App.Await(load).Select(note => note!.text));
        Assert.Equal(2, most);
        Assert.Equal(ManifestRequests + notes.Length, store.Requests.Count);
        Assert.Equal((ulong)_build.Files.Values.Sum(file => file.Length), Bundler.GetLoadingProgressReport().bytesLoaded);
    }

    /// <summary>The first failures lower the limit, so these downloads must wait again before they ask the second server.</summary>
    [Fact]
    public void WaitingDownloadsContinueAfterFailures()
    {
        string[] notes = AddNotes(7);
        var (bad, good) = (Open(), Open());
        Start(new DownloadSettings { requestLimit = 3 }, bad, good);
        bad.Answer = Answer.Missing;
        Assert.Equal(notes, _game.App.Await(Bundler.LoadAll<Note>(notes)).Select(note => note!.text));
        Assert.Equal(notes.Length, good.Requests.Count);
    }

    [Fact]
    public void DownloadsEndWithTheirProvider()
    {
        string[] notes = AddNotes(3);
        var store = Open();
        Start(new DownloadSettings { requestLimit = 1 }, store);
        store.Answer = Answer.Stalled;
        var loads = notes.Select(note => Bundler.Load<Note>(note)).ToArray();
        _game.App.Until(() => store.Requests.Count == ManifestRequests + 1);

        store.Answer = Answer.Whole;
        Start(store);
        foreach (var load in loads)
            Assert.Throws<ObjectDisposedException>(() => { _game.App.Await(load); });
        // The two downloads that were still waiting have never asked the server.
        Assert.Single(store.Requests, file => !file.StartsWith("bundler"));
        Assert.Equal(notes[2], _game.Text(notes[2]));
        AssertCacheIsSound();
    }

    /// <summary>Copies the cache at many moments of a download. If the game is killed, it finds the cache in one of these states at its next start.</summary>
    [Fact]
    public void CacheIsUsableAfterAKillAtAnyMoment()
    {
        string[] notes = AddNotes(4, preload: true);
        var store = Open(Answer.Slow);
        var moments = new Dictionary<string, Dictionary<string, byte[]>>();
        var start = Bundler.Initialize(new BundlerProviderRegular(null, _build.Manifest.Hash, [store.Address]));
        _game.App.Until(() =>
        {
            var files = ReadCache();
            moments.TryAdd(string.Join(' ', files.Select(file => $"{file.Key}:{file.Value.Length}")), files);
            return start.IsCompleted;
        });
        Assert.True(moments.Count > 8, $"The cache was copied at only {moments.Count} moments");

        store.Answer = Answer.Whole;
        foreach (var files in moments.Values)
        {
            RestoreCache(files);
            Start(store);
            Assert.Equal(notes, notes.Select(_game.Text));
            AssertCacheIsSound();
            // One file for each note, and the manifest.
            Assert.Equal(notes.Length + 1, ReadCache().Count);
        }
    }

    /// <summary>Adds bundles to the build, each with one note. Returns the guids of the notes, which are also their texts.</summary>
    /// <param name="count">The number of notes.</param>
    /// <param name="preload">Whether the game downloads the bundles when it starts.</param>
    string[] AddNotes(int count, bool preload = false)
    {
        string[] guids = [.. Enumerable.Range(0, count).Select(i => $"note{i}")];
        foreach (string guid in guids)
            _build.Add(guid, guid).preload = preload;
        return guids;
    }

    /// <summary>Checks that the content of each file in the cache matches the hash in the file's name.</summary>
    void AssertCacheIsSound() =>
        Assert.All(ReadCache(), file => Assert.Equal(file.Key.Split('.')[1], BundlerUtils.ComputeStreamHash(new MemoryStream(file.Value))));

    /// <summary>Returns the content of each file in the cache, by the file's name.</summary>
    static Dictionary<string, byte[]> ReadCache() => Directory.Exists(Cache)
        ? new DirectoryInfo(Cache).GetFiles().Where(file => file.Exists).ToDictionary(file => file.Name, file => ReadOrNothing(file.FullName))
        : [];

    /// <summary>Replaces the cache by the files that it contained at another moment.</summary>
    static void RestoreCache(Dictionary<string, byte[]> files)
    {
        // A killed game has no files open. Windows doesn't allow all changes to open files.
        Bundle.UnloadAll();
        Directory.Delete(Cache, recursive: true);
        Directory.CreateDirectory(Cache);
        foreach (var (name, content) in files)
            File.WriteAllBytes(Path.Combine(Cache, name), content);
    }

    /// <summary>Reads a file. Returns an empty array if the file no longer exists, because the finished download was renamed in the meantime.</summary>
    static byte[] ReadOrNothing(string path)
    {
        try
        {
            using var stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            var bytes = new byte[stream.Length];
            stream.ReadExactly(bytes);
            return bytes;
        }
        catch (FileNotFoundException)
        {
            return [];
        }
    }

    /// <summary>Starts a server that offers the bundles of the build.</summary>
    ContentStore Open(Answer answer = Answer.Whole)
    {
        var store = new ContentStore(_build, answer);
        _opened.Add(store);
        return store;
    }

    /// <summary>Starts the asset system, which downloads from these servers. It asks them in this order.</summary>
    void Start(params ContentStore[] stores) => Start(new DownloadSettings(), stores);

    void Start(DownloadSettings settings, params ContentStore[] stores) =>
        _game.App.Await(Bundler.Initialize(new BundlerProviderRegular(null, _build.Manifest.Hash, [.. stores.Select(store => store.Address)], settings)));
}
