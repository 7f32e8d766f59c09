using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A quest of an expedition. The scenarios at its start and end wait until nothing else is shown on the map.</summary>
public sealed class ENodeQuestBehaviour : NodeBehaviour<ENodeQuest>
{
    static readonly Lkey CompletedQuestHeader = new("Expedition.CompletedQuestHeader", "Task done");

    /// <summary>The progress that the player was already notified of, or -1 before the first update.</summary>
    int _notSeenProgress = -1;

    public ENodeQuestBehaviour(ENodeQuest node, ActiveExpedition expedition) : base(node, expedition) =>
        OwnUntilStopped(Expeditions.Follow(Update));

    /// <summary>Whether the quest has been introduced to the player.</summary>
    public bool Viewed => Progress != null;

    public bool CanShowAutoScreen => !Locked && (!Viewed || CanComplete);

    /// <summary>Whether <see cref="ShowAutoScreen"/> shows something to the player. False for a new quest that starts without a scenario.</summary>
    public bool HasAutoScreen => Viewed || Node.startCutscene != null;

    /// <summary>Starts or completes the quest, and plays the scenario for it. Call this only if <see cref="CanShowAutoScreen"/> is true.</summary>
    public async Task ShowAutoScreen()
    {
        var run = GameRun.Current;
        try
        {
            await (Viewed ? CompleteQuest() : StartQuest());
        }
        catch (ClearTutorialException) when (!run.IsOver)
        {
            // This exception is expected: the end of the expedition cancels the scenario.
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    public override void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        base.UpdateProgress(progress);
        // After a login, the progress of a quest that the player knows isn't news.
        bool isAfterLogin = _notSeenProgress < 0 && Viewed;
        if (ProgressValue > _notSeenProgress && !isAfterLogin)
            ExpeditionSystem.IncrementQuestUpdateCount(this, updateNotify: true);
        _notSeenProgress = ProgressValue;
    }

    /// <summary>Completes the quest if its tasks are done, the player is on its map, and nothing else is shown. Otherwise, the quest waits.</summary>
    void Update()
    {
        if (Viewed && CanShowAutoScreen && Expedition.IsHere && !AutoScreenSystem.Locked && !TutorialSystem.active)
            ShowAutoScreen().Forget();
    }

    async Task StartQuest()
    {
        using var quiet = AutoScreenSystem.Lock();
        using (Lock())
            if (Node.startCutscene is { } scene)
            {
                ExpeditionSceneGoalHint.Get()?.InterruptHint();
                await Scenario.Start(scene);
            }
        await TrySendStartNodeRequest();
        ExpeditionSystem.TryStartTutorial(Node, isComplete: false);
    }

    /// <summary>Completes the quest in the profile, then plays its last scenario and shows its rewards.</summary>
    async Task CompleteQuest()
    {
        var run = GameRun.Current;
        // Until the rewards have been shown, clicks don't reach the map and no other screen opens automatically.
        using var worldLocked = WorldController.Instance?.Lock();
        using var quiet = AutoScreenSystem.Lock();
        var response = await TrySendCompleteRequest();
        if (response != null)
            await ShowRewards(response, run);
    }

    /// <param name="run">The run of the game in which the quest was completed. After a restart, the rewards are no longer shown.</param>
    async Task ShowRewards(Inventory.RewardsResponse response, GameRun run)
    {
        using var locked = Lock();
        ExpeditionSystem.RemoveNotifyQuest(Node);
        ItemStack[] score = Expedition.Event is { Data: var promo } ? [ItemStack.EventScore(promo, promo.defaultQuestScore)] : [];
        ItemStack[] rewards = [.. response.rewards ?? [], .. GetExpeditionItemRewards(1), .. score];
        // Until the player has seen the rewards, the counters leave them out.
        using var held = new FakeStack(rewards).Fly();
        // Rewards from the map that are still flying would cross the reward screen, so they must arrive first.
        using (ScreenController.LockScreen())
            await DropSystem.FinishFlights();
        var gift = new AwardsScreen.Gift(rewards, Node.character?.icon.guid ?? AwardsScreen.DefaultPerson, CompletedQuestHeader, held);
        if (!run.IsOver)
            await ScreenController.LeaveFor(() => ShowCompletion(gift));
    }

    async Task ShowCompletion(AwardsScreen.Gift gift)
    {
        using var tutorialLock = await Scenario.WaitForTurn(Node.completeCutscene);
        await Scenario.Start(Node.completeCutscene, lockInstance: tutorialLock);
        await ScreenController.Screen<AwardsScreen>().Show(gift).WaitForClose();
        // After one quest of the event, the game advertises another game.
        if (Expedition.Event is { } promo && promo.Data.neededQuestOnInstant == Node)
            await FarrowindMigrationScreen.ShowPromo(FarrowindMigrationScreen.TriggerType.FinishQuest, promo.Progress?.AnalyticsGuidJson ?? "");
    }
}
