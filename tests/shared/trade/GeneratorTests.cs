/*
 * Runs the generators behind chests, customer orders and market offers with a fixed level and
 * seed, and compares the result as text with an expected line. Each test first creates a
 * TestPlayer, then picks one generator from the game's configuration, runs it and turns the item
 * stacks into text with Describe and Name. The expected lines therefore depend on the
 * configuration data, on the order in which random numbers are drawn and on the order of the
 * stacks. A change to any of these can break a row even if the new result is just as playable.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that the player's state and random numbers alone determine orders, offers and chests.</summary>
/// <remarks>Client and server must generate the same ones, and so must different versions of the game.</remarks>
[Collection(nameof(SmallConfiguration))]
public class GeneratorTests
{
    [Theory]
    [InlineData("crate", 1, "money:5 plank:1")]
    [InlineData("crate", 2, "money:5")]
    [InlineData("chest", 1, "money:50 plank:2")]
    [InlineData("chest", 2, "money:80 plank:1")]
    [InlineData("harvest", 1, "wheat:8 money:50")]
    [InlineData("harvest", 2, "bread:2 money:50")]
    public void ChestContentDependsOnlyOnStateAndSeed(string name, int seed, string content)
    {
        // Drop takes no player, yet the same table gives different content for seeds 1 and 2. The
        // player must therefore exist before the drop and stay alive until the test ends.
        using var player = new TestPlayer(level: 5, seed);
        // Single throws if no table or more than one has this name, so a renamed table fails here
        // and not with a wrong text.
        Assert.Equal(content, Describe(GameData.All<DropTable>().Single(chest => chest.name == name).Drop()));
    }

    [Theory]
    [InlineData(OrderBoardGeneratorType.Default, 1, 1, "egg:3 for money:30 exp:8")]
    [InlineData(OrderBoardGeneratorType.Default, 5, 1, "milk:1 corn:1 wheat:1 for money:19 exp:5")]
    [InlineData(OrderBoardGeneratorType.Default, 9, 2, "cake:1 bread:1 for money:63 exp:11")]
    [InlineData(OrderBoardGeneratorType.Simple, 5, 1, "corn:2 bread:2 wheat:2 for money:45 exp:10")]
    [InlineData(OrderBoardGeneratorType.First, 5, 1, "bread:1 egg:2 for money:30 exp:10")]
    [InlineData(OrderBoardGeneratorType.Welcome, 5, 1, "egg:2 bread:2 for money:48 exp:12")]
    [InlineData(OrderBoardGeneratorType.Factory, 5, 1, "bread:3 milk:3 for money:73 exp:20")]
    [InlineData(OrderBoardGeneratorType.Hardcore, 9, 1, "cake:3 for money:150 exp:21")]
    [InlineData(OrderBoardGeneratorType.StorageEmpty, 5, 1, "corn:1 wheat:1 for money:8 exp:2")]
    [InlineData(OrderBoardGeneratorType.StorageFull, 5, 1, "wheat:3 corn:3 for money:26 exp:5")]
    public void OrderDependsOnlyOnStateAndSeed(OrderBoardGeneratorType type, int level, int seed, string order)
    {
        using var player = new TestPlayer(level, seed);
        // The inventory is part of the state that the generator reads, so the planks must be there
        // before the order is made. The other types start with the items that a new TestPlayer
        // has.
        if (type == OrderBoardGeneratorType.StorageFull)
            player.AddItem("plank", 18);
        var generator = OrderBoardConfig.Instance.Generators.Single(generator => generator.Type == type);
        var made = generator.TryGenerateOrder(player.Module<Orderboard>());
        // A generator may give no order. That becomes an empty text, which matches none of the
        // rows, so the test fails with a readable difference and not with a null reference.
        Assert.Equal(order, made is null ? "" : $"{Describe(made.required)} for {Describe(made.award)}");
    }

    [Theory]
    [InlineData(MarketGeneratorType.Default, 1, "bread:1 for money:15, milk:5 for money:62, egg:2 for money:20, egg:3 for money:24")]
    [InlineData(MarketGeneratorType.Default, 2, "cake:1 for money:46, corn:4 for money:20, egg:2 for money:29, bread:1 for money:11")]
    [InlineData(MarketGeneratorType.Special, 1, "corn:12 for cash:7, wheat:12 for cash:6")]
    [InlineData(MarketGeneratorType.Material, 2, "plank:4 for money:253")]
    public void MarketOffersDependOnlyOnStateAndSeed(MarketGeneratorType type, int seed, string offers)
    {
        using var player = new TestPlayer(level: 5, seed);
        var market = player.Module<Market>();
        // Four empty slots replace whatever the new player's market held, and must be set before
        // the context is made from the market.
        market.slots = new MarketOffer[4];
        var context = new MarketGenerationContext(market, newSlot: false);
        var generator = MarketData.Instance.Generators.Single(generator => generator.Type == type);
        // Four attempts are made, and those that return null are left out. The Material row
        // expects a single offer, so three of its attempts give nothing. The query is lazy and
        // runs once, inside the assertion; running it again would draw more random numbers.
        var made = Enumerable.Range(0, 4).Select(_ => generator.TryGenerateOffer(context)).OfType<MarketOffer>();
        Assert.Equal(offers, string.Join(", ", made.Select(offer => $"{Describe(offer.reward)} for {Describe(offer.cost)}")));
    }

    /// <summary>
    /// Keeps the order of the stacks: 30 money followed by 8 experience becomes "money:30 exp:8".
    /// </summary>
    static string Describe(IEnumerable<ItemStack> stacks) => string.Join(' ', stacks.ToArray().Select(stack => $"{Name(stack)}:{stack.amount}"));

    /// <summary>
    /// Currencies are named after their enum value, in lower case regardless of the machine's
    /// culture. Any type other than currency and experience is looked up as an item, which must
    /// exist in the game data.
    /// </summary>
    static string Name(ItemStack stack) => stack.stackType switch
    {
        StackType.Currency => ((CurrencyType)stack.index).ToString().ToLowerInvariant(),
        StackType.Experience => "exp",
        _ => GameData.Get<GameItem>(stack.itemId)!.name,
    };
}
