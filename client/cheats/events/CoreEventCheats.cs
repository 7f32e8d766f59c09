using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Shows the player's points in the town week, and adds more. In code, this event is called core event.</summary>
/// <remarks>Points count for the newspaper article of the day. Each of its awards also brings a gold point, which counts for the whole week.</remarks>
public sealed class CoreEventCheats() : BaseCheatWidget("Core event cheats", weight: 19)
{
    const string Line = "----------------------------";

    static readonly ItemStack[] FakeAwards = [ItemStack.Cash(31), ItemStack.Money(251), ItemStack.Experience(50)];

    int _pointsToAdd = 250, _goldPointsToAdd = 1;

    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Core event cheats"))
            DebugView.DrawWindow(DrawWindow, new(.8f));
    }

    /// <returns>Always false, because only the player closes the window.</returns>
    bool DrawWindow(DebugGui gui)
    {
        if (CoreEventPromoBehaviour.Current is { Progress: { } week } current)
            DrawWeek(gui, current.Data, week);
        else
            gui.Text("No active events");
        return false;
    }

    void DrawWeek(DebugGui gui, CoreEventPromoData data, CoreEventPromoProgress week)
    {
        gui.Text($"{Line}\nCurrent event: {data.caption}\nstart: {week.StartTime}; end: {week.EndTime}");
        // The game itself uses globalProgress.startLevel. So if the player has reached another level since then, this number is only an estimate.
        int goldPointsToNext = GetPointsToNext(week.globalProgress, data.GlobalAwards, Inventory.InstanceReadonly.level);
        DrawPoints(gui, "Global", week.globalProgress, data.GlobalAwardsMaxPoints(week), goldPointsToNext);
        int pointsToNext = 0;
        if (week.CurrentDayData is { } day && week.GetCurrentArticleProgress() is { } article)
        {
            var end = week.CurrentArticleEnd;
            gui.Text($"{Line}\nCurrentArticle: {day.caption}\nstart: {end - CoreEventPromoData.ArticleDuration}; end: {end}");
            pointsToNext = GetPointsToNext(article, day.Awards, article.startLevel);
            DrawPoints(gui, "Article", article, day.AwardsMaxPoints(article), pointsToNext);
        }
        using (gui.Row())
        {
            DrawButtons(gui, "Add", ref _pointsToAdd, pointsToNext, points => AddPoints(points, data));
            DrawButtons(gui, "Add gold", ref _goldPointsToAdd, goldPointsToNext, points => AddGoldPoints(points, data));
        }
        if (gui.Button("Show fake end screen"))
            ScreenController.Screen<ArticlesEndScreen>().Show<ArticlesEndScreen, ItemStack[]>(FakeAwards);
    }

    static void DrawPoints(DebugGui gui, string name, ArticleProgress progress, int maxPoints, int toNext)
    {
        gui.Text($"{name} award index: {progress.awardIndex}  {name} points: {progress.points} / {maxPoints}");
        gui.Text($"Points to next award: {toNext}");
    }

    /// <summary>Draws a field for a number of points with a button that adds them, and a button that adds the points up to the next award.</summary>
    static void DrawButtons(DebugGui gui, string label, ref int points, int toNext, Func<int, Task> add)
    {
        points = gui.IntField(points, FieldWidth * 2);
        if (gui.Button(label))
            add(points).Forget();
        if (gui.Button("Add next"))
            add(toNext).Forget();
    }

    /// <summary>Returns the points that the player still needs for the next award, or 0 if the player has all awards.</summary>
    static int GetPointsToNext(ArticleProgress progress, CoreEventPromoData.CoreEventAwardsData[] awards, int playerLevel) =>
        awards.At(progress.awardIndex) is { } next ? next.NeedPointsAtLevel(playerLevel) - progress.points : 0;

    static async Task AddPoints(int points, CoreEventPromoData data)
    {
        await new Cheat.AddCoreEventPoints { data = data, points = points };
        UpdateScreen();
    }

    static async Task AddGoldPoints(int points, CoreEventPromoData data)
    {
        // "Add next" adds 0 points if the player has all awards. Then there is nothing to drop.
        if (points == 0)
            return;
        await new Cheat.AddCoreEventGoldPoints { data = data, points = points };
        // Outside its newspaper, the event animates only ordinary points.
        DropItemsCheats.Drop(ItemStack.SpecialItem(data.goldAwardItem!, points));
        UpdateScreen();
    }

    /// <summary>Shows the new points on the screen of the town week, if it is open.</summary>
    static void UpdateScreen()
    {
        if (CoreEventPromoBehaviour.Current is { } current && ScreenController.Instance.GetTopScreen<ArticlesScreen>() is { } screen)
            screen.Setup(current).Forget();
    }
}
