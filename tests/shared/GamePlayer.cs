using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>A new player on the game's own content, on the server and on the predicting client, with a clock that tests move.</summary>
sealed class GamePlayer
{
    readonly ProfilePair _sides;

    GamePlayer(ProfilePair sides) => _sides = sides;

    public Inventory Inventory => Server<Inventory>();

    /// <summary>The stored profile.</summary>
    public byte[] Stored => _sides.Stored;

    public static async Task<GamePlayer> Create(byte[]? stored = null)
    {
        var player = new GamePlayer(await ProfilePair.Start(stored ?? ProfilePair.NeverPlayed()));
        player.MoveTo(Timestamp.Now);
        return player;
    }

    /// <summary>The server's module, to look at.</summary>
    public T Server<T>() where T : Module<T> => Module<T>.From(_sides.Server);

    /// <summary>Asks the client's modules something that depends on the player or the time.</summary>
    public T Ask<T>(Func<T> question)
    {
        T answer = default!;
        _sides.OnClient(() => answer = question());
        return answer;
    }

    /// <summary>Stops both clocks at that time.</summary>
    public void MoveTo(Timestamp time)
    {
        foreach (var profile in new Profile[] { _sides.Server, _sides.Client })
        {
            var status = Status.From(profile);
            status.frozenTime = time;
            profile.source[nameof(Status)] = Serialization.Serialize(status).ToByteArray();
        }
        _sides.Client.SyncWithServerTime(time, force: true, frozen: true);
    }

    public void Wait(Duration duration) => MoveTo(_sides.Client.time + duration);

    /// <summary>Plays a request on both sides, which must come to the same.</summary>
    public Task Play(RequestBase request) => _sides.Play(request);

    /// <summary>As the other form, for a request that gives rewards.</summary>
    public async Task<List<ItemStack>> PlayForRewards(RequestBase<Inventory.RewardsResponse> request)
    {
        await _sides.Play(request);
        return request.GetResult().rewards!;
    }

    /// <summary>Lets the server alone run a request.</summary>
    public Task Ask(RequestBase request) => _sides.Ask(request);

    /// <summary>Starts a session; the client takes over the whole profile.</summary>
    public async Task LogIn(Status.AuthRequest request)
    {
        await _sides.Ask(request);
        _sides.Load();
    }

    /// <summary>The client takes over the server's whole profile.</summary>
    public void Reload() => _sides.Load();

    /// <summary>The host has stored the profile.</summary>
    public Task Save() => _sides.Server.OnProfileSaved();

    /// <summary>Gives the player something to start a test with.</summary>
    public Task Give(params ItemStack[] stacks) => Play(new TestRequests.Give { stacks = stacks });

    /// <summary>Sends a request past the client's checks, and tells why the server refused it.</summary>
    public async Task<Exception> Refused(RequestBase request)
    {
        var failure = await TrySend(request);
        Assert.NotNull(failure);
        return failure;
    }

    /// <summary>Sends a request past the client's checks. If the server refuses it, nothing of it may be stored.</summary>
    /// <returns>Why it was refused, if it was.</returns>
    public async Task<Exception?> TrySend(RequestBase request)
    {
        byte[] before = Stored;
        var failure = await Record.ExceptionAsync(() => _sides.Send(_sides.Prepare(request)));
        if (failure == null)
            return null;

        Assert.Equal(before, Stored);
        // An error ends the connection, and the next one begins with the stored profile.
        _sides.ReloadServer();
        await _sides.Ask(new Status.Ping());
        _sides.Load();
        return failure;
    }
}
