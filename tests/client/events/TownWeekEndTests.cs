using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class TownWeekEndTests : EventEndTests<TownWeekEndTests>
{
    static readonly Dictionary<string, Func<TownWeekEndTests, Action?>> Steps = new()
    {
        ["on the farm"] = _ => null,
        ["upriver"] = test => Do(() =>
        {
            test.App.Click(test.App.Center(MainScreen.Instance!.Object.GetBelow<JourneyButton>()!.Target.Rect));
            test.App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
            test.Game.SkipScene();
        }),
        ["going to read the paper"] = test => test.ClickLater(MainScreen.Instance!.EventList.Elements<EventIconView>().Single().Rect),
        ["reading the paper"] = test => Do(() => test.Open()),
        ["reading the rules"] = test =>
        {
            test.Open();
            ScreenController.Screen<ArticlesTipScreen>().Show().Forget();
            test.App.Until(() => Top is ArticlesTipScreen { Locked: false });
            return null;
        },
        ["going to look at the tasks"] = test => test.ClickLater(test.Open().StagesList[^1].TasksButton!.Rect),
        ["looking for a task"] = test =>
        {
            test.App.Click(test.Open().StagesList[^1].TasksButton!.Rect);
            test.App.Until(() => Top is ArticlesTasksScreen { Locked: false });
            test.App.Advance(1);
            return test.ClickLater(((ArticlesTasksScreen)Top).Tasks.First().ShowButton!.Rect);
        },
        ["being shown a task"] = test =>
        {
            Steps!["looking for a task"](test)!();
            test.App.Until(() => TutorialSystem.active && Top is MainScreen);
            return null;
        },
        ["being taught"] = test =>
        {
            test.App.Await(new ForgetTutorial { id = TutorialId.CoreEventMain }.WaitForServerApprove());
            CoreEventPromoBehaviour.Current!.AutoTask().Forget();
            test.App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.CoreEventMain));
            return null;
        },
        ["being about to get something"] = test => Do(() =>
        {
            test.App.Await(new AddPoints().WaitForServerApprove());
            CoreEventPromoBehaviour.Current!.AutoTask().Forget();
            test.App.Until(() => Top is ArticlesScreen { active: true });
        }),
        ["looking at what was earned"] = test =>
        {
            Steps!["being about to get something"](test);
            test.App.Until(() => Top is SuccessBuyScreen { Locked: false });
            return null;
        },
    };

    public TownWeekEndTests() : base(new(events: true, frameTime: .1f))
    {
        foreach (var data in GameData.All<EventData>())
            data.enabled.settingsEnabled = data is CoreEventPromoData;
        Game.RestartLater(Data.NearestSchedule.EndTime.TimeLeft - Duration.Hours(3), wallet => wallet.level = 16);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
    }

    public static TheoryData<string, int> Cases => Each(Steps);

    private protected override Timestamp End => CoreEventPromoBehaviour.Current!.TimeRange!.Value.end;

    private protected override bool IsEndShown => Top is ArticlesEndScreen;

    static CoreEventPromoData Data => GameData.All<CoreEventPromoData>().Single();

    [Theory]
    [MemberData(nameof(Cases))]
    public void ATownWeekEndsWhateverThePlayerDoes(string step, int late) => EndAt(Steps[step], late);

    /// <summary>Leads the player towards the main screen: leaves another scene, continues a tutorial or closes the order board.</summary>
    /// <returns>Whether it did one of these.</returns>
    private protected override bool GoesOn()
    {
        if (WorldController.Instance is { IsAtHome: false } world)
            App.Await(world.ChangeSceneToHome());
        else if (TutorialSystem.active && Top is MainScreen)
            App.Click(new Vector2(640, 360));
        else if (Top is OrderBoardScreen)
            App.Press(Key.Escape);
        else
            return false;
        return true;
    }

    ArticlesScreen Open()
    {
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
        App.Until(() => Top is ArticlesScreen { Locked: false });
        App.Advance(3);
        return (ArticlesScreen)Top;
    }

    /// <summary>Gives the player 60 points in the town week.</summary>
    sealed class AddPoints : Module<Promotions>.Request
    {
        protected override void Process(Promotions promotions) => promotions.progress.Values.OfType<CoreEventPromoProgress>().Single().AddPoints(60);
    }
}
