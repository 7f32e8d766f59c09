/*
 * Sends 150 random trades per seed and checks after each one that the player's wallet is worth no
 * more than before. Trade picks a request that fits the player's level and buildings, and Worth
 * reduces the inventory to one number in diamonds. Both read the current modules, so they run
 * inside player.Ask. A refused trade isn't a failure; it only doesn't count towards the required
 * minimum.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that no purchase, sale, speedup or removal of an order makes a profit. The trades are chosen at random.</summary>
public class FairTradeTests
{
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public async Task BuyingAndSellingNeverMakesAProfit(int seed)
    {
        var simulatedPlayer = await SimulatedPlayer.Start();
        await simulatedPlayer.PlayToLevel(7, Duration.Days(2));
        var player = simulatedPlayer.Game;
        await player.Give(ItemStack.Cash(500), ItemStack.Money(5000));
        var random = new Random(seed);
        int trades = 0;

        for (int i = 0; i < 150; i++)
        {
            double before = player.Ask(Worth);
            var request = player.Ask(() => Trade(random));
            if (await player.TrySend(request) == null)
                trades++;
            Assert.True(player.Ask(Worth) <= before + .001, $"{request.module}.{request.name} made a profit");
        }
        // Without this minimum the test would also pass if the game refused every request.
        Assert.True(trades > 30, $"Only {trades} trades were possible");
    }

    /// <summary>Returns the value of everything in the wallet, in diamonds: items at their selling price, coins at their purchase price.</summary>
    static double Worth()
    {
        var wallet = Inventory.InstanceReadonly;
        double goods = wallet.GetItems<ItemData>().Sum(stack => (double)stack.amount * stack.item!.moneyCount);
        // With 2 diamonds, 100 coins and goods that sell for 50 coins, this is 2 plus 150 times
        // the diamond price of a coin.
        return wallet.cash + (wallet.money + goods) * GlobalConfigs.Instance.currencyCashCost[CurrencyType.Money];
    }

    static RequestBase Trade(Random random)
    {
        var goods = ItemsMap.Instance.GetProducibleItems(Inventory.InstanceReadonly.level);
        var item = goods[random.Next(goods.Length)];
        int amount = random.Next(1, 30);
        int index = random.Next(4);
        var building = Recipes.InstanceReadonly.buildings.Keys.ElementAt(random.Next(Recipes.InstanceReadonly.buildings.Count));
        // The upper bounds of Next are exclusive, so the last case sends from -1 to 27 diamonds. A
        // value of -1 pays with compost instead.
        return random.Next(8) switch
        {
            0 => new Inventory.Buy { stacks = [ItemStack.Item(item, amount)] },
            1 => new Inventory.Buy { stacks = [ItemStack.Money(amount * 10)] },
            2 or 3 => new Inventory.SellItems { item = item, amount = amount },
            4 => new Market.BuyOffer { index = index },
            5 => new Orderboard.RemoveOrderRequest { orderId = index },
            6 => new Orderboard.SpeedupOrderRequest { orderId = index, cash = amount },
            _ => new Recipes.SpeedupRecipe { building = building, cash = amount - 2 },
        };
    }
}
