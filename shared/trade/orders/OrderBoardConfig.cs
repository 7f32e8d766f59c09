namespace Corvane;

/// <summary>The order board: its size, its pauses, and a generator for each kind of order.</summary>
public class OrderBoardConfig : GameItemSingleton<OrderBoardConfig>
{
    /// <summary>The player level from which orders can be removed.</summary>
    public int cancellableLevel;

    /// <summary>After the very first order.</summary>
    public Duration firstCooldown;

    /// <summary>After any later order.</summary>
    public Duration collectCooldown;

    public LevelDependency ordersCountByLevel;

    /// <summary>Seconds.</summary>
    public LevelDependency removeCooldownByLevel;

    public LevelDependency maxOrderComplexityByLevel;
    public DefaultOrderGenerator defaultGenerator = new();
    public SimpleOrderGenerator simpleGenerator = new();
    public FirstOrderGenerator firstOrdersGenerator = new();
    public WelcomeBackGenerator welcomeBackGenerator = new();
    public BuildFactoryGenerator buildFactoryGenerator = new();
    public HardcoreOrderGenerator hardcoreGenerator = new();
    public StorageFullOrderGenerator storageFullGenerator = new();
    public StorageEmptyOrderGenerator storageEmptyGenerator = new();
    public DeleteMeOrderGenerator deleteMeGenerator = new();
    public CharacterData firstOrderCharacter = null!;

    /// <summary>Shown with the very first order in place of the character's own line.</summary>
    [KeyGeneration("[type].[fieldName]")]
    public Lkey firstOrderMessage = new();

    /// <summary>In the order in which the board asks them. The last one always has an order.</summary>
    public IEnumerable<OrderBoardGenerator> Generators =>
    [
        deleteMeGenerator,
        simpleGenerator,
        firstOrdersGenerator,
        welcomeBackGenerator,
        storageFullGenerator,
        buildFactoryGenerator,
        storageEmptyGenerator,
        hardcoreGenerator,
        defaultGenerator,
    ];

    /// <summary>Without the scripted ones.</summary>
    public IEnumerable<OrderBoardGenerator> RandomGenerators => Generators.Where(generator => generator.IsRandom);

    /// <summary>The most that one order may ask for at a player level.</summary>
    public float GetMaxComplexity(int level) => maxOrderComplexityByLevel.GetAtLevel(level);
}
