using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks what chests give, with the few items and chests of <see cref="SmallConfiguration"/>.</summary>
[Collection(nameof(SmallConfiguration))]
public class ChestTests
{
    /// <summary>The chest gives crops and factory products. At level 1, players can make bread, corn and wheat, but not rye and cake.</summary>
    [Fact]
    public void FarmChestGivesOnlyItemsThatTheFarmCanMake()
    {
        using var player = new TestPlayer(level: 1);
        var chest = GameData.All<FarmChest>().Single();
        Assert.Equal(["bread", "corn", "wheat"], chest.PossibleReward.Select(stack => stack.item?.name).OfType<string>().Order());
    }

    /// <summary>The contents depend on the player's level. The check of the game's content reads them without a player, and must not fail.</summary>
    [Fact]
    public void FarmChestIsEmptyWithoutAPlayer() => Assert.Empty(GameData.All<FarmChest>().Single().PossibleReward);

    [Fact]
    public void CargoChestIgnoresRowsWithUnmetRequirements()
    {
        using var player = new TestPlayer(level: 3);
        var locked = new BasicPrerequisites { level = 20 };
        var chest = new CargoportChest
        {
            block = new()
            {
                items =
                [
                    new() { weight = 1000, item = ItemStack.Cash(9), preRequisites = locked },
                    new() { weight = 1, item = ItemStack.Money(5), preRequisites = new() },
                    new() { weight = 1, item = ItemStack.Cash(1), preRequisites = new() },
                ],
            },
        };
        // Because of its weight, the locked row would be drawn almost every time.
        ItemStack[] drawn = [.. Enumerable.Range(0, 50).SelectMany(_ => chest.Drop())];
        Assert.Equal([ItemStack.Cash(1), ItemStack.Money(5)], drawn.Distinct().OrderBy(stack => stack.amount));
    }

    /// <summary>The chest draws from the stacks that are unlocked or needed. If there are none, it draws from all.</summary>
    [Fact]
    public void CargoChestIsNeverEmpty()
    {
        using var player = new TestPlayer();
        var crate = ItemStack.Chest(GameData.All<DropTableSimple>().Single(), 1);
        var locked = new BasicPrerequisites { level = 20 };
        var chest = new CargoportChest { block = new() { items = [new() { weight = 1, item = crate, preRequisites = locked }] } };
        // The crate contains either 1 coin or 5, at random. So the order needs the crate only with some of the seeds.
        player.Module<Orderboard>().orders = [new() { required = [ItemStack.Money(5)] }];
        for (int seed = 0; seed < 20; seed++)
        {
            player.Seed(seed);
            Assert.Equal([crate], chest.Drop());
        }
    }
}
