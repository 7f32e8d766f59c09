namespace Corvane;

/// <summary>The settings of the order board: its size, its cooldowns, and a generator for each type of order.</summary>
public class OrderBoardConfig : GameItemSingleton<OrderBoardConfig>
{
    /// <summary>The player's level from which orders can be removed.</summary>
    public int cancellableLevel;

    /// <summary>The cooldown after the very first order. The player can't complete another order before it ends.</summary>
    public Duration firstCooldown;

    /// <summary>The cooldown after each order except the first. The player can't complete another order before it ends.</summary>
    public Duration collectCooldown;

    /// <summary>The number of orders on the board at the same time.</summary>
    public LevelDependency ordersCountByLevel;

    /// <summary>The cooldown after the player removes an order, in seconds.</summary>
    public LevelDependency removeCooldownByLevel;

    /// <summary>The maximum complexity of an order: the effort for each of its items (<see cref="ItemData.complexity"/>), multiplied by the amounts.</summary>
    public LevelDependency maxOrderComplexityByLevel;

    // The generators. The property Generators says what each is for.
    public DefaultOrderGenerator defaultGenerator = new();
    public SimpleOrderGenerator simpleGenerator = new();
    public FirstOrderGenerator firstOrdersGenerator = new();
    public WelcomeBackGenerator welcomeBackGenerator = new();
    public BuildFactoryGenerator buildFactoryGenerator = new();
    public HardcoreOrderGenerator hardcoreGenerator = new();
    public StorageFullOrderGenerator storageFullGenerator = new();
    public StorageEmptyOrderGenerator storageEmptyGenerator = new();
    public DeleteMeOrderGenerator deleteMeGenerator = new();

    /// <summary>The character who gives the player the first order.</summary>
    public CharacterData firstOrderCharacter = null!;

    /// <summary>The text that the character says with the player's first order, instead of one of the character's own texts.</summary>
    [KeyGeneration("[type].[fieldName]")]
    public Lkey firstOrderMessage = new();

    /// <summary>All generators, in the order in which the board asks them for an order.</summary>
    /// <remarks>The board uses the first order that it gets. So generators for special situations come before those for ordinary orders.</remarks>
    public IEnumerable<OrderBoardGenerator> Generators =>
    [
        deleteMeGenerator, // An order with which a tutorial teaches the player to remove orders.
        simpleGenerator, // Easy orders at low levels, one at a time.
        firstOrdersGenerator, // Predefined orders for new players.
        welcomeBackGenerator, // Orders for new players, and for those who return after a long absence.
        storageFullGenerator, // Large orders of crops while the barn is nearly full.
        buildFactoryGenerator, // Orders for products of factories that the player should build.
        storageEmptyGenerator, // Small orders of crops while the barn has much room.
        hardcoreGenerator, // Harder orders for players who have completed many orders today.
        defaultGenerator, // Ordinary orders. This generator always has one.
    ];

    /// <summary>The generators without those for predefined orders.</summary>
    public IEnumerable<OrderBoardGenerator> RandomGenerators => Generators.Where(generator => generator.IsRandom);

    /// <summary>Returns the maximum complexity of an order at a player's level.</summary>
    public float GetMaxComplexity(int level) => maxOrderComplexityByLevel.GetAtLevel(level);
}
