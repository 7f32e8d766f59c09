using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays the whole game automatically: always sends the first request that is possible and useful, and waits if there is none.</summary>
/// <remarks>If the client predicts a request, the server must get the same result.</remarks>
sealed class SimulatedPlayer
{
    /// <summary>The maximum number of requests that the player sends without waiting in between. About 50 are normal.</summary>
    const int MostActions = 1000;

    static readonly Duration Patience = Duration.Minutes(3);
    static readonly Duration Touch = Duration.Seconds(9);
    static readonly Duration Sweep = Duration.Seconds(1);

    readonly GamePlayer _game;
    readonly Func<RequestBase?>[] _actions;

    SimulatedPlayer(GamePlayer game, bool grows)
    {
        _game = game;
        var farm = new SimulatedPlayerFarm();
        var town = new SimulatedPlayerTown();
        var trade = new SimulatedPlayerTrade(farm.Wants);
        _actions =
        [
            grows ? town.TakeLevel : () => null, town.OpenChest, new SimulatedPlayerEvents().PlayTownWeek, new SimulatedPlayerTales().PlayTale,
            trade.HandInOrder, trade.ServePort, trade.ServePier, trade.ServeBureau,
            farm.Collect, farm.ChopTree, town.FinishBuilding, town.BuildCity, town.OpenDistrict, town.BuyBuilding, town.OpenLand,
            town.Improve,
            trade.Buy, farm.Produce, trade.MakeRoom, trade.ThrowAwayOrder,
        ];
    }

    /// <summary>How many requests of each kind have been sent, by their names.</summary>
    public SortedDictionary<string, int> RequestCounts { get; } = new(StringComparer.Ordinal);

    public GamePlayer Game => _game;

    public Inventory Inventory => _game.Inventory;

    /// <param name="stored">The stored profile with which to continue, or null for a new player.</param>
    /// <param name="time">The time at which the player begins. By default, the current time.</param>
    /// <param name="grows">Whether the player rises to new levels.</param>
    public static async Task<SimulatedPlayer> Start(byte[]? stored = null, Timestamp time = default, bool grows = true)
    {
        var game = await GamePlayer.Create(stored);
        if (!time.IsNull)
            game.MoveTo(time);
        return new(game, grows);
    }

    /// <summary>Plays until the player has reached a level. Fails if that takes longer than the limit, in game time.</summary>
    public Task PlayToLevel(int level, Duration limit) => PlayUntil(() => Inventory.level >= level, limit);

    /// <summary>Plays until a condition is met. Fails if that takes longer than the limit, in game time.</summary>
    public async Task PlayUntil(Func<bool> reached, Duration limit)
    {
        var end = _game.Ask(() => Timestamp.Now) + limit;
        for (int actions = 0; !reached(); actions++)
        {
            // Mistakes in the rules can make an action possible again and again.
            if (actions == MostActions)
                Assert.Fail($"The player never stops to wait: {Describe()}");
            if (_game.Ask(NextAction) is { } action)
            {
                await Do(action);
                continue;
            }
            if (_game.Ask(() => end.Passed))
                Assert.Fail($"The player is still at level {Inventory.level} after the time limit: {Describe()}");
            _game.Wait(Patience);
            actions = 0;
        }
    }

    /// <summary>Plays a few sessions a day, like a real player, until a level is reached. Fails if that takes more than <paramref name="mostDays"/>.</summary>
    /// <returns>How many days that took, including fractions of a day.</returns>
    public async Task<double> PlaySessionsToLevel(int level, int sessionsPerDay, Duration length, double mostDays)
    {
        var start = _game.Ask(() => Timestamp.Now);
        for (int session = 1; ; session++)
        {
            await Visit(length, until: () => Inventory.level >= level);
            double day = _game.Ask(() => Timestamp.Now - start) / Duration.Days(1);
            if (Inventory.level >= level)
                return day;
            Assert.True(day < mostDays, $"The player is still at level {Inventory.level} after {day:0.0} days: {Describe()}");
            Rest(session, sessionsPerDay, length);
        }
    }

    /// <summary>Plays one session at the speed of a real player: one second for each step of production, several for everything else.</summary>
    /// <param name="length">The duration of the session.</param>
    /// <param name="until">If not null, the session ends as soon as this returns true.</param>
    public async Task Visit(Duration length, Func<bool>? until = null)
    {
        var end = _game.Ask(() => Timestamp.Now) + length;
        while (!_game.Ask(() => end.Passed) && until?.Invoke() != true)
        {
            var action = _game.Ask(NextAction);
            if (action != null)
                await Do(action);
            _game.Wait(action?.module is nameof(Recipes) ? Sweep : Touch);
        }
    }

    /// <summary>Waits until the next session. The sessions of a day are spread over sixteen hours.</summary>
    public void Rest(int visit, int visitsPerDay, Duration length) =>
        _game.Wait(Duration.Hours(16) * (1f / visitsPerDay) - length + (visit % visitsPerDay == 0 ? Duration.Hours(8) : Duration.Zero));

    public string Describe() => _game.Ask(() =>
        $"experience {Inventory.experience}/{Inventory.MaxExperienceAtCurrentLevel}, money {Inventory.money}, cash {Inventory.cash}, "
        + $"barn {Inventory.storage}/{Inventory.storageLimit}, people {PlayerCity.InstanceReadonly.population}, "
        + $"orders [{string.Join("; ", Orderboard.InstanceReadonly.orders.Select(order =>
            string.Join(" ", (order?.required ?? []).Select(stack => $"{stack.item?.name}:{stack.amount}"))))}], "
        + $"did {string.Join(", ", RequestCounts.Select(entry => $"{entry.Key} {entry.Value}"))}");

    RequestBase? NextAction()
    {
        foreach (var next in _actions)
            if (next() is { } action)
                return action;
        return null;
    }

    async Task Do(RequestBase action)
    {
        string name = $"{action.module}.{action.name}";
        RequestCounts[name] = RequestCounts.GetValueOrDefault(name) + 1;
        await (action.allowOfflineExecution ? _game.Play(action) : _game.RunOnServer(action));
        AssertNothingNegative();
    }

    void AssertNothingNegative()
    {
        Assert.True(Inventory.storage >= 0 && Inventory.experience >= 0);
        Assert.All(Inventory.items, item => Assert.True(item.Value >= 0, item.Key.name));
        Assert.True(Inventory.money >= 0 && Inventory.cash >= 0);
    }
}
