using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the daily quest, which asks for several orders and starts again on the next day.</summary>
public sealed class DailyQuestTests : GameTests
{
    const string DailyQuest = "dailyBasket";

    [Fact]
    public void ScreenOfTheDailyQuestGivesItsReward()
    {
        Game.RestartWithJournal();
        App.OpenJournal();
        App.Click(App.FindInJournal(DailyQuest).ShowButton.Rect);
        var screen = WaitFor<DailyQuestScreen>();
        App.CompleteTasks(DailyQuest);
        int money = Inventory.InstanceReadonly.money;
        ClickAndWait(screen.CompleteQuestsButton.Rect);
        Assert.Equal(money + JournalSteps.GetCoins(DailyQuest), Inventory.InstanceReadonly.money);
    }

    [Fact]
    public void CompletedQuestReturnsTheNextDayWithoutARestart()
    {
        Game.RestartWithJournal();
        App.CompleteTasks(DailyQuest);
        CollectReward(DailyQuest);
        App.Advance(1);
        Assert.DoesNotContain(DailyQuest, RunningQuests);
        Game.GoTo(GameTime.time + Duration.Days(1));
        App.Advance(1);
        Assert.Single(RunningQuests, DailyQuest);
    }

    /// <summary>The player completes the quest, but collects its reward only after the next day has begun.</summary>
    [Fact]
    public void YesterdaysQuestIsRewardedAndTodaysStarts()
    {
        Game.RestartWithJournal();
        App.CompleteTasks(DailyQuest, "firstLoaves");
        // Frees the id of another quest. The daily quest must keep its own id when it starts again.
        CollectReward("firstLoaves");
        Game.RestartLater(Duration.Days(1));
        App.Await(new ReportOrder().WaitForServerApprove());

        App.OpenJournal();
        int money = FakeInventory.Money;
        App.Click(App.FindInJournal(DailyQuest).CompleteButton.Rect);
        App.Until(() => DropSystem.Active);
        App.Advance(4);
        Assert.Equal(money + JournalSteps.GetCoins(DailyQuest), FakeInventory.Money);
        Assert.Equal(1, App.FindInJournal(DailyQuest).Quest!.progress!.GetProgress());
    }

    static IEnumerable<string> RunningQuests => Quests.InstanceReadonly.progress.Values.Select(quest => quest.data.assetName);

    void CollectReward(string name)
    {
        var quest = Quests.InstanceReadonly.progress.Values.Single(quest => quest.data.assetName == name);
        App.Await(new Quests.CompleteQuest { questId = quest.questId }.WaitForServerApprove());
    }

    /// <summary>Tells all running quests that the player has completed an order.</summary>
    sealed class ReportOrder : Module<Quests>.Request
    {
        protected override void Process(Quests quests) => Module.DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.OrderCompleted));
    }
}
