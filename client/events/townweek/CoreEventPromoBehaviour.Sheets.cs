using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Events;

// Points are seen as sheets that fly to the newspaper.
public sealed partial class CoreEventPromoBehaviour
{
    /// <summary>The player begins something in a building, or takes what is ready.</summary>
    /// <param name="host">Of the building.</param>
    /// <param name="recipe">What is made there.</param>
    /// <param name="isReady">It is being taken.</param>
    /// <param name="place">Where that is seen.</param>
    public static void TryDropFakeSheets(RecipeHost host, RecipeData recipe, bool isReady, Vector3 place) => TryDropFakeSheets(host switch
    {
        RecipeHostFarm when isReady => CoreEventBehaviour.FieldHarvest.CalculatePoints(recipe, 1),
        RecipeHostFarm => CoreEventBehaviour.FieldCrop.CalculatePoints(recipe, 1),
        RecipeHostAnimals when isReady => CoreEventBehaviour.ReceiveAnimals.CalculatePoints(recipe, 1),
        RecipeHostAnimals => CoreEventBehaviour.FeedAnimals.CalculatePoints(recipe, 1),
        // Work for a factory is worth as much as taking what it has made.
        RecipeHostFactory => CoreEventBehaviour.Factory.CalculatePoints(recipe, 1) + CoreEventBehaviour.Recycle.CalculatePoints(recipe, 1),
        _ => 0,
    }, place);

    /// <summary>Lets points fly off from where they are earned, before the profile has them.</summary>
    /// <param name="points">Nothing flies without any.</param>
    /// <param name="customDropPosition">In the world.</param>
    /// <param name="from">On the screen that is open.</param>
    public static void TryDropFakeSheets(int points, Vector3? customDropPosition = null, UIComponent? from = null)
    {
        if (points <= 0 || Current is not { HasOpenSteps: true } week)
            return;
        week._fakePoints += points;
        week.TryDropSheets(points, customDropPosition, from);
    }

    bool HasOpenSteps => Progress is { StartTime.Passed: true } week && week.GetCurrentArticleProgress() is { } article && article.awardIndex < week.CurrentDayData!.Awards.Length;

    void TryDropSheets(int points, Vector3? customDropPosition = null, UIComponent? from = null)
    {
        if (points <= 0 || !HasOpenSteps || Data.defaultAwardItem is not { } sheet || WorldController.Instance is not { } world || ScreenController.Instance.Peek() is not { } top)
            return;
        ItemStack[] sheets = [ItemStack.SpecialItem(sheet, points)];
        var middle = (from ?? top).Rect.ScreenAt(.5f, .5f);
        if (from == null && top.screenControlMode == UIScreen.ScreenControlMode.None)
            DropSystem.Drop(sheets, customDropPosition ?? world.ScreenToWorldPos(middle));
        else
            DropSystem.Drop(sheets, middle, top);
    }
}
