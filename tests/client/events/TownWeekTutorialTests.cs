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
        OpenNewspaper();
        new TutorialPlayer(App).PlayUntil(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.CoreEventLongTerm));
        Assert.All(Tutorials, id => Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id)));
    }

    /// <summary>In this step, the bar fills as an example, and tooltips show its awards. A click anywhere must end the step and the example.</summary>
    [Fact]
    public void ClickEndsTheTutorialStepAboutTheProgressBar()
    {
        StartIntroduction();
        new TutorialPlayer(App).PlayUntil(() => IsProgressBarExplained);
        App.Advance(.5f);
        var newspaper = (ArticlesScreen)Top;
        var bar = newspaper.StagesList[0].StageBar!;
        Assert.InRange(bar.Value, .01f, 1);

        var anywhere = new Vector2(200, 300);
        App.Click(anywhere);
        App.Advance(.1f);
        Assert.False(IsProgressBarExplained);
        // The player has no points yet, so the bar is empty again, and must stay empty.
        App.Advance(3);
        Assert.Same(newspaper, Top);
        Assert.Equal(0, bar.Value);
        Assert.False(newspaper.RewardTooltip.Object.Active);
    }

    [Fact]
    public void SkippedIntroductionStartsNoFurtherTutorials()
    {
        StartIntroduction();
        App.Until(() => TutorialSystem.IsTutorialActive(TutorialId.CoreEventIntro) && TutorialSystem.currentStep != null);
        TutorialSystem.Skip();
        // After a tutorial that isn't skipped, the newspaper opens.
        App.Advance(3);
        Assert.IsType<MainScreen>(Top);

        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen);
        App.Advance(2);
        Assert.False(TutorialSystem.active);
    }

    /// <summary>The newspaper first replaces yesterday's article with today's, and then starts its tutorial. The player opens the tasks in between.</summary>
    [Fact]
    public void NewspaperTutorialStartsAfterThePlayerReturnsFromTheTasks()
    {
        GoToSecondDay();
        App.Click(Icon!.Rect);
        App.Until(() => Top is ArticlesScreen { StagesList: [_, { TasksButton: not null }, ..] });
        // The animation that opens today's article is still running.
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
        ForgetIntroduction();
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
        ForgetIntroduction();
        OpenNewspaper();
    }

    /// <summary>Starts the second day of the town week for a player who has last seen the first day's article, and not yet the newspaper's tutorial.</summary>
    void GoToSecondDay()
    {
        RestartInTownWeek(Duration.Days(1) + Duration.Hours(1));
        App.Until(() => Top is ArticlesScreen);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Await(new ForgetTutorial { id = TutorialId.CoreEventMain }.WaitForServerApprove());
        // The newspaper has just opened automatically. Makes it forget that it has shown today's article.
        ArticlesScreen.StorageData.Data.Reset();
        App.Advance(1);
    }

    /// <summary>Makes this device forget that it has already tried to introduce the event. That is stored separately from the state of the tutorials.</summary>
    static void ForgetIntroduction() => CoreEventPromoBehaviour.StorageData.Data.introDone = false;

    /// <summary>Opens the newspaper as the game does when there is a new article: after the introduction, if the player doesn't know the event yet.</summary>
    static void OpenNewspaper() => CoreEventPromoBehaviour.Current!.AutoTask().Forget();
}
