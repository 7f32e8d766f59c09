namespace Corvane.Tests;

/// <summary>Checks the deficit: the total price of everything that the player could buy or build next. Offers of coins depend on it.</summary>
public class DeficitTests
{
    [Fact]
    public async Task DeficitOfAFarmIncludesAnimalsAndProductions()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 25 });
        var missing = player.Ask(DeficitCalculator.CalculateDeficit);
        Assert.True(missing[DeficitSourceType.Animals][ItemStackCurrency.Money] > 0);
        Assert.True(missing[DeficitSourceType.Productions][ItemStackCurrency.Money] > 0);
    }

    [Fact]
    public void MoneyDeficitAnalyticsListTheCostOfEachSource()
    {
        var plans = new Dictionary<DeficitSourceType, ItemStackCollection>
        {
            [DeficitSourceType.Houses] = new() { ItemStack.Money(300) },
            [DeficitSourceType.Slots] = new() { ItemStack.Money(200) },
        };
        var details = new AnalyticsMoneyDeficitDetails([], plans, 100, 400);
        Assert.Equal("""{"before_lvlup":{"deficit":100},"after_lvlup":{"houses":300,"slots":200,"deficit":-100}}""", details.ToJsonString().Replace(" ", ""));
    }
}
