using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Events;

// Animates points as sheets of paper that fly to the event's icon.
public sealed partial class CoreEventPromoBehaviour
{
    /// <summary>The points that were animated before the profile contained them. They must not be animated a second time.</summary>
    int _fakePoints;

    /// <summary>
    /// Shows the points for a recipe flying to the event's icon when the player starts or collects the recipe, before the profile contains
    /// them.
    /// </summary>
    /// <param name="isReady">True if the recipe is being collected, false if it is being started.</param>
    public static void TryDropFakeSheets(RecipeHost host, RecipeData recipe, bool isReady, Vector3 position) => TryDropFakeSheets(host switch
    {
        RecipeHostFarm when isReady => CoreEventBehaviour.FieldHarvest.CalculatePoints(recipe, 1),
        RecipeHostFarm => CoreEventBehaviour.FieldCrop.CalculatePoints(recipe, 1),
        RecipeHostAnimals when isReady => CoreEventBehaviour.ReceiveAnimals.CalculatePoints(recipe, 1),
        RecipeHostAnimals => CoreEventBehaviour.FeedAnimals.CalculatePoints(recipe, 1),
        // Factories give the same points for starting a recipe as for collecting it, so isReady doesn't matter.
        RecipeHostFactory => CoreEventBehaviour.Factory.CalculatePoints(recipe, 1) + CoreEventBehaviour.Recycle.CalculatePoints(recipe, 1),
        _ => 0,
    }, position);

    /// <summary>Shows points flying to the event's icon as soon as they are earned, before the profile contains them.</summary>
    /// <param name="points">The number of points. Nothing happens if it is 0.</param>
    /// <param name="customDropPosition">
    /// The position in the world from which the points fly, or null for the middle of the screen. Ignored if <paramref name="from"/> is
    /// set, or if a screen covers the world.
    /// </param>
    /// <param name="from">A component on the open screen from which the points fly, or null.</param>
    public static void TryDropFakeSheets(int points, Vector3? customDropPosition = null, UIComponent? from = null)
    {
        if (points <= 0 || Current is not { HasOpenSteps: true } week)
            return;
        week._fakePoints += points;
        week.TryDropSheets(points, customDropPosition, from);
    }

    /// <summary>Animates the points that the player has earned since the last call, except for those that were animated in advance.</summary>
    void DropEarnedSheets(ArticleProgress article)
    {
        // False for the first points of an article.
        bool hasEarned = StorageData.Data.CheckPoints(article.points, out int points);
        if (hasEarned)
            TryDropSheets(points - _fakePoints);
        // If the points have changed, the profile now contains those that were animated in advance.
        if (points != 0)
            _fakePoints = 0;
    }

    bool HasOpenSteps =>
        Progress is { StartTime.Passed: true } week
        && week.GetCurrentArticleProgress() is { } article
        && article.awardIndex < week.CurrentDayData!.Awards.Length;

    void TryDropSheets(int points, Vector3? customDropPosition = null, UIComponent? from = null)
    {
        if (points <= 0
            || !HasOpenSteps
            || Data.defaultAwardItem is not { } sheet
            || WorldController.Instance is not { } world
            || ScreenController.Instance.Peek() is not { } top)
            return;
        ItemStack[] sheets = [ItemStack.SpecialItem(sheet, points)];
        var middle = (from ?? top).Rect.ScreenAt(.5f, .5f);
        if (from == null && top.screenControlMode == UIScreen.ScreenControlMode.None)
            DropSystem.Drop(sheets, customDropPosition ?? world.ScreenToWorldPos(middle));
        else
            DropSystem.Drop(sheets, middle, top);
    }
}
