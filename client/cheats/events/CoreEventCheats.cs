using Corvane;
using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Adds points in the town week.</summary>
public sealed class CoreEventCheats() : BaseCheatWidget("Core event cheats")
{
    const string Line = "----------------------------";

    int _pointsToAdd = 250, _goldPointsToAdd = 1;

    public override float Weight => 19;

    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Core event cheats"))
            DebugView.DrawWindow(DrawWindow, new(.8f));
    }

    bool DrawWindow(DebugGui gui)
    {
        if (CoreEventPromoBehaviour.Current is not { Progress: { } progress } current)
        {
            gui.Text("No active events");
            return false;
        }
        var data = current.Data;
        var global = progress.globalProgress;
        int globalLeft = GetPointsToNext(data.GlobalAwards, global, Inventory.InstanceReadonly.level);
        gui.Text($"{Line}\nCurrent event: {data.caption}\nstart: {progress.StartTime}; end: {progress.EndTime}");
        gui.Text($"Global award index: {global.awardIndex}  Global points: {global.points} / {data.GlobalAwardsMaxPoints(progress)}");
        gui.Text($"Points to next award: {globalLeft}");

        int articleLeft = 0;
        if (progress is { CurrentDayData: { } day } && progress.GetCurrentArticleProgress() is { } article)
        {
            articleLeft = GetPointsToNext(day.Awards, article, article.startLevel);
            var end = progress.CurrentArticleEnd;
            gui.Text($"{Line}\nCurrentArticle: {day.caption}\nstart: {end - CoreEventPromoData.ArticleDuration}; end: {end}");
            int? most = day.Awards.LastOrDefault()?.NeedPointsAtLevel(article.startLevel);
            gui.Text($"Article award index: {article.awardIndex}  Article points: {article.points} / {most}");
            gui.Text($"Points to next award: {articleLeft}");
        }
        using (gui.Row())
        {
            _pointsToAdd = gui.IntField(_pointsToAdd, FieldWidth * 2);
            if (gui.Button("Add"))
                AddPoints(_pointsToAdd, data).Forget();
            if (gui.Button("Add next"))
                AddPoints(articleLeft, data).Forget();
            _goldPointsToAdd = gui.IntField(_goldPointsToAdd, FieldWidth * 2);
            if (gui.Button("Add gold"))
                AddGoldPoints(_goldPointsToAdd, data).Forget();
            if (gui.Button("Add next"))
                AddGoldPoints(globalLeft, data).Forget();
        }
        if (gui.Button("Show fake end screen"))
            ScreenController.Screen<ArticlesEndScreen>()
                .Show<ArticlesEndScreen, ItemStack[]>([ItemStack.Cash(31), ItemStack.Money(251), ItemStack.Experience(50)]);
        return false;
    }

    static int GetPointsToNext(CoreEventPromoData.CoreEventAwardsData[] awards, ArticleProgress progress, int level) =>
        awards.ElementAtOrDefault(progress.awardIndex) is { } next ? next.NeedPointsAtLevel(level) - progress.points : 0;

    static async Task AddPoints(int points, CoreEventPromoData data)
    {
        await new Cheat.AddCoreEventPoints { data = data, points = points };
        UpdateScreen();
    }

    static async Task AddGoldPoints(int points, CoreEventPromoData data)
    {
        if (points == 0)
            return;
        await new Cheat.AddCoreEventGoldPoints { data = data, points = points };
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
