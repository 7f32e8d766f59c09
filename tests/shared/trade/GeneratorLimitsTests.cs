/*
 * Runs generators, item lookups and shop limits directly on the modules of a TestPlayer, with a
 * configuration that has few items. Such a configuration brings out the edge cases: no item to
 * choose, the same item chosen twice, or a recipe that leads back to itself. Tests with random
 * results repeat over fixed seeds, so a failure can be reproduced. The items are looked up by name
 * with Single, so each name must exist exactly once in the loaded configuration.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the generators of orders and offers when they can choose from hardly any items.</summary>
[Collection(nameof(SmallConfiguration))]
public class GeneratorLimitsTests
{
    [Fact]
    public void OrdersAskOnlyForCropsThatThePlayerCanSow()
    {
        var rye = GameData.All<ItemData>().Single(item => item.name == "rye");
        var generator = OrderBoardConfig.Instance.storageEmptyGenerator;
        using var player = new TestPlayer(level: 5);
        for (int seed = 0; seed < 50; seed++)
        {
            player.Seed(seed);
            Assert.DoesNotContain(generator.TryGenerateOrder(player.Module<Orderboard>())!.required, stack => stack.item == rye);
        }

        // At level 0 the generator must return null, not an order without items.
        player.Module<Inventory>().level = 0;
        Assert.Null(generator.TryGenerateOrder(player.Module<Orderboard>()));
    }

    [Fact]
    public void GeneratorsCreateNoEmptyOrders()
    {
        using var player = new TestPlayer(level: 5).AddItem("plank", 18);
        var board = player.Module<Orderboard>();

        Assert.Null(new StorageFullOrderGenerator { MaxOrders = 1, MaxDailyOrdersCreated = 1, MaxDailyOrdersCompleted = 1, ContainersRange = new(0, 1) }
            .TryGenerateOrder(board));
        Assert.Null(new WelcomeBackGenerator { ordersConfig = [new() { complexityMultiplier = 1 }] }.TryGenerateOrder(board));
    }

    /// <summary>
    /// Complexity normally decides the amount, but a zero must still give 1, since an order for 0
    /// items would be free.
    /// </summary>
    [Fact]
    public void OrderAsksForOneItemIfItsComplexityIsZero()
    {
        using var player = new TestPlayer();
        Assert.Equal(1, OrderBoardConfig.Instance.defaultGenerator.GetAmount([], Fix64.Zero, level: 5, hardcore: false));
    }

    /// <summary>Code that checks whether the player has enough items looks at each stack separately, so no item may appear twice.</summary>
    [Fact]
    public void OrderForANewFactoryContainsNoItemTwice()
    {
        using var player = new TestPlayer(level: 5);
        var wheat = GameData.All<ItemData>().Single(item => item.name == "wheat");
        var generator = new BuildFactoryGenerator { maxItemsInOrder = 3, maxItemCountInOrder = [5] };
        for (int seed = 0; seed < 50; seed++)
        {
            player.Seed(seed);
            // The pool holds only wheat, though an order may have up to three items. Wheat must
            // come first, and further places may not be filled with it again.
            var required = generator.GenerateOrderWithItemFromPool([new(new(), wheat, 0)]).required;
            Assert.Equal(wheat, required[0].item);
            Assert.Distinct(required.Select(stack => stack.itemId));
        }
    }

    [Fact]
    public void LargeMarketIsFilledWithFewDifferentItems()
    {
        using var player = new TestPlayer(level: 1);
        var market = player.Module<Market>();
        market.slots = new MarketOffer[100];
        var context = new MarketGenerationContext(market, newSlot: false);
        // Asks for one offer per slot, 100 in all. A generator that gives up when its few items
        // are used would return null here.
        Assert.All(market.slots, _ => Assert.NotNull(MarketData.Instance.defaultGenerator.TryGenerateOffer(context)));
    }

    [Fact]
    public void RecipeThatNeedsItsOwnProductCausesNoEndlessLoop()
    {
        using var player = new TestPlayer(level: 5);
        var yeast = GameData.All<ItemData>().Single(item => item.name == "yeast");
        // Count walks through the whole result, so a recipe that is expanded without end would
        // hang here.
        Assert.InRange(ItemsMap.Instance.GetComponents(ItemStack.Item(yeast, 1)).Count(), 1, 4);
    }

    [Fact]
    public void ShopAcceptsMoreBuildingsThanItsLimit()
    {
        using var player = new TestPlayer(level: 5);
        var coop = GameData.All<ProductionBuildingData>().Single(building => building.name == "coop");
        var offer = new ShopEntityItemData { entityDataVariant = new(coop) };
        // The player has 3 coops although the limit is 1. CurrentLimit follows the number owned
        // and becomes 3, so it isn't below Current.
        Assert.Equal((3, 1, 3), (offer.Current, offer.Limit, offer.CurrentLimit));
    }
}
