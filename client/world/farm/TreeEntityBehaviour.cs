/*
 * Picks a tree's view from its recipe host on each update, and answers a tap with progress while
 * fruit grows, otherwise with the tree's screen.
 */
using Corvane.Gui;

namespace Corvane;

/// <summary>A fruit tree: growing, full of fruit, or withered after its last harvest.</summary>
public sealed class TreeEntityBehaviour : ProductionEntityBehaviour
{
    public RecipeHostTree? Recipes => (RecipeHostTree?)Host;

    /// <summary>
    /// Decay is tested first, so it wins over growing; a null host gets the plain view.
    /// </summary>
    public override void UpdateRecipes() => ReplaceView(Recipes switch
    {
        { IsDecayed: true } => WitheredView,
        { Finished: false } => GrowingView,
        _ => Data.view.guid,
    }).Forget();

    protected override void OnTapBuilt()
    {
        // A null host fails this pattern too, and opens the screen.
        if (Recipes is { IsDecayed: false, Finished: false })
            ShowProgress();
        else
            ScreenController.Screen<TreeScreen>().Show(this).Forget();
    }

    string GrowingView => field ??= Data.view.guid + "Growing";
    string WitheredView => field ??= Data.view.guid + "Withered";
}
