using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the progress through the stages of a season, and the awards that they give.</summary>
public sealed class SeasonProgressTests : GameTests
{
    /// <summary>The progress after all tasks of one day. They give thirty points: twenty complete stage 1, and ten count towards stage 2.</summary>
    static readonly SeasonPassMainProgress.StageState AfterOneDay = new(2, 10);

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;
    static Inventory Wallet => Inventory.InstanceReadonly;

    [Fact]
    public void SeasonAwardsComeFromStagesTheGoldenPassAndTheEndOfTheSeason()
    {
        var screen = OpenWithTasksDone();
        App.Until(() => Season.lastCompletedStage == 1 && screen is { IsWatched: false, RewardsTab.Object.IsLive: true });
        Assert.Equal(AfterOneDay, SeasonPassMainProgress.GetStageState(Season));
        Assert.Empty(Season.dailyQuests.quests);

        CollectFirstAward(screen);
        BuyGoldenPass(screen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        EndSeasonWhileThePlayerIsAway();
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
        App.Advance(.5f);
        Assert.IsType<MainScreen>(Top);
        App.Until(() => !DropSystem.Active);
        App.Advance(1);
        Assert.Equal((Wallet.money, Wallet.experience), (FakeInventory.Money, FakeInventory.Experience));

        App.OpenSeason();
        Assert.Equal(AfterOneDay, SeasonPassMainProgress.GetStageState(Season));
    }

    /// <summary>The season has four sections of five stages. The player has the golden pass and is working towards stage 7.</summary>
    [Fact]
    public void LanternsHaveTheColourOfTheirSection()
    {
        Game.JoinSeason();
        using var quiet = AutoScreenSystem.Lock();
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
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        Game.RestartLater(Duration.Minutes(1), quests: quests => FinishSeasonTasks.Finish(quests));
        Assert.IsType<MainScreen>(Top);
        App.Click(SeasonSteps.Button);
        App.Until(() => Top is SeasonPassScreen);
        return (SeasonPassScreen)Top;
    }

    /// <summary>Collects the award of the first stage. Players without a golden pass then also see what the pass would give them.</summary>
    void CollectFirstAward(SeasonPassScreen screen)
    {
        var award = screen.RewardsTab.GetFirstAwardView();
        int coins = Season.data.awardsData.awards[0].award.award.amount;
        int money = Wallet.money;
        Assert.Equal(2, screen.RewardsCounter.Count);
        App.Click(award.TakeButton.Rect);
        var awardScreen = WaitFor<SeasonPassAwardScreen>();
        Assert.Equal(2, awardScreen.GoldenAwards.Count());
        App.Click(awardScreen.CollectButton.Rect);
        App.Advance(4);
        Assert.Equal(money + coins, Wallet.money);
        Assert.Equal(SeasonPassAwardView.AwardItemState.Taken, award.State);
        Assert.Equal(1, screen.RewardsCounter.Count);
    }

    /// <summary>Buys the golden pass, which unlocks the golden awards of the completed stages. One of them is a perk, which takes effect immediately.</summary>
    void BuyGoldenPass(SeasonPassScreen screen)
    {
        var award = screen.RewardsTab.GetAwardView(0, isGolden: true)!;
        Assert.Equal(SeasonPassAwardView.AwardItemState.Locked, award.State);
        Game.BuyGoldenPass(screen);
        App.Until(() => Season.HasGoldenPass && Top is SuccessBuyScreen);
        Assert.Equal(1, Perks.InstanceReadonly.GetState(PerkType.StorageLimit)!.level);
        App.Advance(1);
        App.Click(new Vector2(640, 100));
        App.Until(() => award.State == SeasonPassAwardView.AwardItemState.Ready && !screen.IsWatched);
        Assert.False(screen.Ticket.BuyButton.Object.IsLive);
    }

    /// <summary>Returns after the end of the season. The player gets the remaining awards, and the next season starts.</summary>
    void EndSeasonWhileThePlayerIsAway()
    {
        var end = Season.endTime;
        Game.RestartLater(end - GameTime.time + Duration.Hours(1));
        App.Until(() => Top is SeasonPassEndScreen or PromoScreen);
        App.Advance(1);
        if (Top is PromoScreen offer)
            offer.Close();
        App.Click(WaitFor<SeasonPassEndScreen>().CollectButton.Rect);
        App.Until(() => SeasonPass.InstanceReadonly.IsActiveNotCompleted);
        Assert.True(Season.endTime > end);
        Assert.Equal(0, Season.lastCompletedStage);
        Assert.False(Season.HasGoldenPass);
    }

    /// <summary>Returns the colours of all visible lanterns in a part of the screen.</summary>
    static IEnumerable<SeasonPassAwardData.Section> FindColours(UIComponent part) =>
        part.Object.AllBelow<SeasonStageSectionIcon>().ToArray().Where(icon => icon.Object.IsLive).Select(icon => icon.Section);
}
