using Corvane.Gui.Story;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Quests as a player meets them: in the journal, on the main screen and over the town.</summary>
public sealed class QuestTests : IDisposable
{
    readonly StartedGame _game = new(draws: true);

    TestApp App => _game.App;

    static UIScreen Top => ScreenController.Instance.Peek()!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheJournalLeadsToTheTasksAndPaysForThem()
    {
        _game.RestartLater(Duration.Zero, wallet => wallet.level = 5);
        App.Await(new Stories.UnlockRequest().WaitForServerApprove());
        App.Advance(3);
        App.Save(App.Screenshot(), "quests-hud");
        App.Await(ScreenController.Screen<StoryScreen>().Show());
        App.Advance(1);
        App.Save(App.Screenshot(), "quests-journal");
    }
}
