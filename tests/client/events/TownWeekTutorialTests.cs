using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials of the town week: when they start, and how they end.</summary>
public sealed class TownWeekTutorialTests : TownWeekGameTests
{
    static readonly TutorialId[] Tutorials = [TutorialId.CoreEventIntro, TutorialId.CoreEventMain, TutorialId.CoreEventTasks, TutorialId.CoreEventLongTerm];

    /// <summary>Whether a tutorial highlights the progress bar of the first article.</summary>
    static bool IsProgressBarExplained =>
        Top is ArticlesScreen newspaper && TutorialBehaviour.Instance.Targets.Any(target => target == newspaper.StagesList[0].StageBar?.Object);

    /// <summary>The tutorials explain the icon, the newspaper, the tasks and, when the player has earned an award, the progress bars.</summary>
    [Fact]
    public void TutorialsExplainTheTownWeekStepByStep()
    {
        StartIntroduction();
        new TutorialPlayer(App).PlayUntil(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.CoreEventTasks));
        // The last click of the tutorial takes the player to the first task, where an arrow points at what the task needs.
        App.Until(() => TutorialSystem.active && Top is MainScreen);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);

        AddPoints();
        App.Await(ScreenController.Instance.CloseAllScreens());
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
        new TutorialPlayer(App).PlayUntil(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.CoreEventLongTerm));
        Assert.All(Tutorials, id => Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id)));
    }

    /// <summary>The tutorial shows a tooltip with awards at the progress bar. A click anywhere must end this step and hide the tooltip, too.</summary>
    [Fact]
    public void ClickEndsTheTutorialStepAboutTheProgressBar()
    {
        StartIntroduction();
        new TutorialPlayer(App).PlayUntil(() => IsProgressBarExplained);
        App.Advance(.5f);
        App.Click(new Vector2(200, 300));
        App.Advance(.1f);
        Assert.False(IsProgressBarExplained);
        App.Advance(3);
        var newspaper = (ArticlesScreen)Top;
        Assert.Equal(0, newspaper.StagesList[0].StageBar!.Value);
        Assert.False(newspaper.RewardTooltip.Object.Active);
    }

    [Fact]
    public void SkippedIntroductionStartsNoFurtherTutorials()
    {
        StartIntroduction();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.CoreEventIntro) && TutorialSystem.currentStep != null);
        TutorialSystem.Skip();
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        Assert.False(TutorialSystem.active);
    }

    /// <summary>The player opens the tasks before the tutorial about the newspaper can start.</summary>
    [Fact]
    public void NewspaperTutorialStartsAfterThePlayerReturnsFromTheTasks()
    {
        RestartInTownWeek(Duration.Days(1) + Duration.Hours(1));
        App.Until(() => Top is ArticlesScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(new ForgetTutorial { id = TutorialId.CoreEventMain }.WaitForServerApprove());
        // Makes the newspaper forget which article it has shown last. It now opens with yesterday's article, and then changes to today's.
        ArticlesScreen.StorageData.Data.Reset();
        App.Advance(1);
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen { StagesList: [_, { TasksButton: not null }, ..] });
        App.Advance(.4f);
        App.Click(((ArticlesScreen)Top).StagesList[1].TasksButton!.Rect);
        App.Until(() => Top is ArticlesTasksScreen { Locked: false });
        App.Advance(3);
        Assert.False(TutorialSystem.active);
        App.Press(Key.Escape);
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.CoreEventMain));
    }

    [Fact]
    public void AWeekThatHasEndedIsntIntroduced()
    {
        StartIntroduction();
        CoreEventPromoBehaviour.StorageData.Data.introDone = false;
        Game.RestartLater(Duration.Days(7));
        WaitOnNewDay(() => Top is ArticlesEndScreen);
        Assert.False(TutorialSystem.active);
    }

    /// <summary>Starts the first day of the town week for a player who doesn't know the event.</summary>
    void StartIntroduction()
    {
        StartTownWeek();
        foreach (var id in Tutorials)
            App.Await(new ForgetTutorial { id = id }.WaitForServerApprove());
        CoreEventPromoBehaviour.StorageData.Data.introDone = false;
        CoreEventPromoBehaviour.Current!.AutoTask().Forget();
    }
}
