using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials about apple trees and the full barn.</summary>
public sealed class HarvestTutorialTests : PlayedTutorialTests
{
    /// <summary>A time in which apples ripen.</summary>
    static readonly Duration HarvestTime = Duration.Hours(12);

    static TreeEntityBehaviour Tree => FindOnFarm<TreeEntityBehaviour>();

    static ManufactureEntityBehaviour FeedMill => FindOnFarm<ManufactureEntityBehaviour>();

    [Fact]
    public void TutorialHarvestsATree()
    {
        Game.RestartLater(HarvestTime);
        PlayTutorial(TutorialId.TreeCollect, () => Tree.Tap());
        Assert.False(Tree.Recipes!.Finished);
    }

    /// <summary>The player's level is high enough to restore the tree.</summary>
    [Fact]
    public void TutorialRestoresAWitheredTree()
    {
        new ChangeInventory { stacks = Tree.Recipes!.data.restorePrice }.Run();
        RestartWithWitheredTrees(level: 12);
        PlayTutorial(TutorialId.TreeRestore, () => Tree.Tap());
        Assert.False(Tree.Recipes!.IsDecayed);
    }

    /// <summary>The player's level is too low to restore the tree.</summary>
    [Fact]
    public void TutorialRemovesAWitheredTree()
    {
        RestartWithWitheredTrees(level: 3);
        PlayTutorial(TutorialId.TreeChop);
        Assert.Empty(GameScenePlayerMap.Get()!.PlayerEntities.OfType<TreeEntityBehaviour>());
    }

    [Fact]
    public void FullBarnIsExplained() =>
        PlayTutorial(TutorialId.InventoryFull, () => ScreenController.Screen<InventoryUpgradeScreen>().Show(LocationType.Farm).Forget());

    [Fact]
    public void FullBarnDoesntBlockTheTutorialAboutTrees() => PlayWithFullBarn(TutorialId.TreeCollect, () => Tree.Tap());

    [Fact]
    public void FullBarnDoesntBlockTheTutorialAboutTheFeedMill() => PlayWithFullBarn(TutorialId.FeedMill, () => FeedMill.Tap());

    /// <summary>Plays a tutorial during which the screen about the full barn opens. The player closes the screen and continues.</summary>
    /// <param name="id">The tutorial to play.</param>
    /// <param name="begin">An action that makes the tutorial start.</param>
    void PlayWithFullBarn(TutorialId id, Action begin)
    {
        Game.RestartLater(HarvestTime, wallet => wallet.FillBarn(room: 0));
        new FinishTutorials { except = id }.Run();
        begin();
        App.Until(() => TutorialSystem.IsTutorialActive(id));
        var player = new TutorialPlayer(App);
        player.PlayUntil(() => Top is InventoryUpgradeScreen);
        App.Advance(1);
        App.Click(TutorialSteps.GetCross(Top)!.Rect);
        // If the tutorial still waits for room in the barn, this fails early.
        player.PlayUntil(() => !TutorialSystem.active, most: 15);
    }

    void RestartWithWitheredTrees(int level)
    {
        new WitherTrees().Run();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = level);
    }

    /// <summary>Makes all trees as old as if they had been harvested for the last time.</summary>
    sealed class WitherTrees : Module<Recipes>.Request
    {
        protected override void Process(Recipes module)
        {
            foreach (var tree in module.buildings.Values.OfType<RecipeHostTree>())
            {
                tree.currentHarvest = tree.data.totalHarvestingBeforeDecay;
                tree.recipe = FileId.None;
            }
        }
    }
}
