using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>A player of the complete game, simulated on a server and on a predicting client. The test controls the clock.</summary>
sealed class GamePlayer
{
    readonly ProfilePair _sides;

    GamePlayer(ProfilePair sides) => _sides = sides;

    public Inventory Inventory => Server<Inventory>();

    /// <summary>The server's profile in its stored form.</summary>
    public byte[] Stored => _sides.Stored;

    public static async Task<GamePlayer> Create(byte[]? stored = null)
    {
        var player = new GamePlayer(await ProfilePair.Start(stored ?? ProfilePair.NeverPlayed()));
        player.MoveTo(Timestamp.Now);
        return player;
    }

    /// <summary>Returns the server's copy of a module. Tests only read it.</summary>
    public T Server<T>() where T : Module<T> => Module<T>.From(_sides.Server);

    /// <summary>Evaluates a query on the client, with this player as the current player.</summary>
    public T Ask<T>(Func<T> question)
    {
        T answer = default!;
        _sides.OnClient(() => answer = question());
        return answer;
    }

    /// <summary>Sets the clocks of server and client to a time, and stops them there.</summary>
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

    /// <summary>Runs a request on the client and on the server, and checks that both get the same result.</summary>
    public Task Play(RequestBase request) => _sides.Play(request);

    /// <summary>Runs a request like <see cref="Play"/>, and returns the rewards that it gives.</summary>
    public async Task<List<ItemStack>> PlayForRewards(RequestBase<Inventory.RewardsResponse> request)
    {
        await _sides.Play(request);
        return request.GetResult().rewards!;
    }

    /// <summary>Runs a request only on the server. The client receives the response and the changed documents.</summary>
    public Task Ask(RequestBase request) => _sides.Ask(request);

    /// <summary>Starts a session on the server, then loads the whole profile into the client.</summary>
    public async Task LogIn(Status.AuthRequest request)
    {
        await _sides.Ask(request);
        _sides.Load();
    }

    /// <summary>Loads the server's whole profile into the client.</summary>
    public void Reload() => _sides.Load();

    /// <summary>Tells the server's profile that the host has saved it.</summary>
    public Task Save() => _sides.Server.OnProfileSaved();

    /// <summary>Adds items or currencies to the player's inventory.</summary>
    public Task Give(params ItemStack[] stacks) => Play(new TestRequests.Give { stacks = stacks });

    /// <summary>Sends a request without the client's checks, and expects the server to refuse it.</summary>
    /// <returns>The server's error.</returns>
    public async Task<Exception> Refused(RequestBase request)
    {
        var failure = await TrySend(request);
        Assert.NotNull(failure);
        return failure;
    }

    /// <summary>Sends a request without the client's checks. If the server refuses it, checks that the stored profile hasn't changed.</summary>
    /// <returns>The server's error, or null if the request succeeded.</returns>
    public async Task<Exception?> TrySend(RequestBase request)
    {
        byte[] before = Stored;
        var failure = await Record.ExceptionAsync(() => _sides.Send(_sides.Prepare(request)));
        if (failure == null)
            return null;

        Assert.Equal(before, Stored);
        // An error ends the connection. The next connection begins with the stored profile.
        _sides.ReloadServer();
        await _sides.Ask(new Status.Ping());
        _sides.Load();
        return failure;
    }
}
