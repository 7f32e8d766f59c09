using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Ends a season in many situations. The player must always get back to the main screen without spending diamonds.</summary>
public sealed class SeasonEndTests : EventEndTests
{
    public SeasonEndTests() : base(new(frameTime: .1f))
    {
        Game.JoinSeason();
        Game.RestartLater(Season.endTime.TimeLeft - Duration.Hours(3));
        CompleteStage();
    }

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    private protected override Timestamp End => Season.endTime;

    private protected override bool IsEndShown => Top is SeasonPassEndScreen;

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsWhileThePlayerIsOnTheFarm(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd);

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsDuringItsIntroduction(int secondsPastEnd)
    {
        StartIntroduction(TutorialId.SeasonPassIntroTutorial);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsBeforeItsScreenOpens(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd, nextClick: SeasonSteps.Button);

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsWhileThePlayerLooksAtTheTasks(int secondsPastEnd)
    {
        App.OpenSeason(SeasonPassScreen.TabType.Tasks);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsBeforeThePlayerFinishesATask(int secondsPastEnd)
    {
        App.OpenSeason(SeasonPassScreen.TabType.Tasks);
        EndEventAndCheck(secondsPastEnd, () => new FinishSeasonTasks().Run());
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsWhileThePlayerLooksAtTheAwards(int secondsPastEnd)
    {
        App.OpenSeason(SeasonPassScreen.TabType.Awards);
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsBeforeThePlayerTakesAnAward(int secondsPastEnd) => EndEventAndCheck(secondsPastEnd, nextClick: FindAward());

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsWhileAnAwardIsShown(int secondsPastEnd)
    {
        App.Click(FindAward());
        App.Until(() => Top is SeasonPassAwardScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsWhileThePlayerReadsTheRules(int secondsPastEnd)
    {
        App.Click(App.OpenSeason(SeasonPassScreen.TabType.Perks).HintButton.Rect);
        App.Until(() => Top is SeasonPassTipScreen { Locked: false });
        EndEventAndCheck(secondsPastEnd);
    }

    [Theory, MemberData(nameof(SecondsPastEnd))]
    public void SeasonEndsBeforeThePlayerBuysTheGoldenPass(int secondsPastEnd)
    {
        App.Click(App.OpenSeason(SeasonPassScreen.TabType.Awards).Ticket.BuyButton.Rect);
        var buyButton = App.Center(WaitFor<SeasonPassOfferScreen>().BuySimpleOfferButton.Rect);
        EndEventAndCheck(secondsPastEnd, () =>
        {
            App.Click(buyButton);
            App.Advance(.5f);
            // The click can come before the game has noticed the end of the season. The purchase then still counts, so the player confirms it.
            if (Engine.App.Scenes.Persistent.Get<NativeDialog>() is { } question)
                App.Click(question.Buttons[0].Rect);
        });
    }

    /// <summary>The player has opened the offer from the bank, not from the season's own screen.</summary>
    [Fact]
    public void GoldenPassOfferClosesWhenTheSeasonEnds()
    {
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Advance(1);
        App.Click(((BankScreen)Top).Offers.Single(offer => offer.Data is SeasonPassBankOfferPromoData).BuyButton.Rect);
        App.Until(() => Top is SeasonPassOfferScreen);
        Game.GoTo(End + Duration.Seconds(2));
        App.Until(() => Top is MainScreen);
    }

    /// <summary>Clicks the season's button to get the final awards, if they are ready.</summary>
    /// <returns>Whether it clicked the button.</returns>
    private protected override bool TryGoOn()
    {
        if (Top is not MainScreen || !SeasonPass.InstanceReadonly.CanReceiveFinalAwards)
            return false;
        App.Click(App.Center(SeasonSteps.Button));
        return true;
    }

    /// <summary>Finishes the tasks of the day, which complete a stage, and closes the screen that opens automatically to show this.</summary>
    void CompleteStage()
    {
        App.Await(new FinishSeasonTasks().WaitForServerApprove());
        App.Await(new SeasonPass.FinishReadyQuests().WaitForServerApprove());
        App.WaitForSeason();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
    }

    /// <summary>Opens the awards, and returns the button that takes the first one.</summary>
    UIRect FindAward() => App.OpenSeason(SeasonPassScreen.TabType.Awards).RewardsTab.GetFirstAwardView().TakeButton.Rect;
}
