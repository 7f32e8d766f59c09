namespace Corvane.Tutorials;

/// <summary>What people say about the town week. They have nothing to say yet.</summary>
public static class CoreEventTutorial
{
    public static Task TryStartCutScene() => Task.CompletedTask;

    public static Task TryStartIntro() => Task.CompletedTask;

    public static Task TryStartMain() => Task.CompletedTask;

    public static Task TryStartAwards(ArticleProgress article) => Task.CompletedTask;

    public static Task TryStartTasks() => Task.CompletedTask;
}
