using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the screen that offers something for which the player needs a certain level.</summary>
public sealed class BuySomethingScreenTests : GameTests
{
    /// <summary>The screen of a new level can open above an offer that needs an even higher one.</summary>
    [Fact]
    public void OfferShowsTheLevelThatThePlayerReachesMeanwhile()
    {
        var needed = GameData.All<HydroplaneIslandData>().Select(island => island.GetRequirement()).First(one => one?.type == Requirement.Type.Level)!;
        var offer = new BuySomethingData { header = GlobalKeys.Buy, buyButtonText = GlobalKeys.Buy, requirements = needed, place = (default, 9) };
        App.Await(ScreenController.Screen<BuySomethingScreen>().Show(offer));
        ReachNextLevel();
        var tile = Top.Object.GetBelow<NeedRequirement>()!;
        Assert.Contains($"{Inventory.InstanceReadonly.level}</color>/{needed.value}", tile.Object.GetBelow<Label>()!.Text);
    }

    void ReachNextLevel()
    {
        var experience = ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel);
        App.Await(new ChangeInventory { stacks = [experience] }.WaitForServerApprove());
        App.Await(new Inventory.LevelUpRequest().WaitForServerApprove());
    }
}
