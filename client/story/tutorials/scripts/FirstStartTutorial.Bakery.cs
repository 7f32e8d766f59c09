using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Tutorials;

// The fifth and the sixth tutorial of a new player, who buys a bakery, and bakes the first bread in it.
public static partial class FirstStartTutorial
{
    static readonly Lkey text5_1 = "Open the shop and drag the bakery onto the farm.";
    static readonly Lkey text5_2 = "Finished! Click it and cut the ribbon. They don't trust me with scissors.";
    static readonly Lkey text6_1 = "I'm Lisa, Ted's mother. I've kept the recipe in my apron all these years.";
    static readonly Lkey text6_2 = "Click the bakery, dear. It's time for the first loaf.";
    static readonly Lkey text6_3 = "Drag the bread here. The oven takes the wheat from the barn.";
    static readonly Lkey text6_4 = "I can't wait either. Hurry the oven along: it's free today.";
    static readonly Lkey text6_5 = "Click the bread to put it in the barn. Careful, it's hot.";

    static async Task StartBuildBakery()
    {
        var bakery = Map.GetEntity(Entities.bakery.itemId) as BuildingEntityBehaviour ?? await BuyBakery();
        if (bakery.IsBuilt)
            return;
        await TutorialHelpers.MoveCameraTo(bakery);
        // The construction takes some seconds, in which the player can move the camera.
        await TutorialSteps.Condition(() => bakery.IsBuilt || bakery.CanFinishBuild).UnlockDrag();
        await TutorialHelpers.MoveCameraTo(bakery);
        await TutorialSteps.ForceTapWorld(bakery, finish: false, pivot: Pivot.center).AddFinishCondition(() => bakery.IsBuilt).ShowText(text5_2, ted);
    }

    static async Task<BuildingEntityBehaviour> BuyBakery()
    {
        var focus = TutorialData.Instance.bakeryCameraFocus;
        if (focus != default)
            await WorldController.Instance!.CameraController.MoveCameraTo(FieldSpace.ToWorld(focus));
        return await TutorialSteps.SpawnFromShop<BuildingEntityBehaviour>(Entities.bakery, ted, text5_1) ?? throw new AbortTutorialException("No bakery");
    }

    static async Task StartBakery()
    {
        var bakery = Map.GetEntity(Entities.bakery.itemId) as FactoryEntityBehaviour ?? throw new AbortTutorialException("No bakery");
        await TutorialSteps.MoveToCharacterAnyTap(lisa, bakery, text6_1, TutorialHelpers.BesideBuilding, animation: CharacterAnimType.Greeting);
        var screen = await TutorialSteps.MoveToCharacterOpen<FactoryScreen>(
            lisa, [bakery], text6_2, TutorialHelpers.BesideBuilding, arrowPivot: new(.65f, .25f, -90), "Tap Bakery");
        // Don't keep the recipes in a variable, since the profile can replace them at any time.
        if (bakery.Recipes!.IsEmpty)
            await StartBread(bakery, screen);
        await TutorialSteps.Condition(() => bakery.Recipes!.IsEmpty || bakery.Recipes.Ready > 0)
            .AllowUIObject(screen.Machine.SpeedupButton).ShowText(text6_4, lisa).Track("Speedup production");
        // Bread that the player has sped up is already in the barn. Otherwise, it is on the shelf of the bakery, or still flying there.
        int ready = bakery.Recipes!.Ready;
        if (ready > 0)
        {
            var bread = screen.Shelf.First();
            await TutorialSteps.Condition(() => bread.IsReady);
            await TutorialSteps.Condition(() => bakery.Recipes.Ready < ready).AllowUIObject(bread).ShowText(text6_5, lisa).Track("Collect production");
        }
        await CompleteAndClose(TutorialId.FirstStartBakery, screen);
    }

    static async Task StartBread(FactoryEntityBehaviour bakery, FactoryScreen screen)
    {
        var bread = screen.GetItemView(ItemsMap.Instance.GetRecipe(Items.bread.itemId)!) ?? throw new AbortTutorialException("No bread in bakery");
        await TutorialSteps.Condition(() => !bakery.Recipes!.IsEmpty)
            .AllowUIObject(bread, addArrow: false).AllowUIObject(screen.MakeButton, addArrow: false)
            .ShowText(text6_3, lisa).HideTextOnAction().AddHand([bread, screen.Machine], Items.bread.icon.GetSprite())
            .Track("Start production");
    }
}
