/*
 * Buys every upgrade of one factory and checks what this changes: the size of its shelf, the
 * duration of recipes and the income from orders. Each test creates its own grown player, picks a
 * building with GetFactory and calls UpgradeToLastLevel. The tests keep the factory object across
 * the upgrades, so values needed for a comparison must be read before that call.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks a factory that the player upgrades to its last level.</summary>
public class FactoryUpgradeTests
{
    [Fact]
    public async Task UpgradesEnlargeTheShelfUpToTheLastLevel()
    {
        var player = await GrownPlayer.Create();
        var factory = GetFactory(player);
        int shelf = player.Ask(factory.GetUpgradedStorageCount);

        await UpgradeToLastLevel(player, factory);

        Assert.Equal("UpgradeFactory 1", player.Reported);
        Assert.Equal(player.Ask(() => factory.data.MaxStorageCount), player.Ask(factory.GetUpgradedStorageCount));
        Assert.True(player.Ask(factory.GetUpgradedStorageCount) > shelf);
        var further = new Recipes.UpgradeRecipes { recipesId = factory.id, upgradeId = (FileId)1 };
        Assert.StartsWith("Max level", (await player.Refused(further)).Message);
    }

    [Fact]
    public async Task UpgradesShortenOnlyLaterRecipes()
    {
        var player = await GrownPlayer.Create();
        var factory = GetFactory(player);
        var recipe = player.Ask(() => factory.data.elements[0]);
        var start = new Recipes.AddRecipe { building = factory.sceneId, recipe = recipe };
        // Holds the ingredients for two runs, because the same request is played once before the
        // upgrades and once after them.
        await player.Give([.. recipe.cost.Multiply(2)]);
        await player.Play(start);
        var ready = player.Ask(() => factory.FinishTime);
        // The clock moves on a little, so a finish time recalculated from the current moment would
        // differ from the recorded one.
        player.Wait(Duration.Seconds(1));

        await UpgradeToLastLevel(player, factory);

        Assert.Equal(ready, player.Ask(() => factory.FinishTime));
        player.MoveTo(ready);
        await player.Play(start);
        // No time passes after the second start, so the time left is the whole duration of the new
        // run.
        Assert.True(player.Ask(() => factory.FinishTime.TimeLeft) < recipe.duration);
    }

    [Fact]
    public async Task UpgradesRaiseTheIncomeFromOrders()
    {
        var player = await GrownPlayer.Create();
        var factory = GetFactory(player);
        await UpgradeToLastLevel(player, factory);

        var product = player.Ask(() => factory.data.elements[0].rewards[0].item!);
        // Without upgrades, these orders would pay exactly the value of the product.
        LevelDependency one = new() { starting = 1 };
        var orders = new DefaultOrderGenerator { moneyMultiplier = one, expMultiplier = one, maxExpMoneyConversionFactor = 0 };
        var income = player.Ask(() => OrderAwardGenerator.GenerateAward([ItemStack.Item(product, 1)], orders));
        // The first stack is compared with the product's coins, the second with its experience.
        // With all multipliers at 1, only the upgrades can raise them above these values.
        Assert.True(income[0].amount > product.moneyCount);
        Assert.True(income[1].amount > product.expCount);
    }

    static RecipeHostFactory GetFactory(GamePlayer player) => player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostFactory>().First());

    /// <summary>Buys all upgrades of a factory, one after the other.</summary>
    static async Task UpgradeToLastLevel(GamePlayer player, RecipeHostFactory factory)
    {
        // The first level is that of a new factory, so it has no price.
        var levels = player.Ask(() => factory.data.levels)[1..];
        await player.Give([.. levels.SelectMany(level => level.cost)]);
        foreach (var level in levels)
        {
            var upgrade = player.Ask(GetNextUpgrade)!;
            await player.Exchange(new Recipes.UpgradeRecipes { recipesId = factory.id, upgradeId = upgrade.fileId }, level.cost, []);
        }
        // The loop makes one purchase per priced level, for example two for three levels. No
        // upgrade may be left after it.
        Assert.Null(player.Ask(GetNextUpgrade));

        RecipesUpgradeData? GetNextUpgrade() => Recipes.InstanceReadonly.CanUpgrade(factory.data, out var next, out _) ? next : null;
    }
}
