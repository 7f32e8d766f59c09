using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays the whole game automatically: always sends the first request that is possible and useful, and waits if there is none.</summary>
/// <remarks>If the client predicts a request, the server must get the same result.</remarks>
sealed class SimulatedPlayer
{
    /// <summary>The maximum number of requests that the player sends without waiting in between. About 50 are normal.</summary>
    const int MostActions = 1000;

    /// <summary>How long the player waits before looking again whether something is possible.</summary>
    static readonly Duration Patience = Duration.Minutes(3);

    /// <summary>The duration of an action during a visit, and of a look around if none is possible.</summary>
    static readonly Duration Touch = Duration.Seconds(9);

    /// <summary>The duration of a step of production during a visit. Players sow and harvest several fields with one movement.</summary>
    static readonly Duration Sweep = Duration.Seconds(1);

    readonly GamePlayer _game;

    /// <summary>Everything that the player can do, with the most important first. Each returns a request, or null if it isn't possible or useful now.</summary>
    readonly Func<RequestBase?>[] _actions;

    SimulatedPlayer(GamePlayer game, bool grows)
    {
        _game = game;
        var farm = new SimulatedPlayerFarm();
        var town = new SimulatedPlayerTown();
        var trade = new SimulatedPlayerTrade(farm.Wants);
        _actions =
        [
            // Levels, chests, events and tales bring rewards.
            grows ? town.TakeLevel : () => null, town.OpenChest, new SimulatedPlayerEvents().PlayTownWeek, new SimulatedPlayerTales().PlayTale,
            // Deliveries bring coins and make room in the barn for the next harvest.
            trade.HandInOrder, trade.ServePort, trade.ServePier, trade.ServeBureau,
            farm.Collect, farm.ChopTree,
            // Coins are spent on growth first, and what is left on goods and production.
            town.FinishBuilding, town.BuildCity, town.OpenDistrict, town.BuyBuilding, town.OpenLand, town.Improve,
            trade.Buy, farm.Produce,
            // These help if nothing else is possible.
            trade.MakeRoom, trade.ThrowAwayOrder,
        ];
    }

    /// <summary>How many requests of each kind have been sent, by their names.</summary>
    public SortedDictionary<string, int> RequestCounts { get; } = new(StringComparer.Ordinal);

    public GamePlayer Game => _game;

    public Inventory Inventory => _game.Inventory;

    /// <param name="stored">The stored profile with which to continue, or null for a new player.</param>
    /// <param name="time">The time at which the player begins. By default, the time in the stored profile, or the current time for a new player.</param>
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

    /// <summary>Visits the game a few times a day, like a real player, until a level is reached. Fails if that takes too long.</summary>
    /// <param name="length">The duration of each visit.</param>
    /// <param name="mostDays">The number of days after which the player must have reached the level.</param>
    /// <returns>How many days that took, including fractions of a day.</returns>
    public async Task<double> VisitUntilLevel(int level, int visitsPerDay, Duration length, double mostDays)
    {
        var start = _game.Ask(() => Timestamp.Now);
        for (int visit = 1; ; visit++)
        {
            await Visit(length, until: () => Inventory.level >= level);
            double day = _game.Ask(() => Timestamp.Now - start) / Duration.Days(1);
            if (Inventory.level >= level)
                return day;
            Assert.True(day < mostDays, $"The player is still at level {Inventory.level} after {day:0.0} days: {Describe()}");
            Rest(visit, visitsPerDay, length);
        }
    }

    /// <summary>Plays for a while at the speed of a real player.</summary>
    /// <param name="length">The duration of the visit.</param>
    /// <param name="until">If not null, the visit ends as soon as this returns true.</param>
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

    /// <summary>Waits until the next visit. The visits of a day are spread over sixteen hours, and the night lasts eight.</summary>
    /// <param name="visit">The number of the last visit, counted from 1.</param>
    /// <param name="length">The duration of the last visit.</param>
    public void Rest(int visit, int visitsPerDay, Duration length)
    {
        var interval = Duration.Hours(16) * (1f / visitsPerDay);
        bool wasLastOfDay = visit % visitsPerDay == 0;
        var night = wasLastOfDay ? Duration.Hours(8) : Duration.Zero;
        _game.Wait(interval - length + night);
    }

    /// <summary>Describes what the player has and has done so far, for the messages of failed tests.</summary>
    public string Describe() => _game.Ask(() =>
    {
        var orders = Orderboard.InstanceReadonly.orders.Select(order =>
            string.Join(" ", (order?.required ?? []).Select(stack => $"{stack.item?.name}:{stack.amount}")));
        var requests = RequestCounts.Select(entry => $"{entry.Key} {entry.Value}");
        return $"experience {Inventory.experience}/{Inventory.MaxExperienceAtCurrentLevel}, money {Inventory.money}, cash {Inventory.cash}, "
            + $"barn {Inventory.storage}/{Inventory.storageLimit}, people {PlayerCity.InstanceReadonly.population}, "
            + $"orders [{string.Join("; ", orders)}], did {string.Join(", ", requests)}";
    });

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
