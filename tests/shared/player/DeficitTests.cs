using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the deficit: the total price of everything that the player could buy or build next. Offers of coins depend on it.</summary>
public class DeficitTests
{
    [Fact]
    public async Task DeficitOfAFarmIncludesAnimalsAndProductions()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 25 });
        Assert.True(GetDeficit(DeficitSourceType.Productions) > 0);

        // The deficit falls by the price of each animal that the player buys.
        int before = GetDeficit(DeficitSourceType.Animals);
        var (pen, price) = player.Ask(() => Recipes.InstanceReadonly.buildings.Values.OfType<RecipeHostAnimals>()
            .Select(pen => (pen.sceneId, pen.UpgradeCost)).First(next => next.UpgradeCost.exists));
        await player.Give(price);
        await player.Play(new Recipes.UpgradeQueue { building = pen });
        Assert.Equal(before - price.amount, GetDeficit(DeficitSourceType.Animals));

        int GetDeficit(DeficitSourceType source) => player.Ask(DeficitCalculator.CalculateDeficit)[source][ItemStackCurrency.Money];
    }

    /// <summary>Analytics show the coins that the player would have left after all purchases. With 400 coins and prices of 500, that is -100.</summary>
    [Fact]
    public void MoneyDeficitAnalyticsListTheCostOfEachSource()
    {
        var prices = new Dictionary<DeficitSourceType, ItemStackCollection>
        {
            [DeficitSourceType.Houses] = new() { ItemStack.Money(300) },
            [DeficitSourceType.Slots] = new() { ItemStack.Money(200) },
        };
        var details = new AnalyticsMoneyDeficitDetails(deficitsBefore: [], deficitsAfter: prices, moneyBefore: 100, moneyAfter: 400);
        Assert.Equal("""{"before_lvlup":{"deficit":100},"after_lvlup":{"houses":300,"slots":200,"deficit":-100}}""", details.ToJsonString().Replace(" ", ""));
    }
}
