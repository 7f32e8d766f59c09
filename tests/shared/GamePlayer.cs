using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>A player of the complete game, simulated on a server and on a predicting client. The test controls the clock.</summary>
/// <remarks>
/// Tests send requests with <see cref="Play"/>, with <see cref="Exchange(RequestBase, IEnumerable{ItemStack}, IEnumerable{ItemStack})"/> to check everything
/// that the request takes and gives, or with <see cref="Refused(RequestBase)"/> to check that the server doesn't allow it.
/// </remarks>
sealed class GamePlayer
{
    readonly ProfilePair _sides;

    GamePlayer(ProfilePair sides) => _sides = sides;

    public Inventory Inventory => Server<Inventory>();

    /// <inheritdoc cref="EventRecorder.Actions"/>
    public string Reported => _sides.Server.GetExtender<EventRecorder>().Actions;

    /// <summary>The server's profile in its stored form.</summary>
    public byte[] Stored => _sides.Stored;

    public static async Task<GamePlayer> Create(byte[]? stored = null)
    {
        var player = new GamePlayer(await ProfilePair.Start(stored ?? ProfilePair.NeverPlayed()));
        // The device's clock may have moved on by a second since the farm's first recipes started.
        player.MoveTo(player._sides.Server.time);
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
            // No request has changed this module, so nothing else saves it.
            profile.source[nameof(Status)] = Serialization.Serialize(status).ToByteArray();
        }
        _sides.Client.SyncWithServerTime(time, force: true, frozen: true);
    }

    public void Wait(Duration duration) => MoveTo(_sides.Client.time + duration);

    /// <summary>Waits until a request becomes possible, and checks that the server still refuses it in the last second before that.</summary>
    public async Task WaitFor(RequestBase request, Duration duration)
    {
        Wait(duration - Duration.Seconds(1));
        await Refused(request);
        Wait(Duration.Seconds(1));
    }

    /// <summary>Runs a request on the client and on the server, and checks that both get the same result.</summary>
    public Task Play(RequestBase request) => _sides.Play(request);

    /// <summary>Runs a request only on the server, without a prediction. The client receives the response and the changed documents.</summary>
    public Task RunOnServer(RequestBase request) => _sides.RunOnServer(request);

    /// <summary>Runs a request like <see cref="Play"/>, and returns the rewards that it gives.</summary>
    public async Task<List<ItemStack>> PlayForRewards(RequestBase<Inventory.RewardsResponse> request)
    {
        await _sides.Play(request);
        return request.GetResult().rewards!;
    }

    /// <summary>Runs a request like <see cref="Play"/>, and checks that it takes and gives exactly these stacks and nothing else.</summary>
    /// <remarks>
    /// Covers everything in the wallet, chests to open, population and prosperity. Also checks that all changes are saved.
    /// Requests that can't be predicted run only on the server.
    /// </remarks>
    public Task Exchange(RequestBase request, IEnumerable<ItemStack> price, IEnumerable<ItemStack> reward) =>
        RunAndCompare(request, price, () => reward);

    /// <summary>Runs a request, and checks that it takes exactly this price and gives exactly the rewards that its response lists.</summary>
    public async Task<T> Exchange<T>(RequestBase<T> request, IEnumerable<ItemStack> price, Func<T, IEnumerable<ItemStack>> reward) where T : Response
    {
        await RunAndCompare(request, price, () => reward(request.GetResult()));
        return request.GetResult();
    }

    /// <summary>Returns the request that buys an object in the shop and places it on the farm.</summary>
    public PlayerMap.SpawnFromShopRequest Buy(PlayerEntityData entity) =>
        new() { itemData = Ask(() => (ShopEntityItemData)ShopData.Instance.GetAvailableItem(entity)!), x = 3, y = 3 };

    /// <summary>Starts a session on the server, then loads the profile into the client.</summary>
    /// <remarks>First call <see cref="TestServices.Use"/> with the service of <see cref="TestAccounts"/>.</remarks>
    public async Task LogIn(Status.AuthRequest request)
    {
        await _sides.RunOnServer(request);
        _sides.Load();
    }

    /// <summary>Loads the server's whole profile into the client.</summary>
    public void Reload() => _sides.Load();

    /// <summary>Tells the server's profile that the host has saved it.</summary>
    public Task Save() => _sides.Server.OnProfileSaved();

    /// <summary>Adds items or currencies to the player's inventory.</summary>
    public Task Give(params ItemStack[] stacks) => Play(new TestRequests.Give { stacks = stacks });

    /// <summary>Starts an event or offer, as the client does at the start of the game. Fails if the player can't get it now.</summary>
    public Task StartPromotion(PromoData promotion) =>
        RunOnServer(new Promotions.StartPromo { data = promotion, triggerId = PromoTriggers.OnSessionStart });

    /// <summary>Makes the quests count an action, as if the player had done it several times.</summary>
    public async Task ReportActions(Quests.QuestTrigger action, int times)
    {
        for (int i = 0; i < times; i++)
            await Play(new TestRequests.ReportAction { trigger = action });
    }

    /// <summary>Sends a request without the client's checks, and expects the server to refuse it.</summary>
    /// <returns>The server's error.</returns>
    public async Task<Exception> Refused(RequestBase request)
    {
        var failure = await TrySend(request);
        if (failure == null)
            Assert.Fail($"The server should have refused {request.name}.");
        return failure;
    }

    /// <summary>Sends a request like <see cref="Refused(RequestBase)"/>, and checks the message of the server's error.</summary>
    public async Task Refused(RequestBase request, string error) => Assert.Equal(error, (await Refused(request)).Message);

    /// <summary>Sends a request without the client's checks. If the server refuses it, checks that the stored profile hasn't changed.</summary>
    /// <returns>The server's error, or null if the request succeeded.</returns>
    public async Task<Exception?> TrySend(RequestBase request)
    {
        byte[] before = Stored;
        var failure = await Record.ExceptionAsync(() => _sides.Send(_sides.Prepare(request)));
        if (failure == null)
        {
            Reload();
            return null;
        }
        Assert.Equal(before, Stored);
        // An error ends the connection. The next connection begins with the stored profile.
        _sides.ReloadServer();
        await _sides.RunOnServer(new Status.Ping());
        _sides.Load();
        return failure;
    }

    /// <summary>Runs a request, and compares what the player owns before and afterwards.</summary>
    /// <param name="reward">Returns the expected rewards. Called after the request, because they can depend on its result.</param>
    async Task RunAndCompare(RequestBase request, IEnumerable<ItemStack> price, Func<IEnumerable<ItemStack>> reward)
    {
        var before = Ask(Possessions.Read);
        await (request.allowOfflineExecution ? Play(request) : RunOnServer(request));
        string expected = Possessions.DescribeChanges(price, reward());
        string actual = Possessions.DescribeChanges(before, Ask(Possessions.Read));
        // Assert.Equal would show only a part of a long text.
        Assert.True(expected == actual, $"{request.name} should change this: {expected}\nIt changed this: {actual}");
        AssertSaved(request);
    }

    /// <summary>Checks that the stored profile contains all changes.</summary>
    /// <remarks>If a request doesn't mark a module as changed, the player loses the change at the next start.</remarks>
    void AssertSaved(RequestBase request)
    {
        foreach (var (module, document) in _sides.Server.DumpProfile().Data!)
            Assert.True(document.AsSpan().SequenceEqual(_sides.Server.source[module]), $"{request.name} has changed {module}, but not saved it.");
    }
}
