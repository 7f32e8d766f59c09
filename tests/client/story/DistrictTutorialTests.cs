using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials that lead to the next district of the town.</summary>
public sealed class DistrictTutorialTests : PlayedTutorialTests
{
    /// <summary>The levels from which the first and the second district can be unlocked.</summary>
    const int FirstLevel = 7, SecondLevel = 14;

    [Fact]
    public void TutorialLeadsToTheFirstDistrict()
    {
        RestartWithTown(FirstLevel);
        PlayTutorial(TutorialId.BuyDistrict, PlayerCity.InstanceReadonly.NotifyChanges);
        Assert.IsType<UnlockDistrictScreen>(Top);
    }

    [Fact]
    public void NewLevelStartsTheTutorial()
    {
        RestartWithTown(FirstLevel - 1);
        new FinishTutorials { except = TutorialId.BuyDistrict }.Run();
        int missing = Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel - Inventory.InstanceReadonly.experience;
        new ChangeInventory { stacks = [ItemStack.Experience(missing)] }.Run();
        new TutorialPlayer(App).PlayUntil(() => Top is UnlockDistrictScreen);
        Assert.Equal(FirstLevel, Inventory.InstanceReadonly.level);
    }

    [Fact]
    public void SecondDistrictDoesntStartTheTutorial()
    {
        RestartWithTown(SecondLevel, district: 1);
        new ForgetTutorial { id = TutorialId.BuyDistrict }.Run();
        PlayerCity.InstanceReadonly.NotifyChanges();
        App.Advance(2);
        Assert.True(City.GetDistrict(2)!.CanOpen);
        Assert.False(TutorialSystem.active);
    }

    /// <summary>A screen opens just after the tutorial has started. It would cover what the tutorial shows, and the player couldn't close it.</summary>
    [Fact]
    public void ScreenThatOpensDuringATutorialDoesntBlockIt()
    {
        RestartWithTown(SecondLevel, district: 1);
        BuyDistrictTutorial.StartTutorialUnlockNextDistrict().Forget();
        App.Advance(.3f);
        ScreenController.Instance.Show<AdvertisementConfirmScreen, AdvertisementDataBase>(GlobalConfigs.Instance.hudAdvertisement!).Forget();
        App.Advance(3);
        Assert.True(TutorialSystem.active);
        new TutorialPlayer(App).PlayUntil(() => Top is UnlockDistrictScreen, most: 10);
    }
}
