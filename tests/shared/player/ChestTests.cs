using Corvane.Modules;

namespace Corvane.Tests;

[Collection(nameof(SmallConfiguration))]
public class ChestTests
{
    [Fact]
    public void FarmChestGivesOnlyItemsThatTheFarmCanMake()
    {
        var chest = GameData.All<FarmChest>().Single();
        Assert.Empty(chest.PossibleReward);

        using var player = new TestPlayer(level: 1);
        Assert.Equal(["bread", "corn", "wheat"], chest.PossibleReward.Select(stack => stack.item?.name).OfType<string>().Order());
    }

    [Fact]
    public void CargoChestIgnoresRowsWithUnmetRequirements()
    {
        using var player = new TestPlayer(level: 3);
        var useless = new BasicPrerequisites { level = 20 };
        var chest = new CargoportChest
        {
            block = new()
            {
                items =
                [
                    new() { weight = 1000, item = ItemStack.Cash(9), preRequisites = useless },
                    new() { weight = 1, item = ItemStack.Money(5), preRequisites = new() },
                    new() { weight = 1, item = ItemStack.Cash(1), preRequisites = new() },
                ],
            },
        };
        // The player's level is too low for the first item. Random numbers from 0 to 100 give the diamond, from 101 to 199 the coins.
        player.SetNextRandom(150);
        Assert.Equal([ItemStack.Money(5)], chest.Drop());
        player.SetNextRandom(50);
        Assert.Equal([ItemStack.Cash(1)], chest.Drop());
    }

    [Fact]
    public void CargoChestIsNeverEmpty()
    {
        using var player = new TestPlayer();
        var crate = ItemStack.Chest(GameData.All<DropTableSimple>().Single(), 1);
        var locked = new BasicPrerequisites { level = 20 };
        var chest = new CargoportChest { block = new() { items = [new() { weight = 1, item = crate, preRequisites = locked }] } };
        // The crate only sometimes contains what the order needs.
        player.Module<Orderboard>().orders = [new() { required = [ItemStack.Money(5)] }];
        for (int seed = 0; seed < 20; seed++)
        {
            player.Seed(seed);
            Assert.Equal([crate], chest.Drop());
        }
    }
}
