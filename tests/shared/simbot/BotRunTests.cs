using Corvane.Contracts;
using Corvane.Modules;
using Source.Bot;

namespace Corvane.Tests;

/// <summary>Checks the bot, which simulates players, with the game's own content.</summary>
public sealed class BotRunTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("bot").FullName;

    public void Dispose()
    {
        Profile.current = null;
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The bot plays with a new player and with an advanced one. Together, both runs must use every kind of request that the bot can send.</summary>
    [Fact]
    public void BotUsesEveryRequestThatItCanSend()
    {
        TestServices.Use<ITLEScheduler>(new TLESchedulerStub(_folder));
        BotModuleExtend.Clear();
        var config = new CorvaneSimulationTest { random = new(1), maxDuration = Duration.Days(20) };
        Play(config);
        Play(config, PrepareAdvancedPlayer);
        var all = GetAllRequests(config);
        // The bot finds its actions by reflection, and would play on if it lost some. Increase this number when you add an action.
        Assert.Equal(49, all.Count);
        Assert.Equal("", string.Join(", ", all.Except(BotModuleExtend.GetRequests().Keys)));
    }

    /// <summary>Developers continue to play on the farm that the bot leaves, and can't click a building under another one.</summary>
    [Fact]
    public void BuildingsOnTheBotsFarmDoNotOverlap()
    {
        _ = new SimulationTestProfile(Timestamp.Now); // Becomes the current profile.
        Inventory.Instance.level = 50; // New trees immediately grow their fruit, which requires its level.
        var map = PlayerMap.Instance;
        foreach (var building in GameData.All<ProductionBuildingData>())
            for (int i = 0; i < 3; i++)
                map.Spawn(building, 0, 1, flip: false, spawnBuilt: true);
        BotRun.ArrangeFarm();

        var taken = map.objects.Values
            .SelectMany(entity => new RectInt((int)entity.x, (int)entity.y, (int)entity.data!.sizeX, (int)entity.data.sizeY).Cells)
            .ToList();
        Assert.Distinct(taken);
        Assert.All(taken, cell => Assert.True(Expansions.Instance.opened[GlobalConfigs.Instance.homeScene.ExpansionByCell[cell]]));
    }

    /// <summary>Prepares the current player in such a way that the bot also does what new players can't do yet or rarely need.</summary>
    static void PrepareAdvancedPlayer()
    {
        // At this level, the town has the port, the pier and the sorting yard, and islands are for sale.
        GrownTown.Build(level: 26);
        GrownTown.AddUsualUpgrades(storage: 1000);
        Cargoport.Instance.Validate(reconnecting: false); // Brings the ships.
        Hydroplanes.Instance.boughtIslands = null; // The town already has every island for sale, but the bot must buy them itself.

        // Pays for ships, planes, islands and upgrades, so that the bot gets to all of them within the simulated time.
        foreach (var item in GameData.All<ItemData>())
            Inventory.Instance.Award([new(StackType.Item, 25, item.itemId)], checkStorage: false, TransactionSource.Cheat);
        Inventory.Instance.Award([ItemStack.Money(1_000_000), ItemStack.Cash(5000)], checkStorage: false, TransactionSource.Cheat);

        // The bot shuffles the tiles of a puzzle only if it can't remove any. That is rare, so both puzzles begin like that.
        Blast.Instance.Validate(reconnecting: false); // Creates the puzzle of the sorting yard.
        Block(Blast.Instance.level!);
        Block(((BlastEventPromoProgress)Promotions.Instance.simulationPromoProgress!).blastLevel!);
    }

    /// <summary>Starts a puzzle level on which no two equal tiles touch, so that the player can't remove any.</summary>
    static void Block(BlastLevel level)
    {
        var size = level.data.field.fieldSize;
        var board = new BlastTile[size.x, size.y];
        for (int x = 0; x < size.x; x++)
            for (int y = 0; y < size.y; y++)
                board[x, y] = new(level.tiles[(x + y) % 2], FileId.None, 0);
        level.Start(board);
    }

    /// <summary>Simulates a player for the whole duration of the configuration.</summary>
    /// <param name="config">The configuration.</param>
    /// <param name="prepare">Changes the new player before the first session.</param>
    static void Play(CorvaneSimulationTest config, Action? prepare = null)
    {
        var run = config.Create(new SimulationTestProfile(Timestamp.Now));
        Promotions_Bot.StartEvent(GameData.All<BlastEventData>().First());
        prepare?.Invoke();
        while (!run.Timeout)
            run.NewSession();
    }

    /// <summary>Returns the names of all requests that the bot can send. Each is the last type argument of <see cref="BotModule{T}.BotRequest{TR}"/>.</summary>
    static List<string> GetAllRequests(CorvaneSimulationTest config)
    {
        // This simulation never runs, so its actions need no context.
        var simulation = new SimulationTest<CorvaneRequestContext>(config, _ => null!, new(Timestamp.Now));
        return [.. simulation.PossibleRequests.Select(action => action.GetType().BaseType!.GenericTypeArguments[^1].FullName!)];
    }
}
