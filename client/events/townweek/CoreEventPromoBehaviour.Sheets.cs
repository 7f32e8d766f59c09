using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Events;

// Shows the points for today's newspaper article as sheets of paper that fly to the event's icon. Requests for several actions, such as a harvest, are sent
// together some time later. So these actions show their points in advance, as fake sheets, which don't fly again when the profile contains the points.
public sealed partial class CoreEventPromoBehaviour
{
    /// <summary>The points of fake sheets that the profile doesn't contain yet.</summary>
    /// <remarks>For example, 3 points fly from each of two harvested fields. This is 6 until a request for both fields adds 6 points to the profile.</remarks>
    int _fakePoints;

    /// <summary>Whether today's article still has awards that the player can reach. Otherwise, points no longer fly.</summary>
    bool HasOpenSteps =>
        Progress is { StartTime.Passed: true } week
        && week.GetCurrentArticleProgress() is { } article
        && article.awardIndex < week.CurrentDayData!.Awards.Length;

    /// <summary>Shows the points for starting or collecting a recipe in advance. Does nothing if there are none today.</summary>
    /// <param name="isReady">True if the recipe is being collected, false if it is being started.</param>
    /// <param name="position">The position in the world from which the sheets fly.</param>
    public static void TryDropFakeSheets(RecipeHost host, RecipeData recipe, bool isReady, Vector3 position)
    {
        int points = GetPoints(host, recipe, isReady);
        if (points <= 0 || Current is not { HasOpenSteps: true } week)
            return;
        week._fakePoints += points;
        week.TryDropSheets(points, position);
    }

    /// <summary>Shows the points for an action on the open screen in advance. Does nothing if there are none today.</summary>
    /// <param name="from">The component of the screen from which the sheets fly.</param>
    public static void TryDropFakeSheets(int points, UIComponent from)
    {
        if (points <= 0 || Current is not { HasOpenSteps: true } week || ScreenController.Instance.Peek() is not { } screen)
            return;
        week._fakePoints += points;
        DropSystem.Drop(week.CreateSheets(points), from.Rect.ScreenAt(.5f, .5f), screen);
    }

    /// <summary>Shows the points that the profile has gained since the last call, except for those that were shown in advance.</summary>
    void DropEarnedSheets(ArticleProgress article)
    {
        // This also stores the points for the next call. The result is false for an article's first points, which fly only in advance.
        bool hasGainedMore = StorageData.Data.CheckPoints(article.points, out int change);
        if (change == 0)
            return;
        int notShown = change - _fakePoints;
        // Reset even if the profile has gained fewer points than were shown in advance. Otherwise, the rest would be subtracted from later points.
        _fakePoints = 0;
        if (hasGainedMore && notShown > 0 && HasOpenSteps)
            TryDropSheets(notShown);
    }

    /// <summary>Lets sheets fly from a position in the world, or from the middle of the open screen if that covers the world.</summary>
    /// <param name="customDropPosition">The position, or null for the middle of the window.</param>
    void TryDropSheets(int points, Vector3? customDropPosition = null)
    {
        if (WorldController.Instance is not { } world || ScreenController.Instance.Peek() is not { } screen)
            return;
        var sheets = CreateSheets(points);
        var middle = screen.Rect.ScreenAt(.5f, .5f);
        if (screen.screenControlMode == UIScreen.ScreenControlMode.None)
            DropSystem.Drop(sheets, customDropPosition ?? world.ScreenToWorldPos(middle));
        else
            DropSystem.Drop(sheets, middle, screen);
    }

    ItemStack[] CreateSheets(int points) => Data.defaultAwardItem is { } sheet ? [ItemStack.SpecialItem(sheet, points)] : [];

    static int GetPoints(RecipeHost host, RecipeData recipe, bool isReady) => host switch
    {
        RecipeHostFarm when isReady => CoreEventBehaviour.FieldHarvest.CalculatePoints(recipe, count: 1),
        RecipeHostFarm => CoreEventBehaviour.FieldCrop.CalculatePoints(recipe, count: 1),
        RecipeHostAnimals when isReady => CoreEventBehaviour.ReceiveAnimals.CalculatePoints(recipe, count: 1),
        RecipeHostAnimals => CoreEventBehaviour.FeedAnimals.CalculatePoints(recipe, count: 1),
        // Factories give the same points for starting a recipe as for collecting it, so isReady doesn't matter.
        RecipeHostFactory => CoreEventBehaviour.Factory.CalculatePoints(recipe, count: 1) + CoreEventBehaviour.Recycle.CalculatePoints(recipe, count: 1),
        _ => 0,
    };
}
