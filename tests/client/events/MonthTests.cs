using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays a whole season, and the town week that takes place in it, in one running game. The clock jumps from visit to visit.</summary>
public sealed class MonthTests : GameTests
{
    /// <summary>The number of days from the start of the season to the start of the town week.</summary>
    const int DaysBeforeTownWeek = 14;

    /// <summary>More points than any article of the town week needs for its last award.</summary>
    const int PointsForAnArticle = 5000;

    readonly EventPlayer _player;

    public MonthTests() : base(new(events: true, frameTime: .1f)) => _player = new(App);

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;
    static SeasonPassAwardData.AwardPack[] Stages => Season.data.awardsData.awards;
    static CoreEventPromoData TownWeek => GameData.All<CoreEventPromoData>().Single();

    /// <summary>The icon of the town week. Null if it isn't running.</summary>
    static EventIconView? Newspaper => MainScreen.Instance!.EventList.Elements<EventIconView>().SingleOrDefault();

    [Theory]
    [InlineData(10, false)]
    [InlineData(30, true)]
    public void EachArticleAndStageGivesItsAwardsOnceAndTheNextSeasonStarts(int level, bool buysGoldenPass)
    {
        var firstDay = StartNextSeason(level);
        if (buysGoldenPass)
            BuyGoldenPass();
        int cash = Inventory.InstanceReadonly.cash + GetCash(buysGoldenPass);

        for (int day = 0; day < TownWeek.dayData.Length; day++)
        {
            Game.GoTo(firstDay + Duration.Days(DaysBeforeTownWeek + day));
            CompleteArticle(day);
            VisitSeason();
        }
        EndTownWeek(firstDay + Duration.Days(DaysBeforeTownWeek + TownWeek.dayData.Length));
        CompleteRemainingStages();
        AssertAllAwardsAreTaken(buysGoldenPass);
        Assert.Equal(cash, Inventory.InstanceReadonly.cash);

        EndSeason();
        AssertNextSeasonHasStarted();
        // Players without a golden pass get a last offer to buy it. They have never paid, so no other offer opens automatically.
        Assert.Equal(!buysGoldenPass, _player.SeenScreens.Contains(typeof(SeasonPassGoldLastChanceScreen)));
        Assert.True(buysGoldenPass || !_player.SeenScreens.Contains(typeof(PromoScreen)));
    }

    /// <summary>Goes to the first day of the next season.</summary>
    /// <returns>The time of the player's first visit.</returns>
    Timestamp StartNextSeason(int level)
    {
        var firstVisit = GameData.All<SeasonPassData>().Single().NearestSchedule.EndTime + Duration.Hours(8);
        Game.RestartLater(firstVisit - GameTime.time, wallet => wallet.level = level);
        _player.ReturnToMainScreen();
        return firstVisit;
    }

    void BuyGoldenPass()
    {
        Game.BuyGoldenPass(App.OpenSeason());
        App.Until(() => Season.HasGoldenPass);
        _player.ReturnToMainScreen();
    }

    /// <summary>Returns how many diamonds the season and the town week give. Includes diamonds in place of awards that the player can't use.</summary>
    static int GetCash(bool hasGoldenPass)
    {
        var awards = new List<ItemStack>();
        for (int stage = 0; stage < Stages.Length; stage++)
        {
            var (normal, golden) = (Stages[stage].award, Stages[stage].goldenAward);
            awards.Add(Season.GetFinalAward(normal, stage, isGolden: false));
            if (hasGoldenPass && !golden.isPerk)
                awards.Add(Season.GetFinalAward(golden.award, stage, isGolden: true));
        }
        foreach (var step in TownWeek.dayData.SelectMany(day => day.Awards).Concat(TownWeek.GlobalAwards))
            awards.AddRange(step.awards);
        return awards.Where(award => award.IsCurrency(CurrencyType.Cash)).Sum(award => award.amount);
    }

    /// <summary>Reads the newspaper on a day of the town week, does the season's and the day's tasks, and collects the awards in the newspaper.</summary>
    void CompleteArticle(int day)
    {
        App.Until(() => Top is ArticlesScreen);
        App.Until(() => ((ArticlesScreen)Top).StagesList[day].TasksButton != null);
        _player.ReturnToMainScreen();
        DoSeasonTasks();
        App.Await(new AddTownWeekPoints { points = PointsForAnArticle }.WaitForServerApprove());
        App.Advance(1);

        App.Click(Newspaper!.Rect);
        App.Until(() => Top is SuccessBuyScreen);
        var article = ScreenController.Instance.GetScreenNow<ArticlesScreen>()!.StagesList[day];
        Assert.False(article.StageBar!.Object.Active);
        _player.ReturnToMainScreen();
    }

    /// <summary>Opens the newspaper, and lets the town week end meanwhile.</summary>
    void EndTownWeek(Timestamp nextDay)
    {
        App.Click(Newspaper!.Rect);
        App.Until(() => Top is ArticlesScreen);
        Game.GoTo(nextDay);
        App.Until(() => Top is ArticlesEndScreen);
        _player.ReturnToMainScreen();
        Assert.Null(Newspaper);
    }

    void CompleteRemainingStages()
    {
        while (!Season.IsLastStage)
        {
            Game.GoTo(GameTime.time + Duration.Days(1));
            _player.ReturnToMainScreen();
            DoSeasonTasks();
            App.Advance(1);
            VisitSeason();
        }
    }

    static void AssertAllAwardsAreTaken(bool hasGoldenPass)
    {
        Assert.Equal((Stages.Length, hasGoldenPass ? Stages.Length : 0), (Season.receivedAwardIndexes.Count, Season.receivedGoldAwardIndexes.Count));
        Assert.Equal(hasGoldenPass ? Season.data.awardsData.GetPerksMaxLevelMap().Count : 0, Perks.InstanceReadonly.active.Count);
    }

    /// <summary>Opens the season's screen, and lets the season end meanwhile.</summary>
    void EndSeason()
    {
        App.Click(SeasonSteps.Button);
        App.Until(() => Top is SeasonPassScreen);
        Assert.DoesNotContain(typeof(SeasonPassGoldLastChanceScreen), _player.SeenScreens);
        Game.GoTo(Season.endTime + Duration.Hours(1));
        App.Until(() => Top is SeasonPassEndScreen);
        _player.ReturnToMainScreen();
    }

    static void AssertNextSeasonHasStarted()
    {
        Assert.Equal((0, false), (Season.lastCompletedStage, Season.HasGoldenPass));
        Assert.Empty(Perks.InstanceReadonly.active);
    }

    /// <summary>Opens the season's screen and takes all awards.</summary>
    void VisitSeason()
    {
        App.Click(SeasonSteps.Button);
        App.Until(() => Top is SeasonPassScreen);
        _player.ReturnToMainScreen();
    }

    void DoSeasonTasks() => App.Await(new FinishSeasonTasks { includesLongTerm = true }.WaitForServerApprove());
}
