using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>The tutorials of the town week, an event with a newspaper. Each of its screens is explained when the player first opens it.</summary>
public static class CoreEventTutorial
{
    // The texts in the order in which they appear. Their numbers are those of the translations' keys.
    static readonly Lkey text3 = new("Tutorial.ECM.3.Event.Intro", "Click here: the paper's writing about you all week. Mind the wet ink.");
    static readonly Lkey text4 = new("Tutorial.ECM.4", "An article a day. You do what you always do, and I call it news.");
    static readonly Lkey text5 = new("Tutorial.ECM.5", "This is today's. The headline is set. All it lacks is facts.");
    static readonly Lkey text6 = new("Tutorial.ECM.6", "Your work fills this bar. Each step brings a reward and a front page.");
    static readonly Lkey text7 = new("Tutorial.ECM.7", "Click here to see what counts as news today.");
    static readonly Lkey text8 = new("Tutorial.ECM.8", "Do these in any order. Victoria sorts my paragraphs anyway.");
    static readonly Lkey text8_single = new("Tutorial.ECM.8.Single", "Do this, and it's news. I've kept the whole page free.");
    static readonly Lkey text8_1 = new("Tutorial.ECM.8.1", "Click, and I'll show you where. I've been there twice for the photograph.");
    static readonly Lkey text9 = new("Tutorial.ECM.9", "'Mayor Takes First Step!' Each one after that brings a reward, too.");
    static readonly Lkey text10 = new("Tutorial.ECM.10", "This bar lasts all week and collects front pages. So do I.");

    static CharacterData Ray => GlobalConfigs.Instance.characters.ray;

    /// <summary>Plays the scenario that introduces the event, if this player hasn't seen it yet. CheckCutSceneDone remembers that from now on.</summary>
    public static async Task TryStartCutScene()
    {
        if (CoreEventPromoBehaviour.Current is { } promo && !CoreEventPromoBehaviour.StorageData.Data.CheckCutSceneDone())
            await Scenario.Start(promo.Data.introCutScene);
    }

    /// <summary>Shows the player where to open the newspaper. Only the first call for each player tries this, which CheckIntroDone remembers.</summary>
    /// <returns>False if the player has skipped the tutorial. The newspaper then shouldn't open, and the tutorial about it is skipped, too.</returns>
    public static async Task<bool> TryStartIntro()
    {
        bool wasTried = CoreEventPromoBehaviour.StorageData.Data.CheckIntroDone();
        if (wasTried)
            return true;
        var result = await TutorialSystem.Start(TutorialId.CoreEventIntro, IntroSteps);
        if (result != TutorialSystem.Result.Skipped)
            return true;
        TutorialSystem.Skip(TutorialId.CoreEventMain);
        return false;
    }

    static Task IntroSteps() => MiniGameTutorial.ClickEventButton(RequireEvent().Data, text3, Ray);

    /// <summary>Explains the articles. Called whenever the newspaper becomes the top screen.</summary>
    public static Task TryStartMain() => StartAfter(TutorialId.CoreEventIntro, TutorialId.CoreEventMain, MainSteps);

    static async Task MainSteps()
    {
        var article = await FindArticle();
        await TutorialSteps.AnyTap().ShowText(text4, Ray, Pivot.bottomLeft);
        await TutorialSteps.AnyTap().AddArrow(article, Pivot.middleLeft).ShowText(text5, Ray, Pivot.topLeft);
        await GetBar(article).Explain(TutorialStep.Start().ShowText(text6, Ray, Pivot.topLeft));
        var tasks = article.TasksButton ?? throw new AbortTutorialException("No current article or tasks button");
        await TutorialSteps.ForceClickUI(tasks, pivot: Pivot.middleLeft).ShowText(text7, Ray, Pivot.topLeft);
    }

    /// <summary>Explains the tasks of a day. Called when their screen opens.</summary>
    public static Task TryStartTasks() => StartAfter(TutorialId.CoreEventMain, TutorialId.CoreEventTasks, TaskSteps);

    static async Task TaskSteps()
    {
        RequireEvent();
        var screen = await TutorialHelpers.WaitForScreen<ArticlesTasksScreen>(active: true);
        // Four tasks fill the screen. Only a wide text with two lines fits above them.
        await TutorialSteps.AnyTap().AddArrow(screen.ArticlesTasks, Pivot.middleLeft)
            .ShowText(screen.Tasks.Count() > 1 ? text8 : text8_single, Ray, Pivot.bottomLeft, wpart: 1.8f);
        // Tasks that the player can't do yet have no button that leads to them.
        if (screen.Tasks.Select(task => task.ShowButton).FirstOrDefault(button => button != null) is { } first)
            await TutorialSteps.ForceClickUI(first, pivot: Pivot.middleLeft).ShowText(text8_1, Ray, Pivot.bottomLeft);
    }

    /// <summary>Explains the rewards if the points of this article have already earned one. Called whenever the newspaper becomes the top screen.</summary>
    public static Task TryStartAwards(ArticleProgress article) =>
        article.awardIndex > 0 ? StartAfter(TutorialId.CoreEventTasks, TutorialId.CoreEventLongTerm, LongTermSteps) : Task.CompletedTask;

    static async Task LongTermSteps()
    {
        // If the event has ended, this tutorial counts as completed and never starts again. The others are only cancelled.
        if (CoreEventPromoBehaviour.Current == null)
            return;
        var article = await FindArticle();
        await GetBar(article).Explain(TutorialStep.Start().ShowText(text9, Ray, Pivot.topLeft));
        var screen = await TutorialHelpers.WaitForScreen<ArticlesScreen>();
        await screen.GlobalProgressBar.Explain(TutorialStep.Start().ShowText(text10, Ray, Pivot.bottomLeft));
    }

    static async Task StartAfter(TutorialId previous, TutorialId next, Func<Task> steps) => await TutorialSystem.Start(
        next, steps, when: Tutorial.InstanceReadonly.IsFinished(previous) && !Tutorial.InstanceReadonly.IsFinished(next));

    /// <summary>Returns the current town week. Cancels the tutorial if the event has ended.</summary>
    static CoreEventPromoBehaviour RequireEvent() => CoreEventPromoBehaviour.Current ?? throw new ClearTutorialException();

    /// <summary>Waits until the newspaper is open, and returns the view of today's article.</summary>
    static async Task<ArticlesStageView> FindArticle()
    {
        var week = RequireEvent().Progress;
        var screen = await TutorialHelpers.WaitForScreen<ArticlesScreen>(active: true);
        return screen.StagesList.ElementAtOrDefault(week?.CurrentArticleIndex ?? -1) ?? throw new AbortTutorialException("No article");
    }

    static ArticleProgressView GetBar(ArticlesStageView stage) => stage.StageBar ?? throw new AbortTutorialException("No progress view");
}
