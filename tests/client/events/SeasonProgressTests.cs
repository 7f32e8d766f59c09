using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the progress through the stages of a season, and the awards that they give. The first stage is stage 0.</summary>
public sealed class SeasonProgressTests : GameTests
{
    /// <summary>The progress after all tasks of one day. They give thirty points: twenty complete stage 1, and ten count towards stage 2.</summary>
    static readonly SeasonPassMainProgress.StageState AfterOneDay = new(index: 2, points: 10);

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;
    static SeasonPassAwardData.AwardPack[] Stages => Season.data.awardsData.awards;
    static Inventory Wallet => Inventory.InstanceReadonly;

    [Fact]
    public void FinishedTasksOfADayCompleteAStage()
    {
        var screen = OpenWithTasksDone();
        // When the points have reached the progress bar, the screen switches to the new awards.
        App.Until(() => Season.lastCompletedStage == 1 && screen is { IsWatched: false, RewardsTab.Object.IsLive: true });
        Assert.Equal(AfterOneDay, SeasonPassMainProgress.GetStageState(Season));
        Assert.Empty(Season.dailyQuests.quests);
    }

    /// <summary>The player changes the tab while the completed tasks are still being shown. All of them must count.</summary>
    [Fact]
    public void ChangingTheTabSkipsTheAnimationOfCompletedTasks()
    {
        var screen = OpenWithTasksDone();
        App.Until(() => screen.IsWatched && DropSystem.Active);
        var perks = screen.Tabs[(int)SeasonPassScreen.TabType.Perks];
        App.Click(perks.Rect);
        App.Advance(.1f);
        Assert.Equal((true, false), (perks.IsChosen, screen.IsWatched));
        // Without the click, the animation would have switched to the awards by then.
        App.Advance(3);
        Assert.True(perks.IsChosen);
        Assert.Equal(AfterOneDay, SeasonPassMainProgress.GetStageState(Season));
        App.Click(screen.Tabs[(int)SeasonPassScreen.TabType.Awards].Rect);
        App.Frames(2);
        Assert.Equal(SeasonPassAwardView.AwardItemState.Ready, screen.RewardsTab.GetAwardView(1, isGolden: false)!.State);
    }

    [Fact]
    public void ClosingTheSeasonDuringTheAnimationKeepsAllRewards()
    {
        var screen = OpenWithTasksDone();
        App.Until(() => screen.IsWatched && DropSystem.Active);
        // During the animation, clicks on the tasks do nothing.
        App.Click(App.Center(screen.TasksTab.Rect));
        App.Advance(.1f);
        Assert.True(screen.IsWatched);
        App.Click(TutorialSteps.GetCross(screen)!.Rect);
        // The screen closes at once, and doesn't wait for the animation.
        App.Advance(.5f);
        Assert.IsType<MainScreen>(Top);
        // The counters leave out rewards that are still flying to them.
        App.Until(() => !DropSystem.Active);
        App.Advance(1);
        Assert.Equal((Wallet.money, Wallet.experience), (FakeInventory.Money, FakeInventory.Experience));

        App.OpenSeason();
        Assert.Equal(AfterOneDay, SeasonPassMainProgress.GetStageState(Season));
    }

    /// <summary>The player collects the award of stage 0, which is complete from the start, and sees what a golden pass would have given so far.</summary>
    [Fact]
    public void CollectingAnAwardAlsoShowsTheMissedGoldenAwards()
    {
        var screen = CompleteStage1();
        var award = screen.RewardsTab.GetFirstAwardView();
        int money = Wallet.money;
        // The awards of stages 0 and 1 are ready.
        Assert.Equal(2, screen.RewardsCounter.Count);
        App.Click(award.TakeButton.Rect);
        var awardScreen = WaitFor<SeasonPassAwardScreen>();
        Assert.Equal(2, awardScreen.GoldenAwards.Count());

        App.Click(awardScreen.CollectButton.Rect);
        App.Until(() => award.State == SeasonPassAwardView.AwardItemState.Taken);
        Assert.Equal(money + Stages[0].award.award.amount, Wallet.money);
        Assert.Equal(1, screen.RewardsCounter.Count);
    }

    /// <summary>The golden award of stage 0 is an item, which the player can then collect. That of stage 1 is a perk, which takes effect immediately.</summary>
    [Fact]
    public void GoldenPassUnlocksTheAwardsOfCompletedStages()
    {
        var screen = CompleteStage1();
        var award = screen.RewardsTab.GetAwardView(0, isGolden: true)!;
        Assert.Equal(SeasonPassAwardView.AwardItemState.Locked, award.State);
        Game.BuyGoldenPass(screen);
        var purchase = WaitFor<SuccessBuyScreen>();
        Assert.True(Season.HasGoldenPass);
        Assert.Equal(1, Perks.InstanceReadonly.GetState(PerkType.StorageLimit)!.level);

        // A click beside the purchased items closes their screen.
        App.Click(purchase.Rect.ScreenAt(.5f, .1f));
        App.Until(() => award.State == SeasonPassAwardView.AwardItemState.Ready && !screen.IsWatched);
        Assert.False(screen.Ticket.BuyButton.Object.IsLive);
    }

    /// <summary>The season ends while the player is away. The player first gets the remaining awards.</summary>
    [Fact]
    public void NextSeasonStartsWithoutStagesAndGoldenPass()
    {
        CompleteStage1(withGoldenPass: true);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var end = Season.endTime;
        Game.RestartLater(end - GameTime.time + Duration.Hours(1));
        App.Click(WaitFor<SeasonPassEndScreen>().CollectButton.Rect);
        App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);
        Assert.True(Season.endTime > end);
        Assert.Equal(0, Season.lastCompletedStage);
        Assert.False(Season.HasGoldenPass);
    }

    /// <summary>The season has four sections of five stages. The player has the golden pass and is working towards stage 7.</summary>
    [Fact]
    public void LanternsHaveTheColourOfTheirSection()
    {
        Game.JoinSeason();
        // Otherwise the season's screen would open automatically, because of the new stages.
        using var quiet = AutoScreenSystem.Lock();
        // The stages up to 6 need 190 points.
        App.GiveSeasonPoints(200, withGoldenPass: true);
        var screen = App.OpenSeason(SeasonPassScreen.TabType.Perks);
        var perks = screen.Object.GetBelow<SeasonPassPerksTab>()!;
        Assert.Equal([SeasonPassAwardData.Section.Silver], FindColours(screen.ProgressBar));
        Assert.Equal([SeasonPassAwardData.Section.Silver], FindColours(screen.Ticket.Stand));
        // The next levels of the perks come with the stages 10, 12, 15 and 7.
        Assert.Equal(
            [SeasonPassAwardData.Section.Gold, SeasonPassAwardData.Section.Gold, SeasonPassAwardData.Section.Diamond, SeasonPassAwardData.Section.Silver],
            FindColours(perks));

        ClickAndWait(perks.Perks.ElementAt(2).Rect);
        Assert.Equal([SeasonPassAwardData.Section.Diamond], FindColours(perks.Object.GetBelow<SeasonPassPerkTooltip>()!));
    }

    /// <summary>Completes all tasks of the day, and opens the season's screen, which then animates the progress.</summary>
    SeasonPassScreen OpenWithTasksDone()
    {
        // The tasks exist only when the season has started, so this needs a second restart.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        Game.RestartLater(Duration.Minutes(1), quests: quests => FinishSeasonTasks.Finish(quests));
        Assert.IsType<MainScreen>(Top);
        App.Click(SeasonSteps.Button);
        App.Until(() => Top is SeasonPassScreen);
        return (SeasonPassScreen)Top;
    }

    /// <summary>Joins a season and gives the player the points for stage 1. The season's screen then opens automatically, and shows the awards.</summary>
    SeasonPassScreen CompleteStage1(bool withGoldenPass = false)
    {
        Game.JoinSeason();
        App.GiveSeasonPoints(Stages[1].points, withGoldenPass);
        return App.WaitForSeason();
    }

    /// <summary>Returns the colours of all visible lanterns in a part of the screen.</summary>
    static IEnumerable<SeasonPassAwardData.Section> FindColours(UIComponent part) =>
        part.Object.AllBelow<SeasonStageSectionIcon>().ToArray().Where(icon => icon.Object.IsLive).Select(icon => icon.Section);
}
