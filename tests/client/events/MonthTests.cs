using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays a whole season, and the town week that takes place in it, in one running game. The clock jumps from visit to visit.</summary>
public sealed class MonthTests : GameTests
{
    /// <summary>The number of days from the start of the season to the start of the town week.</summary>
    const int WeekBegins = 14;

    /// <summary>The types of all screens that <see cref="Visit"/> has handled.</summary>
    readonly HashSet<Type> _seen = [];

    readonly TutorialPlayer _tutorialPlayer;

    public MonthTests() : base(new(events: true, frameTime: .1f)) => _tutorialPlayer = new(App) { OnIdle = () => { } };

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;
    static CoreEventPromoData WeekData => GameData.All<CoreEventPromoData>().Single();
    static EventIconView? Newspaper => MainScreen.Instance!.EventList.Elements<EventIconView>().SingleOrDefault();
    static SceneObject Lantern => MainScreen.Instance!.Object.GetBelow<SeasonPassButton>()!.Target;

    [Theory]
    [InlineData(10, false)]
    [InlineData(30, true)]
    public void EachArticleAndStageGivesItsAwardsOnceAndTheNextSeasonStarts(int level, bool buysTicket)
    {
        var begin = GameData.All<SeasonPassData>().Single().NearestSchedule.EndTime + Duration.Hours(8);
        Game.RestartLater(begin - GameTime.time, wallet => wallet.level = level);
        Visit();
        if (buysTicket)
            BuyTicket();
        int cash = Inventory.InstanceReadonly.cash + GetCash(buysTicket);
        var end = Season.endTime;

        // The town week starts two weeks after the start of the season. Its newspaper has a new article each day.
        for (int day = 0; day < WeekData.dayData.Length; day++)
        {
            Game.GoTo(begin + Duration.Days(WeekBegins + day));
            App.Until(() => Top is ArticlesScreen);
            App.Until(() => ((ArticlesScreen)Top!).StagesList[day].TasksButton != null);
            Visit();
            Work(points: 5000);
            App.Click(Newspaper!.Rect);
            App.Until(() => Top is SuccessBuyScreen);
            Assert.False(ScreenController.Instance.GetScreenNow<ArticlesScreen>()!.StagesList[day].StageBar!.Object.Active);
            Visit();
            VisitSeasonScreen();
        }
        // The newspaper is open when the week ends.
        App.Click(Newspaper!.Rect);
        App.Until(() => Top is ArticlesScreen);
        Game.GoTo(begin + Duration.Days(WeekBegins + 7));
        App.Until(() => Top is ArticlesEndScreen);
        Visit();
        Assert.Null(Newspaper);

        while (!Season.IsLastStage)
        {
            Game.GoTo(GameTime.time + Duration.Days(1));
            Visit();
            Work();
            VisitSeasonScreen();
        }
        Assert.Equal((20, buysTicket ? 20 : 0), (Season.receivedAwardIndexes.Count, Season.receivedGoldAwardIndexes.Count));
        Assert.Equal(cash, Inventory.InstanceReadonly.cash);
        Assert.Equal(buysTicket ? 4 : 0, Perks.InstanceReadonly.active.Count);

        // The season ends while its screen is open. Players without a golden pass then get a last offer to buy it. They have never paid, so no other
        // offer opens automatically.
        App.Click(Lantern);
        App.Until(() => Top is SeasonPassScreen);
        Assert.DoesNotContain(typeof(SeasonPassGoldLastChanceScreen), _seen);
        Game.GoTo(end + Duration.Hours(1));
        App.Until(() => Top is SeasonPassEndScreen);
        Visit();
        Assert.Equal((0, false), (Season.lastCompletedStage, Season.HasGoldenPass));
        Assert.Empty(Perks.InstanceReadonly.active);
        Assert.Equal(!buysTicket, _seen.Remove(typeof(SeasonPassGoldLastChanceScreen)));
        Assert.True(buysTicket || !_seen.Contains(typeof(PromoScreen)));
    }

    /// <summary>Returns how many diamonds the season and the town week give. Includes diamonds in place of awards that the player can't use.</summary>
    /// <param name="hasTicket">Whether the player has the golden pass.</param>
    static int GetCash(bool hasTicket)
    {
        var stages = Season.data.awardsData.awards;
        var lamps = Enumerable.Range(0, stages.Length)
            .SelectMany(stage => new[] { false, true }
                .Where(isGolden => !isGolden || hasTicket && !stages[stage].goldenAward.isPerk)
                .Select(isGolden => Season.GetFinalAward(stages[stage].Get(isGolden), stage, isGolden)));
        var articles = WeekData.dayData.SelectMany(day => day.Awards).Concat(WeekData.GlobalAwards).SelectMany(step => step.awards);
        return lamps.Concat(articles).Where(stack => stack.IsCurrency(CurrencyType.Cash)).Sum(stack => stack.amount);
    }

    /// <summary>Handles all screens and tutorials that open automatically, until the player is back on the main screen.</summary>
    void Visit()
    {
        for (int quiet = 0, seconds = 0; quiet < 2; seconds++)
        {
            Assert.True(seconds < 300, $"Stuck at {TutorialPlayer.Describe()}");
            App.Advance(1);
            if (Top is not { Locked: false } top
                || top is SeasonPassScreen { IsWatched: true }
                || ScreenController.Instance.Locked
                || ScreenController.Instance.InTransition
                || DropSystem.Active)
                continue;
            // If the player has received a skin, a tutorial shows the building for which it is made.
            if (TutorialSystem.active)
            {
                _tutorialPlayer.Act();
                continue;
            }
            _seen.Add(top.GetType());
            bool isHome = top is MainScreen && !MainScreen.Instance!.IsEditing;
            quiet = isHome ? quiet + 1 : 0;
            if (!isHome)
                App.Click(GetNext(top));
        }
    }

    Vector2 GetNext(UIScreen top)
    {
        if (top is SeasonPassScreen { RewardsTab: { } road } && road.Object.IsLive)
        {
            var ready = Enumerable.Range(0, 20)
                .SelectMany(stage => new[] { road.GetAwardView(stage, isGolden: false)!, road.GetAwardView(stage, isGolden: true)! })
                .Where(view => view.CanTakeAward)
                .ToArray();
            if (Array.Find(ready, view => App.Center(view.Rect).X is var x && x > road.Rect.ScreenAt(0, 0).X && x < road.Rect.ScreenAt(1, 0).X) is { } award)
                return App.Center(award.TakeButton.Rect);
            if (ready.Length > 0)
                return App.Center((road.LeftAwardTip.Object.IsLive ? road.LeftAwardTip : road.RightAwardTip).Rect);
        }
        var button = top switch
        {
            MainScreen => MainScreen.Instance!.EditTool.ApplyButton,
            SeasonPassAwardScreen gift => gift.CollectButton,
            SeasonPassLockedAwardScreen swap => swap.GetButton,
            SeasonPassEndScreen end => end.CollectButton,
            ArticlesEndScreen end => end.CollectButton,
            LeaveLevelPopup race => race.LeaveButton,
            // A window can have more pages outside the visible area. Their close buttons must not be clicked.
            _ => (UIComponent?)top.Object.AllBelow<RoundButton>().ToArray()
                .FirstOrDefault(button => button.IsCross && button.Object.IsLive && App.Center(button.Rect).X is > 0 and < 1280),
        };
        return button != null ? App.Center(button.Rect) : new(640, 100);
    }

    void VisitSeasonScreen()
    {
        App.Click(Lantern);
        App.Until(() => Top is SeasonPassScreen);
        Visit();
    }

    void BuyTicket()
    {
        App.Click(Lantern);
        App.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false } && !ScreenController.Instance.Locked);
        App.Advance(1);
        App.Click(((SeasonPassScreen)Top!).Ticket.BuyButton.Rect);
        App.Until(() => Top is SeasonPassOfferScreen);
        App.Advance(1);
        App.Click(((SeasonPassOfferScreen)Top!).BuySimpleOfferButton.Rect);
        App.Click(Game.WaitForQuestion());
        App.Until(() => Season.HasGoldenPass);
        Visit();
    }

    /// <summary>Completes all tasks of the season, and adds points in the town week.</summary>
    void Work(int points = 0)
    {
        App.Await(new CompleteSeasonTasks().WaitForServerApprove());
        if (points > 0)
            App.Await(new AddTownWeekPoints { points = points }.WaitForServerApprove());
        App.Advance(1);
    }

    sealed class CompleteSeasonTasks : Module<Quests>.Request
    {
        protected override void Process(Quests quests)
        {
            foreach (var quest in quests.progress.Values.Where(quest => quest.data is SeasonPassDailyQuestData or LongTermQuestData).ToArray())
                quest.ForceReachTargetValue();
        }
    }

    sealed class AddTownWeekPoints : Module<Promotions>.Request
    {
        public int points;

        protected override void Process(Promotions promotions) => promotions.progress.Values.OfType<CoreEventPromoProgress>().Single().AddPoints(points);
    }
}
