namespace Corvane.Client.Tests;

/// <summary>Tests the tasks that the articles of the town week list.</summary>
public sealed class TownWeekTaskTests : TownWeekGameTests
{
    [Fact]
    public void WorkshopTaskLeadsToTheWorkshop()
    {
        var bakery = Game.BuildBakery();
        var bakeryDay = new CoreEventRecycleDayData { targetRecipes = bakery.Recipes!.data };
        Assert.Same(bakery, ArticleTasks.Find(bakeryDay, CoreEventDayData.DayType.Recycle));
    }

    /// <summary>The task is about sugar. The player has only a bakery, but the shop sells the right workshop.</summary>
    [Fact]
    public void TaskForAMissingWorkshopLeadsToTheShop()
    {
        Game.BuildBakery();
        var sugarDay = GameData.All<CoreEventRecycleDayData>().Single();
        Assert.Null(ArticleTasks.Find(sugarDay, CoreEventDayData.DayType.Recycle));
        Assert.Equal("sugarFactory", ArticleTasks.FindOffer(sugarDay, CoreEventDayData.DayType.Recycle)?.name);
    }

    [Fact]
    public void EachAvailableTaskSaysHowManyPointsItGives()
    {
        RestartInTownWeek(Duration.Hours(1));
        App.Until(() => Progress != null);
        int count = 0;
        foreach (var day in Data.dayData)
        {
            var availableTasks = day.TaskDescriptions.Where(task => ArticleTasks.Find(day, task.dayType) != null).ToArray();
            Assert.All(availableTasks, task => Assert.NotNull(ArticlePoints.Find(day, task.dayType)));
            count += availableTasks.Length;
            // Tasks give points only on the day of their article.
            Game.GoTo(Timestamp.Now + Duration.Days(1));
        }
        Assert.NotEqual(0, count);
    }
}
