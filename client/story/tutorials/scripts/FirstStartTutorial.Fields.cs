using Corvane.Farm;
using Corvane.Gui.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

// The second and the fourth tutorial of a new player, who sows wheat on all fields and, after feeding the cows, harvests it.
public static partial class FirstStartTutorial
{
    static readonly Lkey text2_1 = "No wheat, no bread. Click a field.";
    static readonly Lkey text2_2 = "Now drag the wheat over all the fields. One sweep is enough.";
    static readonly Lkey text4_1 = "Look, the wheat is ripe already. Click a field.";
    static readonly Lkey text4_2 = "Sweep the sickle over all the wheat. I'll move my feet.";
    static readonly Lkey text4_3 = "That's enough for the first bread in years. All we lack is a bakery.";

    static async Task StartField()
    {
        static bool IsEmpty(FarmEntityBehaviour field) => field.Recipes is { IsEmpty: true };
        var fields = GetFields("empty", IsEmpty);
        var screen = await TutorialSteps.MoveToCharacterOpen<FarmScreen>(ted, fields, text2_1, TutorialHelpers.BesideField, Pivot.center, "Tap Field");
        var wheat = screen.GetItemView(ItemsMap.Instance.GetRecipe(Items.wheat.itemId)!) ?? throw new AbortTutorialException("No wheat in field");
        await Sweep(screen, wheat, fields, IsEmpty).ShowText(text2_2, ted).Track("Plant wheat");
        await TutorialSteps.Close(screen);
    }

    static async Task StartFieldCollect()
    {
        static bool IsSown(FarmEntityBehaviour field) => field.Recipes is { IsEmpty: false };
        // The player needn't wait for the wheat.
        await ProductionEntityBehaviour.SpeedupMultiple(GetFields("working", IsSown));
        var fields = GetFields("finished", field => field.Recipes is { Finished: true });
        var screen = await TutorialSteps.MoveToCharacterOpen<FarmScreen>(ted, fields, text4_1, TutorialHelpers.BesideField, Pivot.center, "Tap Field");
        var sickle = screen.Tools.First();
        await Sweep(screen, sickle, fields, IsSown).ShowText(text4_2, ted).Track("Collect wheat");
        await TutorialSteps.Close(screen);
        await TutorialSystem.CompleteTutorial(TutorialId.FirstStartFieldCollect);
        await TutorialSteps.AnyTap().ShowText(text4_3, ted);
    }

    /// <summary>Returns the fields that pass the test, in an order in which one sweep can reach them all. Aborts the tutorial if there are none.</summary>
    /// <param name="state">The state that the test checks, for the error message.</param>
    static FarmEntityBehaviour[] GetFields(string state, Func<FarmEntityBehaviour, bool> test)
    {
        FarmEntityBehaviour[] fields = [.. Map.GetEntitiesOrderByColumn(Entities.field.itemId).OfType<FarmEntityBehaviour>().Where(test)];
        return fields.Length > 0 ? fields : throw new AbortTutorialException($"No {state} Fields");
    }

    /// <summary>Waits until the player has dragged a tool over all fields that need it. A hand shows the movement.</summary>
    static ITutorialStep Sweep(FarmScreen screen, ProductionItemView tool, FarmEntityBehaviour[] fields, Predicate<FarmEntityBehaviour> needsTool)
    {
        // The hand first moves to the field that the player has clicked.
        int first = Math.Max(0, Array.IndexOf(fields, screen.Entity));
        return TutorialSteps.Condition(() => !Array.Exists(fields, needsTool))
            .AllowUIObject(tool, addArrow: false).AllowWorldRaycast<FarmEntityBehaviour>()
            .AddHand([tool, .. fields[first..], .. fields[..first]], App.Assets.Find<Sprite>(tool.Tool!.Icon), hideOnAction: false).HideTextOnAction();
    }
}
