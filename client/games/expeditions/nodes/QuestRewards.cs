using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Games;

/// <summary>Lets the player collect the rewards of a completed quest of an expedition. The quest's last scenario plays before that.</summary>
static class QuestRewards
{
    /// <param name="stacks">The rewards. The player already owns them, but the counters leave them out until they are collected.</param>
    /// <param name="run">The run of the game in which the quest was completed. If the game has restarted since then, nothing opens.</param>
    public static async Task Show(ENodeQuestBehaviour quest, ItemStack[] stacks, GameRun run)
    {
        using var rewards = new FakeStack(stacks).Fly();
        // Other rewards that are still flying would cross the reward screen, so they must arrive first.
        using (ScreenController.LockScreen())
            await DropSystem.FinishFlights();
        if (!run.IsOver)
            await ScreenController.LeaveFor(() => PlayEnd(quest, rewards));
    }

    /// <summary>Plays the last scenario, then opens the reward screen and waits until it has closed. No tutorial can start in between.</summary>
    static async Task PlayEnd(ENodeQuestBehaviour quest, FakeStack rewards)
    {
        using var tutorialLock = await Scenario.WaitForTurn(quest.Node.completeCutscene);
        await Scenario.Start(quest.Node.completeCutscene, lockInstance: tutorialLock);
        string person = quest.Node.character?.icon.guid ?? AwardsScreen.DefaultPerson;
        var gift = new AwardsScreen.Gift(rewards.items, person, ENodeQuestBehaviour.CompletedQuestHeader, held: rewards);
        await ScreenController.Screen<AwardsScreen>().Show(gift).WaitForClose();
        // After one quest of the event, the game advertises another game.
        if (quest.Expedition.Event is { } promo && promo.Data.neededQuestOnInstant == quest.Node)
            await FarrowindMigrationScreen.ShowPromo(FarrowindMigrationScreen.TriggerType.FinishQuest, promo.Progress?.AnalyticsGuidJson ?? "");
    }
}
