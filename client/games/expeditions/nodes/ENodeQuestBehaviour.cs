using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Somebody's wish. It begins and ends with a scene, when nothing else is being shown on the map.</summary>
public sealed class ENodeQuestBehaviour : NodeBehaviour<ENodeQuest>
{
    static readonly Lkey CompletedQuestHeader = new("Expedition.CompletedQuestHeader", "Task done");

    readonly Action _undo;

    /// <summary>The progress that was last noted as news.</summary>
    int _notSeenProgress = -1;

    public ENodeQuestBehaviour(ENodeQuest node, ActiveExpedition expedition) : base(node, expedition) => _undo = Expeditions.Follow(Update);

    /// <summary>The player has met it.</summary>
    public bool Viewed => Progress != null;

    public bool CanShowAutoScreen => !Locked && (!Viewed || CanComplete);

    /// <summary>Then there is something to be seen. Many quests just begin.</summary>
    public bool HasAutoScreen => Viewed || Node.startCutscene != null;

    /// <summary>Begins or ends it. What comes after it may want to begin then.</summary>
    public async Task ShowAutoScreen()
    {
        var run = GameRun.Current;
        try
        {
            await (Viewed && CanComplete ? CompleteQuest() : StartQuest());
        }
        catch (ClearTutorialException) when (!run.IsOver)
        {
            // The journey has ended in the middle of the scene. That is told next.
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    public override void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        base.UpdateProgress(progress);
        if (ProgressValue > _notSeenProgress)
            ExpeditionSystem.IncrementQuestUpdateCount(this, updateNotify: true);
        _notSeenProgress = ProgressValue;
    }

    public override void Stop()
    {
        _undo();
        base.Stop();
    }

    /// <summary>Its scene plays on the map: whoever is elsewhere sees it when they come there. While something else is shown, or a lesson runs, it waits for its turn.</summary>
    void Update()
    {
        if (Viewed && !Locked && CanComplete && Expedition.IsHere && !AutoScreenSystem.Locked && !TutorialSystem.active)
            ShowAutoScreen().Forget();
    }

    async Task StartQuest()
    {
        if (Viewed || Locked)
            return;
        using (AutoScreenSystem.Lock())
        {
            using (Lock())
                if (Node.startCutscene is { } scene)
                {
                    ExpeditionSceneGoalHint.Get()?.InterruptHint();
                    await Scenario.Start(scene);
                }
            await TrySendStartNodeRequest();
            ExpeditionSystem.TryStartTutorial(Node, isComplete: false);
        }
    }

    async Task CompleteQuest()
    {
        var (run, promo) = (GameRun.Current, Expedition.Event);
        using var worldLocked = WorldController.Instance?.Lock();
        using var quiet = AutoScreenSystem.Lock();
        if (await TrySendCompleteRequest() is not { } response)
            return;
        using var locked = Lock();
        ExpeditionSystem.RemoveNotifyQuest(Node);
        ItemStack[] rewards = [.. response.rewards ?? [], .. GetExpeditionItemRewards(1)];
        if (promo != null)
            rewards = [.. rewards, ItemStack.EventScore(promo.Data, promo.Data.defaultQuestScore)];
        using var held = new FakeStack(rewards).Fly();
        // The last finds would fly across the card.
        using (ScreenController.LockScreen())
            await DropSystem.Land();
        if (run.IsOver)
            return;
        await ScreenController.LeaveFor(async () =>
        {
            using var lessons = await Scenario.WaitForTurn(Node.completeCutscene);
            await Scenario.Start(Node.completeCutscene, lockInstance: lessons);
            await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(rewards, Node.character?.icon.guid ?? AwardsScreen.Neighbour, CompletedQuestHeader, held)).WaitForClose();
            if (promo?.Data.neededQuestOnInstant == Node)
                await FarrowindMigrationScreen.ShowPromo(FarrowindMigrationScreen.TriggerType.FinishQuest, promo.Progress?.AnalyticsGuidJson ?? "");
        });
    }
}
