using Corvane.Contracts;
using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>
/// Damages the stored files in many ways. The server must then open the player's profile or report that it is lost, but never
/// start a new one silently.
/// </summary>
public sealed class DamagedFilesTests : IAsyncLifetime
{
    readonly string _folder = Directory.CreateTempSubdirectory("damaged").FullName;
    readonly Dictionary<string, byte[]> _stored = [];
    readonly Random _random = new(12);
    string _player = "";

    static readonly (string name, Func<byte[], Random, byte[]?> damage)[] Damages =
    [
        ("removed", (_, _) => null),
        ("emptied", (_, _) => []),
        ("zeroed", (bytes, _) => new byte[bytes.Length]),
        ("cut", (bytes, random) => bytes[..random.Next(bytes.Length)]),
        ("zeroed at the end", (bytes, random) => [.. bytes[..random.Next(bytes.Length)], .. new byte[random.Next(1, 4096)]]),
        ("overwritten", (bytes, random) => Overwrite(bytes, random, 512)),
        ("changed in one byte", (bytes, random) => Overwrite(bytes, random, 1)),
    ];

    public async Task InitializeAsync()
    {
        await LogIn("device", async session =>
        {
            _player = session.Client.id!;
            await session.Play(new Status.UpdateNickname { nickname = "Ada" });
            // The server makes a backup copy of a profile only after the disk has written it, so the test waits that long.
            await Task.Delay(ProfileFile.FlushInterval * 1.5);
            await session.Play(new Ledger.Deposit { amount = 5 });
        });
        foreach (string file in Directory.GetFiles(_folder).Where(file => Path.GetFileName(file) != "lock"))
            _stored[Path.GetFileName(file)] = File.ReadAllBytes(file);
    }

    [Fact]
    public async Task DamagedProfileIsRestoredOrReportedAsLost()
    {
        string[][] pairs = [[$"{_player}.profile", $"{_player}.profile.old"], ["id.mapper", "id.mapper.copy"]];
        Assert.Equal(pairs.SelectMany(pair => pair).Order(), _stored.Keys.Order());
        int lost = 0;
        for (int round = 0; round < 200; round++)
        {
            foreach (var (file, content) in _stored)
                File.WriteAllBytes(Path.Combine(_folder, file), content);
            string[] pair = pairs[_random.Next(2)];
            string[] files = _random.Next(3) is var choice and < 2 ? [pair[choice]] : pair;
            string what = string.Join(", ", files.Select(Damage));

            // If the device's settings are lost, too, it logs in with another id.
            string device = _random.Next(4) == 0 ? "nameless" : "device";
            var failure = await LogIn(device, session =>
            {
                Assert.True(Status.From(session.Client).nickname == "Ada", $"The server started a new profile after this damage: {what}");
                return Task.CompletedTask;
            });
            if (failure == null)
                continue;
            Assert.True(failure is ProfileLostException && files is [var profile, _] && profile == pairs[0][0], $"{failure} after {what}");
            lost++;
        }
        Assert.InRange(lost, 10, 60);
    }

    /// <summary>The files that link devices to profiles are lost, but two profiles name this device. The login must open the one played last.</summary>
    [Fact]
    public async Task DeviceOpensItsChosenProfileWithoutTheAccountFiles()
    {
        string chosen = "";
        await LogIn("tablet", session => Task.FromResult(chosen = session.Client.id!));
        IIdMapperService accounts = new IdMapperStub(_folder);
        await accounts.LinkToken(chosen, "device", AuthPlatform.Device);
        await accounts.UnlinkToken(_player, "device", AuthPlatform.Device);
        await LogIn("device", session => session.Play(new Ledger.Deposit { amount = 5 }));

        foreach (string file in Directory.GetFiles(_folder, "id.mapper*"))
            File.Delete(file);

        await LogIn("device", session =>
        {
            Assert.Equal(chosen, session.Client.id);
            return Task.CompletedTask;
        });
    }

    /// <summary>The files themselves are intact, but contain values that no module can read.</summary>
    [Fact]
    public async Task ProfileThatNoModuleCanReadCountsAsDamaged()
    {
        string path = Path.Combine(_folder, $"{_player}.profile");
        WriteNonsense(path);
        byte[] nonsense = File.ReadAllBytes(path);

        Assert.Null(await LogIn("device", session =>
        {
            Assert.Equal("Ada", Status.From(session.Client).nickname);
            return Task.CompletedTask;
        }));
        Assert.Equal(nonsense, File.ReadAllBytes(path + ".damaged"));

        WriteNonsense(path);
        WriteNonsense(path + ".old");
        Assert.IsType<ProfileLostException>(await LogIn("device", _ => Task.CompletedTask));

        // Before the player can start a new farm, all files of the damaged profile are moved to another folder.
        new ProfileFile(path).MoveTo(Path.Combine(_folder, "damaged"));
        Assert.DoesNotContain([path, path + ".old", path + ".damaged"], File.Exists);
    }

    /// <summary>Another program, such as a virus scanner, has locked files when the game starts or when it saves.</summary>
    [Theory]
    [InlineData(".profile"), InlineData(".profile", ".profile.old"), InlineData("id.mapper", "id.mapper.copy"), InlineData(".profile.new", ".profile.old")]
    public async Task GameWaitsForLockedFiles(params string[] names)
    {
        var locks = Lock(.6, names);
        Assert.Null(await LogIn("device", async session =>
        {
            Assert.Equal((_player, 15), (session.Client.id, Ledger.From(session.Client).coins));
            await locks;
            locks = Lock(.6, names);
            await session.Play(new Ledger.Deposit { amount = 5 });
            await Task.Delay(ProfileFile.FlushInterval * 1.1);
        }));
        await locks;
        Assert.Null(await LogIn("device", session =>
        {
            Assert.Equal(20, Ledger.From(session.Client).coins);
            return Task.CompletedTask;
        }));
    }

    /// <summary>Another program has locked the file that keeps a second game out of the folder.</summary>
    /// <remarks>At the start, the game waits for this file for only one second, which can be too short on a busy machine.</remarks>
    [Fact]
    public async Task FolderLockWaitsForItsFile()
    {
        var locks = Lock(.6, "lock");
        new FolderLock(_folder, SafeFile.MaxWait).Dispose();
        await locks;
    }

    [Fact]
    public async Task FileThatStaysLockedIsAnErrorAndKept()
    {
        var locks = Lock(SafeFile.MaxWait.TotalSeconds + 5, ".profile");
        Assert.IsType<FileInUseException>(await LogIn("device", _ => Task.CompletedTask));
        await locks;
        foreach (var (file, content) in _stored)
            Assert.Equal(content, File.ReadAllBytes(Path.Combine(_folder, file)));
    }

    /// <summary>Locks files for some seconds. Names that begin with a dot are those of the player's files.</summary>
    Task Lock(double seconds, params string[] names)
    {
        // The server may be flushing a file at this moment.
        FileStream[] files = [.. names.Select(name => Path.Combine(_folder, name[0] == '.' ? _player + name : name))
            .Select(path => SafeFile.WhenFree(() => new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None)))];
        // The files are unlocked on a new thread, because other tests may keep all threads of the pool busy for longer than the game waits.
        return Task.Factory.StartNew(() =>
        {
            Thread.Sleep(TimeSpan.FromSeconds(seconds));
            foreach (var file in files)
                file.Dispose();
        }, default, TaskCreationOptions.LongRunning, TaskScheduler.Default);
    }

    static void WriteNonsense(string path)
    {
        var profile = new ProfileFile(path).Read()!;
        profile[nameof(FarmDog)] = new BsonDocument("state", "asleep").ToBson();
        new ProfileFile(path).Write(profile);
    }

    /// <summary>Starts a server with the stored files, logs in from a device and plays.</summary>
    /// <returns>Why the server refused the login, or null if it succeeded.</returns>
    async Task<Exception?> LogIn(string device, Func<LocalSession, Task> play)
    {
        var accounts = new IdMapperStub(_folder);
        TestServices.Use<IIdMapperService>(accounts);
        var server = new LocalServer(SharedLogicCore.Instance!, _folder, Logger.Current);
        server.Start();
        try
        {
            accounts.LinkToLatestProfile(device);
            var session = new LocalSession(server.Client, device);
            await session.LogIn();
            await play(session);
            return null;
        }
        catch (UnexpectedDisconnectException)
        {
            return server.Failure!;
        }
        finally
        {
            await server.Stop();
        }
    }

    string Damage(string file)
    {
        var (name, damage) = Damages[_random.Next(Damages.Length)];
        string path = Path.Combine(_folder, file);
        if (damage(_stored[file], _random) is { } bytes)
            File.WriteAllBytes(path, bytes);
        else
            File.Delete(path);
        return $"{file} {name}";
    }

    static byte[] Overwrite(byte[] bytes, Random random, int count)
    {
        byte[] damaged = [.. bytes];
        int start = random.Next(Math.Max(1, bytes.Length - count));
        for (int i = start; i < Math.Min(bytes.Length, start + count); i++)
            damaged[i] ^= (byte)random.Next(1, 256);
        return damaged;
    }

    public Task DisposeAsync()
    {
        Directory.Delete(_folder, recursive: true);
        return Task.CompletedTask;
    }
}
