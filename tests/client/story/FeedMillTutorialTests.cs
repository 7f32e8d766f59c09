using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorial about the feed mill. It starts when the player closes the panel of the cows or clicks the mill.</summary>
public sealed class FeedMillTutorialTests : PlayedTutorialTests
{
    /// <summary>Starts the game for a player who doesn't know the feed mill yet.</summary>
    public FeedMillTutorialTests() => new FinishTutorials { except = TutorialId.FeedMill }.Run();

    static bool IsTutorialActive => TutorialSystem.IsTutorialActive(TutorialId.FeedMill);

    /// <summary>The game logs in again before every click, as it does after being minimised for a while. The tutorial must continue after that.</summary>
    [Fact]
    public void TutorialMakesFeedFromWheat()
    {
        int feed = Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.feed);
        new TutorialPlayer(App) { BeforeAction = () => App.Await(Connection.Reconnect()) }
            .PlayTutorial(TutorialId.FeedMill, () => FindOnFarm<ManufactureEntityBehaviour>().Tap());
        Assert.True(Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.feed) > feed);
    }

    /// <summary>If another panel opens instead of that of the cows, the tutorial waits for the next time.</summary>
    [Fact]
    public void TutorialDoesntInterruptAnotherPanel()
    {
        OpenPanelOfTheCows();
        FindOnFarm<FarmEntityBehaviour>().Tap();
        App.Advance(3);
        Assert.IsType<FarmScreen>(Top);
        Assert.False(TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());

        OpenPanelOfTheCows();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => IsTutorialActive);
    }

    /// <summary>The player has reached a new level while the panel of the cows was open. The tutorial waits until the level's screen has closed.</summary>
    [Fact]
    public void TutorialStartsAfterANewLevel()
    {
        OpenPanelOfTheCows();
        ReachNextLevel();
        App.Press(Key.Escape);
        CloseLevelScreens();
        Assert.IsType<MainScreen>(Top);
        Assert.True(IsTutorialActive);
    }

    /// <summary>The player closes the panel with a click on the sign of an order. This opens the order board below the screen of the new level.</summary>
    [Fact]
    public void TutorialDoesntStartAfterANewLevelIfTheOrderBoardIsOpen()
    {
        OpenPanelOfTheCows();
        ReachNextLevel();
        ClickOrderSign();
        CloseLevelScreens();
        Assert.IsType<OrderBoardScreen>(Top);
        Assert.False(IsTutorialActive);
    }

    /// <summary>The tutorial starts between the press and the release of a click on a field, so the field's panel opens, too.</summary>
    [Fact]
    public void ClickOnTheMillWorksBesideAnOpenPanel()
    {
        OpenPanelOfTheCows();
        App.Press(Key.Escape);
        App.Press(GetScreenPosition(FindOnFarm<FarmEntityBehaviour>()));
        App.Until(() => IsTutorialActive);
        App.Release();
        App.Until(() => CurrentStep.IsOpeningFeedMill);
        App.Advance(1);
        Assert.IsType<FarmScreen>(Top);
        App.Click(GetScreenPosition(FindOnFarm<ManufactureEntityBehaviour>()));
        App.Until(() => Top is ManufactureScreen);
    }

    void OpenPanelOfTheCows()
    {
        FindOnFarm<AnimalsEntityBehaviour>().Tap();
        App.Advance(2);
    }

    static void ReachNextLevel() =>
        new ChangeInventory { stacks = [ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel)] }.Run();

    /// <summary>Moves the camera to a house whose resident has placed an order, and clicks the sign above it.</summary>
    void ClickOrderSign()
    {
        var house = City.GetSlots<CityBuildingBehaviour>().First(house => house.ui.GetEntityTooltip<OrderEntityTooltip>() != null);
        var camera = WorldController.Instance!.CameraController;
        camera.StopControl();
        camera.SetCameraPosition(house.Object.WorldPosition);
        App.Advance(.3f);
        App.Click(house.ui.GetEntityTooltip<OrderEntityTooltip>()!.Object.GetBelow<Pin>()!.Rect);
    }

    void CloseLevelScreens()
    {
        WaitFor<LevelUpScreen>();
        while (Top is LevelUpScreen screen)
        {
            App.Click(screen.ContinueButton.Rect);
            App.Advance(2);
        }
    }

    static Vector2 GetScreenPosition(EntityBehaviour entity) => WorldController.Instance!.WorldToScreenPos(entity.Object.WorldPosition);
}
