using Corvane.Gui.Story;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Uses the journal as players do, and completes quests in it.</summary>
static class JournalSteps
{
    /// <summary>Restarts the game at the level from which there is a daily quest, and unlocks the journal.</summary>
    public static void RestartWithJournal(this StartedGame game)
    {
        game.RestartLater(Duration.Zero, wallet => wallet.level = 6);
        game.App.Await(new Stories.UnlockRequest().WaitForServerApprove());
    }

    public static void OpenJournal(this TestApp app)
    {
        app.Click(MainScreen.Instance!.Object.GetBelow<JournalButton>()!.Object.Children[0]);
        Assert.Contains(SoundEmitters.Runtime, emitter => emitter.ClipGUID == "tap");
        app.Until(() => ScreenController.Instance.Peek() is StoryScreen { active: true });
        app.Advance(1);
    }

    /// <summary>Returns the entry of a quest in the open journal, and scrolls to it.</summary>
    public static StoryItemView FindInJournal(this TestApp app, string quest)
    {
        var entry = ((StoryScreen)ScreenController.Instance.Peek()!).Items.Single(item => item.Quest!.data.assetName == quest);
        entry.Object.GetAbove<ScrollView>()!.ScrollTo(entry.Rect);
        app.Advance(.5f);
        return entry;
    }

    /// <summary>Completes all tasks of running quests. The player can then collect their rewards.</summary>
    public static void CompleteTasks(this TestApp app, params ReadOnlySpan<string> quests)
    {
        foreach (string quest in quests)
            app.Await(new CompleteAllTasks { quest = quest }.WaitForServerApprove());
    }

    /// <summary>Returns the number of coins that a quest gives.</summary>
    public static int GetCoins(string quest) =>
        QuestsData.Instance.quests.Single(data => data.assetName == quest).awards.Single(award => award.IsCurrency(CurrencyType.Money)).amount;

    sealed class CompleteAllTasks : Module<Quests>.Request
    {
        public string quest = "";

        protected override void Process(Quests quests) => quests.progress.Values.Single(running => running.data.assetName == quest).ForceReachTargetValue();
    }
}
