namespace Corvane.Tests;

/// <summary>Plays the whole game with simulated players. If the client predicts a request, the server must get the same result.</summary>
public class WholeGameTests
{
    [Fact]
    public async Task NewPlayerReachesLevel17AndUsesAllMainFeatures()
    {
        var simulatedPlayer = await SimulatedPlayer.Start();
        await simulatedPlayer.PlayToLevel(17, Duration.Days(20));

        string[] played =
        [
            "Cargoport.AddItemsRequest", "Cargoport.GetItemsRequest", "Expansions.EndUnlockExpansion", "Hydroplanes.GetItemsRequest",
            "Inventory.UpgradeStorage", "Manufacture.CollectItemsRequest", "Market.BuyOffer", "Orderboard.CollectOrderRequest",
            "PlayerCity.UnlockDistrict", "PlayerCity.UpgradeBuilding", "PlayerMap.BuildBuildingStepRequest", "Recipes.CollectRecipes",
        ];
        // Some features may come later than level 17. For example, the first flight depends on the items that the player happens to have.
        await simulatedPlayer.PlayUntil(() => played.All(simulatedPlayer.RequestCounts.ContainsKey), Duration.Days(5));
    }

    [Fact]
    public async Task GameContinuesAfterAnAbsenceOfAYear()
    {
        var simulatedPlayer = await SimulatedPlayer.Start();
        await simulatedPlayer.PlayToLevel(6, Duration.Days(2));
        simulatedPlayer.Game.Wait(Duration.Days(365));
        var returned = await SimulatedPlayer.Start(simulatedPlayer.Game.Stored, simulatedPlayer.Game.Ask(() => Timestamp.Now));
        await returned.PlayToLevel(8, Duration.Days(2));
    }

    [Fact]
    public async Task ClockThatJumpsBackGivesNothingAndBlocksNothing()
    {
        var simulatedPlayer = await SimulatedPlayer.Start();
        await simulatedPlayer.PlayToLevel(3, Duration.Days(1));
        var (money, cash) = (simulatedPlayer.Inventory.money, simulatedPlayer.Inventory.cash);

        simulatedPlayer.Game.Wait(-Duration.Days(30));

        Assert.Equal((money, cash), (simulatedPlayer.Inventory.money, simulatedPlayer.Inventory.cash));
        await simulatedPlayer.PlayToLevel(5, Duration.Days(32));
    }
}
