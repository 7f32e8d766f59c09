using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the short tutorial that leads the player to any building.</summary>
public sealed class ShowEntityTutorialTests : GameTests
{
    [Fact]
    public void TutorialLeadsToTheLockedDistrictOfABuilding()
    {
        Play(ShowEntityTutorial.Start(GameScenePlayerCity.Get()!.GetSlot<PortEntityBehaviour>()));
        Assert.IsType<UnlockDistrictScreen>(Top);
    }

    /// <summary>The player has no bakery. The tutorial ends while the player is placing one, before the payment.</summary>
    [Fact]
    public void TutorialLeadsToAMissingBuildingInTheShop()
    {
        int money = Inventory.InstanceReadonly.money;
        // Players usually start this tutorial from a screen, which it must close.
        App.Await(ScreenController.Screen<InventoryScreen>().Show());
        Play(ShowEntityTutorial.Start(GlobalConfigs.Instance.entities.bakery));
        Assert.Equal("bakery", MainScreen.Instance!.EditTool.PlayerEntity?.Data.name);
        Assert.Equal(money, Inventory.InstanceReadonly.money);
        Assert.True(MainScreen.Instance!.StopEdit());
    }

    /// <summary>The click that ends the tutorial also opens the panel of the cowshed.</summary>
    [Fact]
    public void TutorialLeadsToABuildingOnTheFarm()
    {
        Play(ShowEntityTutorial.Start(GlobalConfigs.Instance.entities.cowshed));
        Assert.IsType<AnimalsScreen>(Top);
    }

    void Play(Task tutorial) => new TutorialPlayer(App).PlayToEnd(tutorial);
}
