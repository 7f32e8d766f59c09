using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Introduces a quest of an expedition to the player, and gives its rewards when all tasks are done. Both can begin with a scenario.</summary>
/// <remarks>The quest is locked while a scenario or the rewards are shown, so that it doesn't begin or end twice. Requests need it unlocked.</remarks>
public sealed class ENodeQuestBehaviour : NodeBehaviour<ENodeQuest>
{
    static readonly Lkey CompletedQuestHeader = new("Expedition.CompletedQuestHeader", "Task done");

    /// <summary>The number of completed tasks at the last update. Any progress beyond it is news to the player. Null before the first update.</summary>
    int? _notSeenProgress;

    public ENodeQuestBehaviour(ENodeQuest node, ActiveExpedition expedition) : base(node, expedition) =>
        OwnUntilStopped(Expeditions.Follow(Update));

    /// <summary>Whether the quest has been introduced to the player.</summary>
    public bool Viewed => Progress != null;

    /// <summary>Whether the quest is waiting to be introduced or, with all tasks done, to be completed.</summary>
    public bool CanShowAutoScreen => !Locked && (!Viewed || CanComplete);

    /// <summary>Whether <see cref="ShowAutoScreen"/> shows something to the player. False for a new quest that starts without a scenario.</summary>
    public bool HasAutoScreen => Viewed || Node.startCutscene != null;

    /// <summary>The points that the quest brings for the event of the expedition. Empty if there is no event.</summary>
    public ItemStack[] EventScore => Expedition.Event is { Data: var promo } ? [ItemStack.EventScore(promo, promo.defaultQuestScore)] : [];

    /// <summary>Introduces or completes the quest. Call this only if <see cref="CanShowAutoScreen"/> is true.</summary>
    public async Task ShowAutoScreen()
    {
        var run = GameRun.Current;
        try
        {
            using var otherScreensWait = AutoScreenSystem.Lock();
            await (Viewed ? CompleteQuest() : StartQuest());
        }
        catch (ClearTutorialException) when (!run.IsOver)
        {
            // The end of the expedition has cancelled the scenario, but the game goes on. Only a restart of the game must also end the caller.
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    public override void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        base.UpdateProgress(progress);
        // The first update after a login isn't news if the player already knows the quest.
        bool isNews = _notSeenProgress is { } before ? ProgressValue > before : !Viewed;
        if (isNews)
            ExpeditionSystem.IncrementQuestUpdateCount(this, updateNotify: true);
        _notSeenProgress = ProgressValue;
    }

    /// <summary>Completes the quest as soon as its tasks are done. If the player is elsewhere or busy, <see cref="AutoScreenSystem"/> does it later.</summary>
    void Update()
    {
        bool isDone = Viewed && CanShowAutoScreen;
        if (isDone && Expedition.IsHere && !AutoScreenSystem.Locked && !TutorialSystem.active)
            ShowAutoScreen().Forget();
    }

    /// <summary>Plays the first scenario of the quest, then starts the quest in the profile.</summary>
    async Task StartQuest()
    {
        if (Node.startCutscene is { } scene)
            using (Lock())
            {
                ExpeditionSceneGoalHint.Get()?.InterruptHint();
                await Scenario.Start(scene);
            }
        await TrySendStartNodeRequest();
        ExpeditionSystem.TryStartTutorial(Node, isComplete: false);
    }

    /// <summary>Completes the quest in the profile, then lets the player collect its rewards. Until then, clicks don't reach the map.</summary>
    async Task CompleteQuest()
    {
        var run = GameRun.Current;
        using var mapLocked = WorldController.Instance?.Lock();
        var response = await TrySendCompleteRequest();
        if (response == null)
            return;
        using var locked = Lock();
        ExpeditionSystem.RemoveNotifyQuest(Node);
        // The player already owns the rewards, but the counters leave them out until they are collected.
        using var rewards = new FakeStack([.. response.rewards ?? [], .. GetExpeditionItemRewards(count: 1), .. EventScore]).Fly();
        // Rewards from the map that are still flying would cross the reward screen, so they must arrive first.
        using (ScreenController.LockScreen())
            await DropSystem.FinishFlights();
        if (!run.IsOver)
            await ScreenController.LeaveFor(() => ShowRewards(rewards));
    }

    /// <summary>Plays the last scenario of the quest, then shows the rewards. No tutorial starts between the two.</summary>
    async Task ShowRewards(FakeStack rewards)
    {
        using var tutorialLock = await Scenario.WaitForTurn(Node.completeCutscene);
        await Scenario.Start(Node.completeCutscene, lockInstance: tutorialLock);
        string person = Node.character?.icon.guid ?? AwardsScreen.DefaultPerson;
        await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(rewards.items, person, CompletedQuestHeader, held: rewards)).WaitForClose();
        // After one quest of the event, the game advertises another game.
        if (Expedition.Event is { } promo && promo.Data.neededQuestOnInstant == Node)
            await FarrowindMigrationScreen.ShowPromo(FarrowindMigrationScreen.TriggerType.FinishQuest, promo.Progress?.AnalyticsGuidJson ?? "");
    }
}
