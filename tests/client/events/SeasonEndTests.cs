using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class SeasonEndTests : EventEndTests<SeasonEndTests>
{
    static readonly Dictionary<string, Func<SeasonEndTests, Action?>> Steps = new()
    {
        ["on the farm"] = _ => null,
        ["being introduced"] = test => test.StartIntroduction(TutorialId.SeasonPassIntroTutorial),
        ["going to look at the season"] = test => test.ClickLater(Button),
        ["looking at the tasks"] = test => Do(() => test.Open(SeasonPassScreen.TabType.Tasks)),
        ["doing a task"] = test =>
        {
            test.Open(SeasonPassScreen.TabType.Tasks);
            return () => new CompleteDailyTasks().Run();
        },
        ["looking at the awards"] = test => Do(() => test.Open(SeasonPassScreen.TabType.Awards)),
        ["taking an award"] = test => test.ClickLater(test.Open(SeasonPassScreen.TabType.Awards).RewardsTab.GetFirstAwardView().TakeButton.Rect),
        ["looking at an award"] = test =>
        {
            test.App.Click(test.Open(SeasonPassScreen.TabType.Awards).RewardsTab.GetFirstAwardView().TakeButton.Rect);
            test.App.Until(() => Top is SeasonPassAwardScreen { Locked: false });
            return null;
        },
        ["reading the rules"] = test =>
        {
            test.App.Click(test.Open(SeasonPassScreen.TabType.Perks).HintButton.Rect);
            test.App.Until(() => Top is SeasonPassTipScreen { Locked: false });
            return null;
        },
        ["buying the golden pass"] = test =>
        {
            test.App.Click(test.Open(SeasonPassScreen.TabType.Awards).Ticket.BuyButton.Rect);
            test.App.Until(() => Top is SeasonPassOfferScreen { Locked: false });
            test.App.Advance(1);
            var buy = test.ClickLater(((SeasonPassOfferScreen)Top).BuySimpleOfferButton.Rect);
            return () =>
            {
                buy();
                test.App.Advance(.5f);
                // The click can come before the game has noticed the end of the season. The purchase then still counts, so the player confirms it.
                if (Engine.App.Scenes.Persistent.Get<NativeDialog>() is { } question)
                    test.App.Click(question.Buttons[0].Rect);
            };
        },
    };

    public SeasonEndTests() : base(new(frameTime: .1f))
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        Game.RestartLater(Season.endTime.TimeLeft - Duration.Hours(3));
        App.Await(new CompleteDailyTasks().WaitForServerApprove());
        App.Await(new SeasonPass.FinishReadyQuests().WaitForServerApprove());
        // The season's screen opens automatically to show the completed stage.
        App.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false } && !ScreenController.Instance.Locked);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
    }

    public static TheoryData<string, int> Cases => Each(Steps);

    private protected override Timestamp End => Season.endTime;

    private protected override bool IsEndShown => Top is SeasonPassEndScreen;

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;

    static UIRect Button => MainScreen.Instance!.Object.GetBelow<SeasonPassButton>()!.Target.Rect;

    [Theory]
    [MemberData(nameof(Cases))]
    public void ASeasonEndsWhateverThePlayerDoes(string step, int late) => EndAt(Steps[step], late);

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
    private protected override bool GoesOn()
    {
        if (Top is not MainScreen || !SeasonPass.InstanceReadonly.CanReceiveFinalAwards)
            return false;
        App.Click(App.Center(Button));
        return true;
    }

    SeasonPassScreen Open(SeasonPassScreen.TabType tab)
    {
        App.Click(Button);
        App.Until(() => Top is SeasonPassScreen { Locked: false, IsWatched: false } && !ScreenController.Instance.Locked);
        App.Advance(1);
        App.Click(((SeasonPassScreen)Top).Tabs[(int)tab].Rect);
        App.Advance(1);
        return (SeasonPassScreen)Top;
    }

    /// <summary>Completes all tasks of the day.</summary>
    sealed class CompleteDailyTasks : Module<Quests>.Request
    {
        protected override void Process(Quests quests)
        {
            foreach (var quest in quests.progress.Values.Where(quest => quest.data is SeasonPassDailyQuestData))
                quest.ForceReachTargetValue();
        }
    }
}
