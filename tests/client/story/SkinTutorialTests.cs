using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorial in which the player applies a new skin to a building.</summary>
public sealed class SkinTutorialTests : PlayedTutorialTests
{
    /// <summary>A level after which the player gets the first skin for the order board.</summary>
    const int LevelBeforeASkin = 11;

    static OrderboardEntityBehaviour OrderBoard => City.GetSlot<OrderboardEntityBehaviour>()!;

    /// <summary>The player gets a skin for the order board with a new level. Some skins also give coins.</summary>
    /// <param name="level">The player's level before the new one.</param>
    /// <param name="group">The index of the skin's group.</param>
    /// <param name="coins">The number of coins that the skin gives.</param>
    [Theory]
    [InlineData(LevelBeforeASkin, 0, 0)]
    [InlineData(LevelBeforeASkin, 0, 150)]
    [InlineData(15, 1, 0)]
    public void TutorialAppliesANewSkin(int level, int group, int coins)
    {
        var skin = OrderBoard.slotData.skinGroups[group].skins[0];
        SetReward(skin, coins);
        RestartBeforeANewLevel(level);
        var player = new TutorialPlayer(App);
        player.PlayUntil(() => TutorialSystem.active);
        int money = Inventory.InstanceReadonly.money;
        player.PlayUntil(() => !TutorialSystem.active);
        Assert.Same(skin, OrderBoard.profileSlot.GetSkinData(group));
        Assert.False(GameSceneSkins.CanStartTutorial(skin, OrderBoard));
        Assert.Equal(money + coins, Inventory.InstanceReadonly.money);
    }

    [Fact]
    public void TutorialsApplyTwoNewSkinsOneAfterTheOther()
    {
        RestartWithTown(level: 8, district: 1);
        var port = City.GetSlot<PortEntityBehaviour>()!;
        var skins = port.slotData.skinGroups[0].skins;
        App.Await(GiveSkins(skins).WaitForServerApprove());
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active && !skins.Any(skin => GameSceneSkins.CanStartTutorial(skin, port)));
        Assert.Same(skins[1], port.profileSlot.GetSkinData(0));
    }

    /// <summary>A click on a building that is being upgraded doesn't lead to its skins, so the tutorial must wait.</summary>
    [Fact]
    public void TutorialWaitsForTheEndOfAnUpgrade()
    {
        RestartWithTown(level: 8, built: "lilyHouse");
        var house = FindBuilding("lilyHouse");
        new ChangeInventory { stacks = house.levelData.cost }.Run();
        App.Await(house.Upgrade());
        GiveSkins(house.slotData.SlotSkins.First()).Run();
        StartDueTutorials();
        App.Advance(2);
        Assert.False(TutorialSystem.active);

        Game.GoTo(house.profileSlot.stepTime);
        App.Await(house.Upgrade());
        new TutorialPlayer(App).PlayUntil(() => Top is SkinScreen);
    }

    [Fact]
    public void TutorialCanBeDeclined()
    {
        RestartBeforeANewLevel(LevelBeforeASkin);
        var before = OrderBoard.profileSlot.GetSkinData(0);
        new TutorialPlayer(App).PlayUntil(() => TutorialSystem.currentStep != null);
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Advance(2);
        Assert.False(TutorialSystem.active);
        Assert.Same(before, OrderBoard.profileSlot.GetSkinData(0));
    }

    /// <summary>Lets a skin give coins to its owner, or nothing if the number is 0. Changes the record for this game only.</summary>
    static void SetReward(CitySlotSkinData skin, int coins)
    {
        skin.hasReward = coins > 0;
        skin.rewardInfo = new() { item = ItemStack.Money(coins), nextItemDuration = Duration.Hours(12), availableDuration = Duration.Hours(48) };
    }

    static ChangeInventory GiveSkins(params CitySlotSkinData[] skins) => new() { stacks = [.. skins.Select(skin => ItemStack.CitySlotSkin(skin, 1))] };

    /// <summary>Restarts the game for a player who has all the experience for the next level.</summary>
    void RestartBeforeANewLevel(int level) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = level;
        wallet.experience = wallet.MaxExperienceAtCurrentLevel;
    });
}
