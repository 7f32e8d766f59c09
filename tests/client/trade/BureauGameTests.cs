using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that need the architecture bureau and its desk, where players get orders.</summary>
public abstract class BureauGameTests : GameTests
{
    /// <summary>The number of silver compasses that the player has after <see cref="BuildBureau"/>.</summary>
    private protected const int FirstCompasses = 50;

    private protected static Inventory Wallet => Inventory.InstanceReadonly;
    private protected static ArchitectureBureauData Data => ArchitectureBureauData.Instance;

    private protected static CityBuildingBehaviour Bureau => Find("bureau");
    private protected static CityBuildingBehaviour Desk => Find("bureauDesk");

    /// <summary>Restarts the game with a bureau, and with plenty of items, coins, diamonds and silver compasses.</summary>
    private protected void BuildBureau()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 26;
            wallet.AddCoins(50000);
            wallet.AddDiamonds(5000);
            foreach (var item in GameData.All<ItemData>())
                wallet.items[item.itemId] = 60;
            wallet.items[Data.silverCompass.itemId] = FirstCompasses;
        }, people: 300, build: city => city.lastDistrict = 6);
        // The first request starts the construction, and the second one finishes it.
        for (int request = 0; request < 2; request++)
        {
            new PlayerCity.UpgradeBuilding { sceneId = Bureau.sceneId }.Run();
            App.Advance(.2f);
            Game.RestartLater(Duration.Days(2));
        }
    }

    private protected ArchitectureBureauScreen OpenBureau()
    {
        Bureau.Tap();
        App.Advance(1);
        return (ArchitectureBureauScreen)Top;
    }

    private protected BureauOrderScreen OpenDesk()
    {
        Desk.Tap();
        App.Advance(1);
        return (BureauOrderScreen)Top;
    }

    static CityBuildingBehaviour Find(string name) => WorldController.Instance!.Home!.PlayerCity.GetSlot<CityBuildingBehaviour>(name);
}
