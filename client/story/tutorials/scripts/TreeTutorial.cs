using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to harvest a tree, to cut down a withered one, and later to revive one with compost.</summary>
public static class TreeTutorial
{
    static readonly Lkey text_1 = "This tree has given all it had. Click it.";
    static readonly Lkey text_2 = "We can't revive it yet. Drag the saw over it. Gently: it was a good tree.";
    static readonly Lkey text_3 = "There's room for a young one now. You'll find it in the shop.";
    static readonly Lkey text_4 = "Compost wakes a tired tree. Drag the bucket over it.";

    static CharacterData ted => GlobalConfigs.Instance.characters.ted;

    /// <summary>Starts the tutorial about harvesting. Called when the player opens the screen of a ripe tree.</summary>
    public static async Task StartCollect() => await TutorialSystem.StartNow(TutorialId.TreeCollect, CollectSteps);

    /// <summary>Starts the tutorial about cutting down trees, if there is a withered one that the player can't revive yet.</summary>
    public static async Task TryStartChop()
    {
        if (!Tutorial.InstanceReadonly.IsFinished(TutorialId.TreeChop)
            && GameScenePlayerMap.Get()?.PlayerEntities.OfType<TreeEntityBehaviour>()
                .FirstOrDefault(tree => tree.Recipes is { IsDecayed: true, CanRestore: false }) is { } withered)
            await TutorialSystem.Start(TutorialId.TreeChop, () => ChopSteps(withered));
    }

    /// <summary>Starts the tutorial about compost. Called when the player opens the screen of a withered tree that can be revived.</summary>
    public static async Task StartRestore() => await TutorialSystem.StartNow(TutorialId.TreeRestore, RestoreSteps);

    static async Task CollectSteps()
    {
        var screen = await TutorialHelpers.WaitForScreen<TreeScreen>(active: true);
        await Use(screen, screen.Entity.Recipes!.data.collectTool, () => screen.Entity.Recipes is not { Finished: true }, null, "Collect tree");
        await TutorialSteps.Close(screen);
    }

    static async Task ChopSteps(TreeEntityBehaviour tree)
    {
        await ScreenController.Instance.CloseAllScreens();
        var screen = await TutorialSteps.MoveToCharacterOpen<TreeScreen>(ted, [tree], text_1, Pivot.bottomLeft, Pivot.center, "Tap decayed tree");
        var kind = tree.Data;
        await Use(screen, tree.Recipes!.data.chopTool, () => tree.IsDestroyed, text_2, "Chop tree");
        await TutorialSteps.Close(screen);
        await TutorialSteps.OpenShop(kind, text_3, ted);
    }

    static async Task RestoreSteps()
    {
        var screen = await TutorialHelpers.WaitForScreen<TreeScreen>(active: true);
        await Use(screen, screen.Entity.Recipes!.data.restoreTool, () => screen.Entity.Recipes is not { IsDecayed: true }, text_4, "Restore tree");
        await TutorialSteps.Close(screen);
    }

    /// <summary>Waits until the player has used a tool on the tree, or has closed the tree's panel.</summary>
    static async Task Use(TreeScreen screen, ProductionToolData? data, Func<bool> isDone, Lkey? text, string label)
    {
        var tool = (data == null ? null : screen.GetToolView(data)) ?? throw new AbortTutorialException($"No tool on the tree's panel for the step '{label}'");
        await TutorialSteps.Condition(() => !screen.active || isDone()).AllowUIObject(tool, addArrow: false).AllowWorldRaycast<TreeEntityBehaviour>()
            .ShowText(text, ted).HideTextOnAction().AddHand([tool, screen.Entity], App.Assets.Find<Sprite>(data!.icon.guid)).Track(label);
    }
}
