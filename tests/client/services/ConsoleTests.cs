/*
 * Tests the console's panel through its button texts, with cheats switched on before the game
 * starts and off again at the end, because that setting is static. One test skips a single
 * tutorial and then the whole first group, the other logs errors and follows them from the message
 * window to the log.
 */
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the developers' console.</summary>
public sealed class ConsoleTests() : GameTests(new(prepare: Prepare, tutorials: true) { Ending = () => AppVersion.App.IsCheats = false })
{
    [Fact]
    public void ConsoleSkipsOneTutorialOrAllOfTheFirst()
    {
        App.Until(() => TutorialSystem.active);
        App.ClickPanel("Console");
        App.ClickPanel("Skip active tutorial");
        App.Until(() => Tutorial.InstanceReadonly.IsFinished(TutorialId.FirstStartGreeting));
        Assert.False(FirstStartTutorial.Completed);

        App.ClickPanel("Skip FirstStartTutorial completely");
        App.Until(() => ScreenController.Instance.Peek() is AwardsScreen);
        Assert.True(FirstStartTutorial.Completed);
    }

    [Fact]
    public void ErrorsAreShownAndEachKindIsReportedOnce()
    {
        App.ExpectErrors(() =>
        {
            // Both messages share their first line and differ only in the second, so the console
            // counts two errors while the last assertion allows a single report.
            for (int i = 0; i < 2; i++)
                Log.Error($"The cat has left the telephone exchange\nfor the {i + 1}. time");
        });
        App.Until(() => CountReports() > 0);
        App.ClickPanel("The cat has left the telephone exchange");
        App.Advance(.5f);
        Assert.True(ScreenController.Instance.Locked);
        App.ClickPanel("Close");
        Assert.False(ScreenController.Instance.Locked);

        App.ClickPanel("Console");
        App.ClickPanel("Logs (2 errors)");
        App.ClickPanel("Close");
        // After the log is closed, the console is visible again and can be collapsed.
        App.ClickPanel("Collapse");
        Assert.Equal(1, CountReports());
    }

    static void Prepare()
    {
        GameDebug.Init();
        AppVersion.App.IsCheats = true;
    }

    // Splitting gives one piece more than there are markers, so a log without a report yields 1 -
    // 1 = 0.
    static int CountReports() => GameDebug.GetLog(0, 0).Split(">>> Status.LogError").Length - 1;
}
