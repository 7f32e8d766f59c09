using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials about apple trees and the full barn.</summary>
public sealed class HarvestTutorialTests : PlayedTutorialTests
{
    static TreeEntityBehaviour Tree => FindOnFarm<TreeEntityBehaviour>();

    [Fact]
    public void TutorialsHarvestRestoreAndRemoveATree()
    {
        Game.RestartLater(Duration.Hours(12));
        PlayTutorial(TutorialId.TreeCollect, () => Tree.Tap());
        Assert.False(Tree.Recipes!.Finished);

        new WitherTrees().Run();
        RestartWithItems(Tree.Recipes.data.restorePrice);
        PlayTutorial(TutorialId.TreeRestore, () => Tree.Tap());
        Assert.False(Tree.Recipes!.IsDecayed);

        new WitherTrees().Run();
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 3);
        PlayTutorial(TutorialId.TreeChop);
        Assert.Empty(GameScenePlayerMap.Get()!.PlayerEntities.OfType<TreeEntityBehaviour>());
    }

    [Fact]
    public void FullBarnIsExplained() =>
        PlayTutorial(TutorialId.InventoryFull, () => ScreenController.Screen<InventoryUpgradeScreen>().Show(LocationType.Farm).Forget());

    /// <summary>The screen about the full barn opens during the tutorial. The player can close it and continue.</summary>
    [Theory]
    [InlineData(TutorialId.TreeCollect)]
    [InlineData(TutorialId.FeedMill)]
    public void FullBarnDoesntBlockATutorial(TutorialId id)
    {
        Game.RestartLater(Duration.Hours(12), FillBarn);
        new FinishTutorials { except = id }.Run();
        PlayerEntityBehaviour building = id == TutorialId.FeedMill ? FindOnFarm<ManufactureEntityBehaviour>() : Tree;
        building.Tap();
        App.Until(() => TutorialSystem.IsTutorialActive(id));
        new TutorialPlayer(App).PlayUntil(() => Top is InventoryUpgradeScreen);
        App.Advance(1);
        App.Click(TutorialSteps.GetCross(Top)!.Rect);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active, most: 15);
    }

    static void FillBarn(Inventory wallet) => AddItems(wallet, ItemStack.Item(GlobalConfigs.Instance.items.wheat, wallet.storageLimit - wallet.storage));

    /// <summary>Restarts the game for a player who has these items and is allowed to restore trees.</summary>
    void RestartWithItems(ItemStack[] items) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = 12;
        AddItems(wallet, items);
    });

    static void AddItems(Inventory wallet, params ItemStack[] items)
    {
        foreach (var stack in items)
        {
            wallet.items[stack.itemId] += stack.amount;
            wallet.storage += stack.amount;
        }
    }

    /// <summary>Makes all trees as old as if they had been harvested for the last time.</summary>
    sealed class WitherTrees : Module<Recipes>.Request
    {
        protected override void Process(Recipes module)
        {
            foreach (var tree in module.buildings.Values.OfType<RecipeHostTree>())
                (tree.currentHarvest, tree.recipe) = (tree.data.totalHarvestingBeforeDecay, FileId.None);
        }
    }
}
