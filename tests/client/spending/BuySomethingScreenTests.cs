using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the screen that offers something for which the player needs a certain level.</summary>
public sealed class BuySomethingScreenTests : GameTests
{
    /// <summary>The screen of a new level can open above an offer that needs an even higher one.</summary>
    [Fact]
    public void OfferShowsTheLevelThatThePlayerReachesMeanwhile()
    {
        int neededLevel = Inventory.InstanceReadonly.level + 5;
        OpenOffer(neededLevel);
        ReachNextLevel();
        // The player's level is red, because it is still too low.
        var progress = Top.Object.GetBelow<NeedRequirement>()!.Object.GetBelow<Label>()!;
        Assert.Equal($"{CountPill.Red(Inventory.InstanceReadonly.level)}/{neededLevel}", progress.Text);
    }

    void OpenOffer(int neededLevel)
    {
        var offer = new BuySomethingData
        {
            header = GlobalKeys.Buy,
            buyButtonText = GlobalKeys.Buy,
            requirements = Requirement.Level(neededLevel, CompareType.GreaterOrEqual),
            place = (Center: default, Height: 9)
        };
        App.Await(ScreenController.Screen<BuySomethingScreen>().Show(offer));
    }

    void ReachNextLevel()
    {
        var experience = ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel);
        App.Await(new ChangeInventory { stacks = [experience] }.WaitForServerApprove());
        App.Await(new Inventory.LevelUpRequest().WaitForServerApprove());
    }
}
