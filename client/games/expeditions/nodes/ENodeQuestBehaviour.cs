using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Introduces a quest of an expedition to the player, and completes it when all tasks are done. Both can include a scenario.</summary>
/// <remarks>The quest is locked while a scenario or the rewards are shown, so that it doesn't begin or end twice.</remarks>
public sealed class ENodeQuestBehaviour : NodeBehaviour<ENodeQuest>
{
    internal static readonly Lkey CompletedQuestHeader = new("Expedition.CompletedQuestHeader", "Task done");

    /// <summary>The number of completed tasks at the last update, or null before the first one. Each further task is news for the player.</summary>
    int? _notSeenProgress;

    public ENodeQuestBehaviour(ENodeQuest node, ActiveExpedition expedition) : base(node, expedition) =>
        OwnUntilStopped(Expeditions.Follow(Update));

    /// <summary>Whether the quest has been introduced to the player.</summary>
    public bool Viewed => Progress != null;

    /// <summary>Whether the quest is waiting to be introduced or, with all tasks done, to be completed.</summary>
    public bool CanShowAutoScreen => !Locked && (!Viewed || CanComplete);

    /// <summary>The points that the quest brings for the event of the expedition. Empty if there is no event.</summary>
    public ItemStack[] EventScore => Expedition.Event is { Data: var promo } ? [ItemStack.EventScore(promo, promo.defaultQuestScore)] : [];

    /// <summary>Introduces or completes the quest. Call this only if <see cref="CanShowAutoScreen"/> is true.</summary>
    public async Task ShowAutoScreen()
    {
        var run = GameRun.Current;
        try
        {
            using var otherScreensWait = AutoScreenSystem.Lock();
            await (Viewed ? CompleteQuest(run) : StartQuest());
        }
        // If the end of the expedition has cancelled the scenario, the game goes on. Only a restart of the game must also end the caller.
        catch (ClearTutorialException) when (!run.IsOver) { }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    public override void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        base.UpdateProgress(progress);
        // The first update also follows each login, so it is only news if the player doesn't know the quest yet.
        bool isNews = _notSeenProgress == null ? !Viewed : ProgressValue > _notSeenProgress;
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

    async Task StartQuest()
    {
        using (Lock())
        {
            if (Node.startCutscene != null)
                ExpeditionSceneGoalHint.Get()?.InterruptHint();
            await Scenario.Start(Node.startCutscene);
        }
        await TrySendStartNodeRequest();
        ExpeditionSystem.TryStartTutorial(Node, isComplete: false);
    }

    /// <param name="run">The current run of the game. If the game restarts, nothing more is shown.</param>
    async Task CompleteQuest(GameRun run)
    {
        // Until the player has collected the rewards, clicks don't reach the map.
        using var mapLocked = WorldController.Instance?.Lock();
        var response = await TrySendCompleteRequest();
        if (response == null)
            return;
        // The quest is locked only now, because a locked quest sends no requests.
        using var questLocked = Lock();
        ExpeditionSystem.RemoveNotifyQuest(Node);
        await QuestRewards.Show(this, [.. response.rewards ?? [], .. GetExpeditionItemRewards(count: 1), .. EventScore], run);
    }
}
