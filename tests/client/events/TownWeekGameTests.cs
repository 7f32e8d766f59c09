using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests of the town week, an event whose newspaper has a new article each day.</summary>
public abstract class TownWeekGameTests() : GameTests(new(events: true))
{
    /// <summary>Enough points for one award of the first or third article, but not for two. Players of a higher level may need more.</summary>
    private protected const int PointsForAnAward = 60;

    private protected static CoreEventPromoData Data => GameData.All<CoreEventPromoData>().Single();

    /// <summary>The player's progress in the event. Null before the event is announced, and after it has ended.</summary>
    private protected static CoreEventPromoProgress? Progress => (CoreEventPromoProgress?)Promotions.InstanceReadonly.progress[Data];

    /// <summary>The icon on the main screen that opens the newspaper. Null if the event isn't running.</summary>
    private protected static EventIconView? Icon => MainScreen.Instance!.EventList.Elements<EventIconView>().SingleOrDefault();

    /// <summary>Restarts the game in the first hours of the event, and closes the newspaper, which opens automatically.</summary>
    private protected void StartTownWeek()
    {
        RestartInTownWeek(Duration.Hours(1));
        App.Until(() => Top is ArticlesScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
    }

    /// <summary>Restarts the game at a time relative to the start of the event, with a player whose level is high enough for it.</summary>
    private protected void RestartInTownWeek(Duration sinceStart) =>
        Game.RestartLater(Data.NearestSchedule.startTime.TimeLeft + sinceStart, wallet => wallet.level = 10);

    /// <summary>Waits for a condition, and closes the season's screen, which may open first on a new day.</summary>
    private protected void WaitOnNewDay(Func<bool> condition) => App.Until(() =>
    {
        if (Top is SeasonPassScreen { active: true } season)
            season.Close();
        return condition();
    });

    private protected void AddPoints() => App.Await(new AddTownWeekPoints { points = PointsForAnAward }.WaitForServerApprove());
}
