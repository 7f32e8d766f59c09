/*
 * Drives the running game through a season by restarting it with a chosen player, clicking on the
 * screens, and comparing what they show with the state of the modules. A test first moves the
 * clock and sets the wallet with Game.RestartLater, then lets App.Until wait for a state before it
 * clicks or reads. OpenTasks brings a test to the tasks once the screen accepts clicks, while
 * OpenWithTasksDone hands over the screen with its animation still to come, so that tests can
 * interrupt it. FinishTasks and RaiseLevel change the state through requests where clicks would
 * take too long. Season may only be read once a season has started.
 */
using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Plays a season from its introduction to its last day, with real clicks.</summary>
public sealed class SeasonTests : GameTests
{
    /// <summary>
    /// Looked up again at each access, so after a change of season it gives the new progress. Tests
    /// that compare before and after must copy the old value first.
    /// </summary>
    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;
    static Inventory Wallet => Inventory.InstanceReadonly;

    /// <summary>The introduction ends at the panel of the golden pass. A click on it opens the offer; a click elsewhere only ends the introduction.</summary>
    /// <param name="lastClick">The horizontal position of the last click, as a share of the panel's width. More than 1 is outside.</param>
    [Theory]
    [InlineData(.3f)]
    [InlineData(2)]
    public void ANewSeasonIsIntroducedOnce(float lastClick)
    {
        // The season starts at level 8 or below, so 12 is enough. With knowsSeason set to false,
        // the start screen appears instead of the season simply being active.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, knowsSeason: false);
        App.Until(() => Top is SeasonPassStartEventScreen);
        App.Advance(1);
        int money = Wallet.money;
        App.Click(((SeasonPassStartEventScreen)Top).StartButton.Rect);

        // The start screen must have gone as well, because the next line looks for the season's
        // button below the top screen.
        App.Until(() => TutorialSystem.currentStep != null && Top is MainScreen);
        App.Advance(1);
        App.Click(Top.Object.GetBelow<SeasonPassButton>()!.Target.Rect.ScreenAt(.5f, .5f));
        App.Until(() => Top is SeasonPassScreen);
        var screen = (SeasonPassScreen)Top;
        // Each click leads to the next step: the texts, the tab with awards, the first award, and the golden pass.
        for (int i = 0; i < 40 && TutorialSystem.active; i++)
        {
            // Each round waits a second and clicks once. If the tutorial gets stuck, the loop
            // gives up after 40 rounds, and the check for an active tutorial below fails.
            App.Advance(1);
            // The click on the panel has opened the offer. Another round would click on things
            // that now lie behind it.
            if (Top is SeasonPassOfferScreen)
                break;
            // The order matters: an open award screen covers the tabs, so its button comes first.
            // Null means that the awards are shown and nothing is left to take, so only the golden
            // pass remains.
            var next = Top is SeasonPassAwardScreen gift ? gift.CollectButton
                : screen.RewardsTab.Object.IsLive && screen.RewardsTab.GetFirstAwardView().TakeButton is { Object.IsLive: true } take ? take
                : screen.RewardsTab.Object.IsLive ? null : (UIComponent)screen.Tabs[1];
            // At .3, the click lands inside the panel. At 2, it lands a whole panel width beyond
            // the right edge.
            App.Click(next?.Rect.ScreenAt(.5f, .5f) ?? screen.Ticket.Rect.ScreenAt(lastClick, .3f));
        }

        App.Advance(2);
        Assert.False(TutorialSystem.active);
        // Only the click inside, .3, may open the offer; with 2, the introduction must end without
        // it.
        Assert.Equal(lastClick < 1, Top is SeasonPassOfferScreen);
        // The first award is collected on the way to the panel, so the 150 coins come with either
        // last click.
        Assert.Equal(money + 150, Wallet.money);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(2);
        // Nothing may open by itself in the two seconds after closing, which shows that the
        // introduction doesn't come back.
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>
    /// The "or" belongs to the type pattern and binds before "&amp;&amp;", so both exclusions below
    /// apply to daily and long-term tasks alike.
    /// </summary>
    [Fact]
    public void EachSeasonTaskLeadsToWhereItIsDone()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 30, people: 300, build: city => city.lastDistrict = 2);
        // Leaves out tasks that open no screen now, because the apple trees are still growing and no event with mini-games is running.
        foreach (var data in GameData.All<QuestBaseData>().Where(data =>
            data is SeasonPassDailyQuestData or LongTermQuestData && data.name != "walkApples" && data.elements[0] is not MinigameLevelCompleteStep))
        {
            // A fresh progress is made from the task's first step, so the player needn't have been
            // given the task.
            var task = new QuestStepProgress();
            task.Init(data.elements.First());
            QuestGuide.Show(task).Forget();
            App.Until(() => Top is not MainScreen || TutorialSystem.active, 8);
            // If the player doesn't have the building for the task, a tutorial shows it in the shop.
            if (TutorialSystem.active)
                new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
            // The next task must start from the main screen. A screen left open would fulfil its
            // wait at once, even if the task led nowhere.
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
    }

    [Fact]
    public void SeasonCounterStopsAtTheTargetOfTheTask()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
        var task = Quests.InstanceReadonly.progress.Values.First(quest => quest.data.elements[0] is EarnResourcesStep);
        var wanted = ((EarnResourcesStep)task.data.elements[0]).stack;
        // For a target of 5, the player gets 10 items, and the counter must still show 5.
        App.Await(new ChangeInventory { stacks = [wanted.WithAmount(2 * (int)task.GetTargetValue())] }.WaitForServerApprove());
        App.Until(() => ProgressWidgets.Instance!.Shown.Any());
        var shown = ProgressWidgets.Instance!.Shown.First();
        Assert.Equal((int)task.GetTargetValue(), shown.CurrentProgress);
    }

    /// <summary>The game keeps running for a week.</summary>
    [Fact]
    public void NewSeasonTasksComeWithoutARestart()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
        // Held until the method ends, so that no screen opens by itself while the clock jumps.
        using var quiet = AutoScreenSystem.Lock();
        int today = Season.dailyQuests.day;
        // The clock goes one second past the moment, because a timer hasn't ended yet when the
        // clock is exactly at its end.
        Game.GoTo(Season.GetDailyQuestsUpdateTime(GameTime.timezone) + Duration.Seconds(1));
        App.Advance(1);
        Assert.Equal(today + 1, Season.dailyQuests.day);
        // Counted after the jump to the next day, so that only the second jump can explain a
        // higher number.
        int longTasks = Season.GetActiveLongTermQuests().Count();
        Game.GoTo(Season.NextLongTermQuestStartTime + Duration.Seconds(1));
        App.Advance(1);
        Assert.True(Season.GetActiveLongTermQuests().Count() > longTasks, "The long tasks of the next week haven't come.");
    }

    [Fact]
    public void SeasonButtonCountsFinishedTasks()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
        // The button also counts the first award, which the player hasn't taken.
        var count = Top.Object.GetBelow<SeasonPassButton>()!.Object.GetBelow<NotifyCounter>()!;
        Assert.Equal(1, count.Count);
        new FinishTasks { ids = [.. Season.GetActiveLongTermQuests().Take(2).Select(quest => quest.questId)] }.Run();
        App.Frames(2);
        // The untaken award still counts as one, and the two finished tasks add two.
        Assert.Equal(3, count.Count);
    }

    [Fact]
    public void RunningSeasonWaitsForThePlayersLevel()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 7, knowsSeason: false);
        App.Advance(3);
        Assert.False(SeasonPass.InstanceReadonly.IsActive);
        // Raises level 7 to 8. The start screen must then come without a restart.
        App.Await(new RaiseLevel().WaitForServerApprove());
        App.Until(() => Top is SeasonPassStartEventScreen);
        App.Advance(1);
    }

    [Fact]
    public void LockedSeasonAvatarLeadsToTheSeason()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
        App.Await(ScreenController.Screen<ProfileScreen>().Show(true));
        App.Advance(1);
        var card = (ProfileScreen)Top;
        var worn = card.CurrentAvatar;
        // Single also demands that exactly one avatar is locked; with none or several, the test
        // fails here.
        App.Click(card.Avatars.Single(view => !view.data.isAvailable).Rect);
        App.Advance(1);
        // A click on a locked avatar only shows its tooltip, and the player keeps the one they
        // wear.
        Assert.Equal(worn, card.CurrentAvatar);
        App.Click(card.AvatarTooltip.ShowButton.Rect);
        App.Advance(2);
        Assert.IsType<SeasonPassScreen>(Top);
    }

    /// <summary>The season has four sections of five stages. The player has the golden pass and is working towards stage 7.</summary>
    [Fact]
    public void LanternsHaveTheColourOfTheirSection()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
        // The points complete several stages, which would otherwise open the season's screen
        // before OpenTasks can click on its button.
        using var quiet = AutoScreenSystem.Lock();
        // The stages up to 6 need 190 points, so 200 leave the player ten points into stage 7.
        App.Await(new ChangeInventory
        {
            stacks = [ItemStack.SpecialItem(Season.data.goldenPassItem, 1), ItemStack.SpecialItem(Season.data.pointsItem, 200)]
        }.WaitForServerApprove());
        OpenTasks();
        var screen = (SeasonPassScreen)Top;
        App.Click(screen.Tabs[(int)SeasonPassScreen.TabType.Perks].Rect);
        App.Advance(1);
        var perks = screen.Object.GetBelow<SeasonPassPerksTab>()!;
        // Stages count from 0, so the second section, Silver, has the stages 5 to 9 and includes
        // stage 7. Stages 10 and 12 lie in Gold, and 15 begins Diamond.
        Assert.Equal([SeasonPassAwardData.Section.Silver], Shown(screen.ProgressBar));
        Assert.Equal([SeasonPassAwardData.Section.Silver], Shown(screen.Ticket.Stand));
        // The next levels of the perks come with the stages 10, 12, 15 and 7.
        Assert.Equal(
            [SeasonPassAwardData.Section.Gold, SeasonPassAwardData.Section.Gold, SeasonPassAwardData.Section.Diamond, SeasonPassAwardData.Section.Silver],
            Shown(perks));

        // Index 2 is the third perk, whose next level comes with stage 15, so its tooltip must
        // show Diamond.
        App.Click(perks.Perks.ElementAt(2).Rect);
        App.Advance(1);
        Assert.Equal([SeasonPassAwardData.Section.Diamond], Shown(perks.Object.GetBelow<SeasonPassPerkTooltip>()!));

        // Hidden icons are left out. The comparisons also check the number and order of the
        // lanterns.
        static IEnumerable<SeasonPassAwardData.Section> Shown(UIComponent part) =>
            part.Object.AllBelow<SeasonStageSectionIcon>().ToArray().Where(icon => icon.Object.IsLive).Select(icon => icon.Section);
    }

    [Fact]
    public void ScrollingTheSeasonTasksOpensNone()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        // This is a position on the screen, not the card itself, so the click after the drag hits
        // whichever card has been scrolled there.
        var card = App.Center(OpenTasks().Cards.Last(card => !card.IsEmpty).Card);
        var screen = Top;
        App.Drag(4, card, card - new Vector2(200, 0));
        App.Advance(1);
        Assert.Same(screen, Top);
        Assert.DoesNotContain(screen.Object.AllBelow<SeasonPassTaskTooltip>().ToArray(), tooltip => tooltip.Object.IsLive);
        // The counter-check: a plain click at the same place does open a tooltip, so it was the
        // drag that prevented one before.
        App.Click(card);
        App.Advance(1);
        Assert.True(screen.Object.GetBelow<SeasonPassTaskTooltip>()!.Object.IsLive);
    }

    /// <summary>The next long tasks come a week after the player has started the season.</summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(5, false)]
    public void NewLongTasksAreOnlyAnnouncedIfTheyComeBeforeTheEndOfTheSeason(int daysLeft, bool isAnnounced)
    {
        // Jumps to the given number of days before the end. With 10 days left, the next tasks come
        // after 7, in time to be announced; with 5, they would come two days too late.
        Game.RestartLater(GameData.All<SeasonPassData>().Single().NearestSchedule.EndTime.TimeLeft - Duration.Days(daysLeft), wallet => wallet.level = 12);
        Assert.Equal(isAnnounced, OpenTasks().LongTimer.Object.IsLive);
    }

    /// <summary>The player finishes the first and the last of the long tasks. There are more of them than fit on the screen.</summary>
    [Fact]
    public void EachFinishedLongTaskIsScrolledIntoView()
    {
        var begin = GameData.All<SeasonPassData>().Single().NearestSchedule.EndTime + Duration.Hours(8);
        Game.RestartLater(begin.TimeLeft, wallet => wallet.level = 12);
        // The player's season begins at the first restart, so the second week's tasks come after
        // seven days. A single jump of the same length would leave only one week of tasks.
        Game.RestartLater(Duration.Days(8));
        var tab = OpenTasks();
        SeasonPassQuestView[] cards = [.. tab.Cards.Where(card => card.data is { type: SeasonPassQuestView.Type.LongTermActive })];
        new FinishTasks { ids = [cards[0].data!.questProgress!.questId, cards[^1].data!.questProgress!.questId] }.Run();
        // The cards must be in this order, because the loop waits for the first one to be
        // completed before it looks at the last.
        foreach (var card in (SeasonPassQuestView[])[cards[0], cards[^1]])
        {
            // A finished card grows for a moment before it falls.
            App.Until(() => card.Card.Object.Scale.X > 1);
            Assert.True(tab.LongRow.Rect.ContainsScreen(App.Center(card.Card)));
        }
    }

    /// <summary>The player changes the tab while the completed tasks are still being shown. All of them must count.</summary>
    [Fact]
    public void ChangingTheTabSkipsTheAnimationOfCompletedTasks()
    {
        var screen = OpenWithTasksDone();
        // Both conditions together mean that the animation is running and rewards are flying,
        // which is the moment to interrupt.
        App.Until(() => screen.IsWatched && DropSystem.Active);
        App.Click(screen.Tabs[(int)SeasonPassScreen.TabType.Perks].Rect);
        App.Advance(.1f);
        Assert.Equal((true, false), (screen.Tabs[(int)SeasonPassScreen.TabType.Perks].IsChosen, screen.IsWatched));
        App.Advance(3);
        Assert.True(screen.Tabs[(int)SeasonPassScreen.TabType.Perks].IsChosen);
        // The day's tasks give 30 points: 20 complete stage 1, and 10 count towards stage 2.
        Assert.Equal(new(2, 10), SeasonPassMainProgress.GetStageState(Season));
        App.Click(screen.Tabs[(int)SeasonPassScreen.TabType.Awards].Rect);
        App.Frames(2);
        Assert.Equal(SeasonPassAwardView.AwardItemState.Ready, screen.RewardsTab.GetAwardView(1, isGolden: false)!.State);
    }

    [Fact]
    public void ClosingTheSeasonDuringTheAnimationKeepsAllRewards()
    {
        var screen = OpenWithTasksDone();
        App.Until(() => screen.IsWatched && DropSystem.Active);
        App.Click(App.Center(screen.TasksTab.Rect));
        App.Advance(.1f);
        Assert.True(screen.IsWatched);
        App.Click(TutorialSteps.GetCross(screen)!.Rect);
        App.Advance(.5f);
        Assert.IsType<MainScreen>(Top);
        // FakeInventory leaves out rewards that are still flying, so the amounts can only match
        // once they have all landed.
        App.Until(() => !DropSystem.Active);
        App.Advance(1);
        Assert.Equal((Wallet.money, Wallet.experience), (FakeInventory.Money, FakeInventory.Experience));

        App.Click(Top.Object.GetBelow<SeasonPassButton>()!.Target.Rect);
        App.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false });
        Assert.Equal(new(2, 10), SeasonPassMainProgress.GetStageState(Season));
    }

    /// <summary>
    /// The parts build on each other: the golden awards are only locked until the purchase, and the
    /// end of the season needs awards that are still untaken.
    /// </summary>
    [Fact]
    public void SeasonAwardsComeFromStagesTheGoldenPassAndTheEndOfTheSeason()
    {
        var screen = OpenWithTasksDone();

        // Three tasks give thirty points: twenty complete one stage, and ten count towards the next.
        App.Until(() => Season.lastCompletedStage == 1 && screen is { IsWatched: false, RewardsTab.Object.IsLive: true });
        Assert.Equal(new(2, 10), SeasonPassMainProgress.GetStageState(Season));
        Assert.Empty(Season.dailyQuests.quests);

        // When players without a golden pass collect an award, they also see what the pass would give them.
        var first = screen.RewardsTab.GetFirstAwardView();
        int money = Wallet.money;
        // Stage 0 is complete from the start, and stage 1 through the tasks, so two awards are
        // ready.
        Assert.Equal(2, screen.RewardsCounter.Count);
        App.Click(first.TakeButton.Rect);
        App.Until(() => Top is SeasonPassAwardScreen);
        App.Advance(1);
        Assert.Equal(2, ((SeasonPassAwardScreen)Top).GoldenAwards.Count());
        App.Click(((SeasonPassAwardScreen)Top).CollectButton.Rect);
        App.Advance(4);
        Assert.Equal(money + 150, Wallet.money);
        Assert.Equal(SeasonPassAwardView.AwardItemState.Taken, first.State);
        Assert.Equal(1, screen.RewardsCounter.Count);

        var golden = screen.RewardsTab.GetAwardView(0, isGolden: true)!;
        Assert.Equal(SeasonPassAwardView.AwardItemState.Locked, golden.State);
        App.Click(screen.Ticket.BuyButton.Rect);
        App.Until(() => Top is SeasonPassOfferScreen);
        App.Advance(1);
        App.Click(((SeasonPassOfferScreen)Top).BuySimpleOfferButton.Rect);
        App.Click(Game.WaitForQuestion());
        App.Until(() => Season.HasGoldenPass && Top is SuccessBuyScreen);
        // The golden award of stage 1 is a perk and takes effect with the purchase, whereas that
        // of stage 0 becomes ready to be collected.
        Assert.Equal(1, Perks.InstanceReadonly.GetState(PerkType.StorageLimit)!.level);
        App.Advance(1);
        App.Click(new Vector2(640, 100));
        App.Until(() => golden.State == SeasonPassAwardView.AwardItemState.Ready && !screen.IsWatched);
        Assert.False(screen.Ticket.BuyButton.Object.IsLive);
        App.Await(ScreenController.Instance.CloseAllScreens());

        // The season ends while the player is away. They get the remaining awards, and the next season starts.
        var last = Season.endTime;
        Game.RestartLater(last - GameTime.time + Duration.Hours(1));
        // An offer may come before the end screen. It is closed if so, since the end screen only
        // gets to the top afterwards.
        App.Until(() => Top is SeasonPassEndScreen or PromoScreen);
        App.Advance(1);
        if (Top is PromoScreen offer)
            offer.Close();
        App.Until(() => Top is SeasonPassEndScreen);
        App.Advance(1);
        App.Click(((SeasonPassEndScreen)Top).CollectButton.Rect);
        App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);
        Assert.True(Season.endTime > last);
        Assert.Equal(0, Season.lastCompletedStage);
        Assert.False(Season.HasGoldenPass);
    }

    /// <summary>
    /// Needs the main screen on top, because it looks for the season's button there.
    /// </summary>
    SeasonPassTasksTab OpenTasks()
    {
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
        App.Click(Top.Object.GetBelow<SeasonPassButton>()!.Target.Rect);
        // Until the screen has shown what is new, it ignores most clicks, and the click on the tab
        // would be lost.
        App.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false } && !ScreenController.Instance.Locked);
        App.Advance(1);
        var screen = (SeasonPassScreen)Top;
        App.Click(screen.Tabs[(int)SeasonPassScreen.TabType.Tasks].Rect);
        App.Advance(1);
        return screen.TasksTab;
    }

    /// <summary>Completes all tasks of the day, and opens the season's screen, which then animates the progress.</summary>
    SeasonPassScreen OpenWithTasksDone()
    {
        // The daily tasks exist only once the season has started, so the first restart starts it
        // and the second one finishes them.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        Game.RestartLater(Duration.Minutes(1), quests: quests =>
        {
            foreach (var quest in quests.progress.Values.Where(quest => quest.data is SeasonPassDailyQuestData))
                quest.ForceReachTargetValue();
        });
        Assert.IsType<MainScreen>(Top);
        App.Click(Top.Object.GetBelow<SeasonPassButton>()!.Target.Rect);
        App.Until(() => Top is SeasonPassScreen);
        // Returns without waiting for the animation, so callers must wait for the state that they
        // need.
        return (SeasonPassScreen)Top;
    }

    sealed class FinishTasks : Module<Quests>.Request
    {
        public QuestId[] ids = [];

        /// <summary>
        /// Each id must belong to a task that the player has, or the request fails.
        /// </summary>
        protected override void Process(Quests quests)
        {
            foreach (var id in ids)
                quests.GetProgress(id)!.ForceReachTargetValue();
        }
    }

    sealed class RaiseLevel : Module<Inventory>.Request
    {
        protected override void Process(Inventory wallet) => wallet.level++;
    }
}
