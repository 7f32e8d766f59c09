/*
 * Runs client sessions against a LocalServer inside the test process, with a temporary folder for
 * its files. A test logs in through a LocalSession on the server's Client transport, sends
 * requests, and then checks the client's modules, the stored profile file or the way the
 * connection ends. InitializeAsync starts the server before the test, and DisposeAsync stops it
 * afterwards. After a broken connection the tests simply log in again, because LogIn connects anew
 * and loads the whole profile from the server. The expected coins build on the 10 with which a new
 * profile starts.
 */
using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the built-in server, which replaces a backend: a client plays on it through a transport, and files store the profiles.</summary>
public sealed class LocalServerTests : IAsyncLifetime
{
    readonly string _folder = Directory.CreateTempSubdirectory("local").FullName;
    readonly List<string> _log = TestLog.Capture();
    /// <summary>
    /// Set by StartServer and replaced when a test restarts the server. A session made before the
    /// restart still holds the transport of the old server.
    /// </summary>
    LocalServer _server = null!;

    public Task InitializeAsync()
    {
        StartServer();
        return Task.CompletedTask;
    }

    [Fact]
    public async Task ProfileIsUnchangedAfterAServerRestart()
    {
        var first = new LocalSession(_server.Client);
        long player = (await first.LogIn()).playerIndex;
        var (field, farm) = Recipes.From(first.Client).buildings.First(building => building.Value is RecipeHostFarm);
        await first.Play(new Status.UpdateNickname { nickname = "Ada" });
        await first.Play(new Recipes.AddRecipe { building = field, recipe = ((RecipeHostFarm)farm).data.elements[0] });
        await first.RunOnServer(new Status.Ping());

        await _server.Stop();
        // The first session is bound to the transport of the stopped server, so its login must
        // fail, and a second session is needed after the restart.
        await Assert.ThrowsAsync<UnexpectedDisconnectException>(first.LogIn);
        StartServer();
        var second = new LocalSession(_server.Client);

        Assert.Equal(player, (await second.LogIn()).playerIndex);
        Assert.Equal("Ada", Status.From(second.Client).nickname);
        Assert.Equal(first.Client.source[nameof(Recipes)], second.Client.source[nameof(Recipes)]);
        // Another device must get another profile. Otherwise the checks above would also pass if
        // the server gave everyone the same one.
        var other = new LocalSession(_server.Client, "other device");
        await other.LogIn();
        Assert.NotEqual(second.Client.id, other.Client.id);
    }

    [Fact]
    public async Task PredictionsAreRightWhileTheClientIsAheadOfTheServer()
    {
        var session = new LocalSession(_server.Client);
        await session.LogIn();
        var (field, farm) = Recipes.From(session.Client).buildings.First(building => building.Value is RecipeHostFarm);

        // PlayAhead sends all 1 + 50 * 2 = 101 requests before it reads the first response, so
        // later predictions build on earlier ones that the server hasn't confirmed yet.
        await session.PlayAhead(
        [
            new Recipes.AddRecipe { building = field, recipe = ((RecipeHostFarm)farm).data.elements[0] },
            .. Enumerable.Range(0, 50).SelectMany(IEnumerable<RequestBase> (x) =>
                [new PlayerMap.EditEntityRequest { id = field, x = x }, new Status.UpdateNickname { nickname = $"Ada {x}" }]),
        ]);
    }

    [Fact]
    public async Task RefusedRequestEndsTheConnectionAndKeepsTheStoredProfile()
    {
        var session = new LocalSession(_server.Client);
        await session.LogIn();
        await session.Play(new Ledger.Deposit { amount = 5 });

        // The client reads the responses only after the server has closed the connection.
        await _server.Client.Send(session.Prepare(new Ledger.Deposit { amount = 1 }));
        // Both deposits go directly through the transport, because session.Send would wait for the
        // response to the first one before the second is sent.
        await _server.Client.Send(session.Prepare(new Ledger.Deposit { amount = -7 }));
        while (_server.Client.connected)
            await Task.Yield();
        // Responses sent before the close can still be read: first the confirmation of 1, then the
        // refusal of -7. Only the third read reports the disconnect.
        Assert.Null((await _server.Client.Receive())!.Error);
        Assert.Equal((ErrorType.Assert, "The amount of a deposit must not be negative"), Describe((await _server.Client.Receive())!.Error!));
        await Assert.ThrowsAsync<UnexpectedDisconnectException>(_server.Client.Receive);

        await session.LogIn();
        // 10 + 5 + 1 = 16, so the confirmed deposits are kept and the refused one has changed
        // nothing.
        Assert.Equal(16, Ledger.From(session.Client).coins);
    }

    [Fact]
    public async Task UnchangedProfileIsNotSaved()
    {
        var session = new LocalSession(_server.Client);
        await session.LogIn();
        string path = Directory.GetFiles(_folder, "*.profile").Single();
        // With the file gone, any save shows, because it would create the file again.
        File.Delete(path);

        await session.RunOnServer(new Status.Ping());
        await session.Play(new Status.UpdateSoundSettings());
        Assert.False(File.Exists(path));

        // The counter-check: a deposit does change the profile, so the file must reappear at the
        // same path.
        await session.Play(new Ledger.Deposit { amount = 1 });
        Assert.True(File.Exists(path));
    }

    /// <summary>After a confirmation, the client relies on the request being saved.</summary>
    [Fact]
    public async Task RequestThatCannotBeSavedIsNotConfirmed()
    {
        var session = new LocalSession(_server.Client);
        await session.LogIn();
        // The server can't write the new file, because there is a folder with the same name.
        string blocked = Directory.GetFiles(_folder, "*.profile").Single() + ".new";
        Directory.CreateDirectory(blocked);
        await Assert.ThrowsAsync<UnexpectedDisconnectException>(() => session.Play(new Ledger.Deposit { amount = 1 }));

        Directory.Delete(blocked);
        await session.LogIn();
        // Still 10 and not 11: the server must not hand out the unsaved deposit from its memory
        // either.
        Assert.Equal(10, Ledger.From(session.Client).coins);
    }

    /// <summary>The client sets its clock to the time of each response. An old time would set it back, and later predictions would be wrong.</summary>
    [Fact]
    public async Task ResponseAfterASlowSaveHasTheCurrentTime()
    {
        var session = new LocalSession(_server.Client);
        await session.LogIn();
        Task<SharedMessage> response;
        Timestamp unlocked;
        // While this exclusive handle is open, the server can't write its new file, so the save
        // can only succeed after the block.
        using (new FileStream(Directory.GetFiles(_folder, "*.profile").Single() + ".new", FileMode.Create, FileAccess.Write, FileShare.None))
        {
            response = session.Send(session.Prepare(new Ledger.Deposit { amount = 1 }));
            await Task.Delay(2000);
            // Taken before the handle is released, so it is a lower limit for the end of the save.
            // A response stamped when the request arrived would be about two seconds too old.
            unlocked = GameTime.realtime;
        }

        Assert.True(new Timestamp((await response).GameSessionTime) >= unlocked);
    }

    [Fact]
    public async Task RequestsSentBeforeADisconnectAreStillProcessed()
    {
        var session = new LocalSession(_server.Client);
        await session.LogIn();

        for (int i = 0; i < 10; i++)
            await _server.Client.Send(session.Prepare(new Ledger.Deposit { amount = 1 }));
        // None of the ten responses has been read at this point. The next login must still find 10
        // + 10 * 1 = 20 coins, so the server has to finish these requests first.
        await _server.Client.Close();

        await session.LogIn();
        Assert.Equal(20, Ledger.From(session.Client).coins);
    }

    [Fact]
    public async Task FirstRequestOfAConnectionMustBeALogin()
    {
        var session = new LocalSession(_server.Client);
        // Connects without LogIn, so that the deposit is the first message of the connection.
        await _server.Client.Connect();

        // The client gets a disconnect and no error response, which LocalSession would throw as a
        // SharedLogicException. The reason is therefore looked up in the log below.
        await Assert.ThrowsAsync<UnexpectedDisconnectException>(() => session.Send(session.Prepare(new Ledger.Deposit())));

        await session.LogIn();
        // The list is shared with the log capture, and the server may log from another thread.
        lock (_log)
            Assert.Contains("Auth request expected", _log);
    }

    [Fact]
    public async Task DamagedProfileIsNeitherOpenedNorReplaced()
    {
        var session = new LocalSession(_server.Client);
        await session.LogIn();
        string path = Directory.GetFiles(_folder, "*.profile").Single();
        File.WriteAllBytes(path, [1, 2, 3]);

        await Assert.ThrowsAsync<UnexpectedDisconnectException>(session.LogIn);

        // The same bytes must still be there: a new empty profile in their place would destroy
        // what might be recovered from the file.
        Assert.Equal([1, 2, 3], File.ReadAllBytes(path));
    }

    public async Task DisposeAsync()
    {
        // The server must stop first, because it could otherwise still write to the folder while
        // it is deleted.
        await _server.Stop();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Starts a new server that knows only the stored files, as after a restart of the process.</summary>
    void StartServer()
    {
        // The accounts are read anew from the same folder as the profiles, before the new server
        // is created. Otherwise a restart would keep the old accounts in memory.
        TestServices.Use<IIdMapperService>(new IdMapperStub(_folder));
        _server = new LocalServer(SharedLogicCore.Instance!, _folder, Logger.Current);
        _server.Start();
    }

    static (ErrorType, string?) Describe(SharedError error) => (error.Type, error.Message);
}
