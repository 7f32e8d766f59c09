namespace Corvane.Client.Tests;

/// <summary>Tests the tasks that the articles of the town week list.</summary>
public sealed class TownWeekTaskTests : TownWeekGameTests
{
    [Fact]
    public void WorkshopTaskLeadsToTheWorkshopOrTheShop()
    {
        var bakery = Game.BuildBakery();
        var bakeryDay = new CoreEventRecycleDayData { targetRecipes = bakery.Recipes!.data };
        Assert.Same(bakery, ArticleTasks.Find(bakeryDay, CoreEventDayData.DayType.Recycle));
        // The player doesn't have the building for this task, but the shop sells it.
        var sugarDay = GameData.All<CoreEventRecycleDayData>().Single();
        Assert.Null(ArticleTasks.Find(sugarDay, CoreEventDayData.DayType.Recycle));
        Assert.Equal("sugarFactory", ArticleTasks.FindOffer(sugarDay, CoreEventDayData.DayType.Recycle)?.name);
    }

    [Fact]
    public void EachAvailableTaskSaysHowManyPointsItGives()
    {
        RestartInTownWeek(Duration.Hours(1));
        App.Until(() => Progress != null);
        foreach (var day in Data.dayData)
        {
            var availableTasks = day.TaskDescriptions.Where(task => ArticleTasks.Find(day, task.dayType) != null);
            Assert.All(availableTasks, task => Assert.NotNull(ArticlePoints.Find(day, task.dayType)));
            Game.GoTo(Timestamp.Now + Duration.Days(1));
        }
    }
}
