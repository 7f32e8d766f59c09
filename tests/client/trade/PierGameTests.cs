using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that need a pier with a plane.</summary>
public abstract class PierGameTests : GameTests
{
    private protected static HydroplanEntityBehaviour Pier => WorldController.Instance!.Home!.PlayerCity.GetSlot<HydroplanEntityBehaviour>()!;

    /// <summary>Starts the construction of the pier, and completes it two hours later. The player then has one plane.</summary>
    private protected void BuildPier()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 14;
            wallet.AddCoins(5000);
            wallet.AddDiamonds(500);
            wallet.SetItems(8, "plank", "metal");
        }, people: 100, build: city => city.lastDistrict = 1);
        Pier.Tap();
        App.Advance(1);
        ClickAndWait(((UnlockBuildingScreen)Top).ApplyButton.Rect);
        Game.RestartLater(Duration.Hours(2));
        // The click completes the construction, which the game shows for a moment.
        Pier.Tap();
        App.Advance(4);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Sends a plane to the first island, without the screen of the pier.</summary>
    /// <param name="index">The index of the plane.</param>
    private protected void SendPlane(int index) =>
        App.Await(new Hydroplanes.SendPlaneRequest { planeId = index, itemId = HydroplaneData.Instance.Islands.First().itemId }.WaitForServerApprove());
}
