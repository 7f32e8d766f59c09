using System.Net;

namespace Corvane.Client.Tests;

/// <summary>Tests a game that downloads a part of its content from a server.</summary>
public sealed class RemoteContentTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("corvane-store-").FullName;
    readonly HttpListener _store = new();
    readonly List<string> _asked = [];
    RemoteServer? _server;
    bool _isBusy;

    public void Dispose()
    {
        // Some tests end while their servers are still in the settings.
        ForgetServers();
        _store.Close();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void GameUsesDownloadedContent()
    {
        using var game = new StartedGame(prepare: () =>
        {
            (AppVersion.App.EmbedBundlesHash, AppVersion.App.BundlesStorageUrls) = (MakeNewSounds(), [OpenStore()]);
            _server = new();
        });
        ForgetServers();
        Assert.True(Initialization.Initialized);
        Assert.Equal(["bundler", "sounds"], _asked.Select(file => file.Split('.')[0]).Order());
        Assert.NotNull(game.App.Await(new AssetReferenceAudioClip { guid = "newTap" }.Load()));
        Assert.DoesNotContain(LoadingScreen.Instance.Object.AllBelow<Image>().ToArray(), image => image.Sprite is { IsDestroyed: true });
    }

    /// <summary>The download server is busy at first. The download works when the player tries again.</summary>
    [Fact]
    public void FailedDownloadIsTriedAgain()
    {
        using var game = new StartedGame();
        (AppVersion.App.EmbedBundlesHash, AppVersion.App.BundlesStorageUrls) = (MakeNewSounds(), [OpenStore()]);
        _server = new();
        _isBusy = true;
        Initialization.RestartGame(resetProfile: true).Forget();
        game.TryAgain(() => _isBusy = false);
        Assert.NotNull(game.App.Await(new AssetReferenceAudioClip { guid = "newTap" }.Load()));
    }

    /// <summary>Removes the test's servers from the settings. Must run before the game of the next test starts, which would use them.</summary>
    void ForgetServers()
    {
        (AppVersion.App.EmbedBundlesHash, AppVersion.App.BundlesStorageUrls) = ("", []);
        _server?.Dispose();
        _server = null;
    }

    /// <summary>Creates a sound bundle with one more sound than the shipped one has, and a manifest that refers to it.</summary>
    /// <returns>The hash of the new manifest.</returns>
    string MakeNewSounds()
    {
        string shipped = Path.Combine(App.Assets.ContentPath!, BundlerUtils.FolderName);
        string File(string alias) => Directory.EnumerateFiles(shipped, alias + ".*").Single();
        var list = Bundle.Load(File("bundler"))!.LoadAsset<BundlerAssetList>(nameof(BundlerAssetList))!;
        using var sounds = new BundleFile(File("sounds"));
        var files = sounds.Names.Select(name => (name, Read(sounds.Open(name)))).ToList();
        files.Add(("newTap.qoa", files.Single(file => file.name == "tap.qoa").Item2));
        var entry = list.entries.Single(entry => entry.alias == "sounds");
        int index = Array.IndexOf(list.entries, entry);
        var (hash, size) = Save("sounds", files);
        list.entries[index] = new() { alias = entry.alias, hash = hash, size = size, guids = [.. entry.guids, "newTap"] };
        return Save("bundler", [(nameof(BundlerAssetList) + ManifestFile.Ending, ManifestFile.Write(list))]).Hash;
    }

    (string Hash, int Size) Save(string alias, IReadOnlyCollection<(string, byte[])> files)
    {
        using var stream = new MemoryStream();
        BundleFile.Write(stream, files);
        stream.Position = 0;
        string hash = BundlerUtils.ComputeStreamHash(stream);
        File.WriteAllBytes(Path.Combine(_folder, BundlerUtils.GetBundleFileName(alias, hash)), stream.ToArray());
        return (hash, (int)stream.Length);
    }

    string OpenStore()
    {
        string address = $"http://127.0.0.1:{FreePort()}";
        _store.Prefixes.Add(address + "/");
        _store.Start();
        Serve().Forget();
        return address;
    }

    async Task Serve()
    {
        try
        {
            while (true)
            {
                var request = await _store.GetContextAsync();
                string file = Path.GetFileName(request.Request.Url!.LocalPath);
                _asked.Add(file);
                if (_isBusy)
                {
                    request.Response.StatusCode = (int)HttpStatusCode.ServiceUnavailable;
                    request.Response.Close();
                    continue;
                }
                request.Response.Close(File.ReadAllBytes(Path.Combine(_folder, file)), willBlock: false);
            }
        }
        catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException)
        {
            // The test has ended and closed the server, which interrupts the wait for the next request.
        }
    }

    static int FreePort()
    {
        using var listener = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    static byte[] Read(Stream stream)
    {
        using (stream)
        {
            var bytes = new byte[stream.Length];
            stream.ReadExactly(bytes);
            return bytes;
        }
    }
}
