using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Plays an expedition with clicks: builds, clears the obstacles of the current tasks, or follows the game's hints.</summary>
/// <remarks>The player gets more items and energy whenever they are needed.</remarks>
sealed class ExpeditionPlayer(StartedGame game)
{
    /// <summary>Obstacles that can't be clicked because something covers them, such as grass behind a tower.</summary>
    readonly HashSet<ExpeditionEntityBehaviour> _hidden = [];

    TestApp App => game.App;

    static UIScreen Top => ScreenController.Instance.Peek()!;
    static ExpeditionPlayerMap Map => ExpeditionPlayerMap.Get()!;
    static ActiveExpedition Journey => ExpeditionSystem.Here!;

    public void PlayUntil(ExpeditionNode goal, int most = 3000)
    {
        for (int i = 0; !Expeditions.InstanceReadonly.IsNodeCompleted(goal); i++)
        {
            Assert.True(i < most,
                $"Stuck at {string.Join(", ", Journey.AllActiveNodes.Select(node => $"{(int)node.Node.fileId}: {node.ProgressValue}/{node.Node.Total}"))}");
            Act();
        }
    }

    void Act()
    {
        if (Scenario.Active.Count > 0)
            App.Press(Key.Escape);
        else if (Top is AwardsScreen awards)
            App.Click(awards.CollectButton.Rect);
        else if (Top is not MainScreen)
            App.Await(ScreenController.Instance.CloseAllScreens());
        // Continues only when the game has finished showing what the player has just built.
        else if (!ScreenController.Instance.InTransition && !ScreenController.Instance.IsSceneBlocked && !AutoScreenSystem.Locked)
        {
            // Only waits, because the game completes a quest automatically when its tasks are done.
            if (Journey.GetActiveNodes<ENodeQuestBehaviour>().Any(quest => quest.CanComplete))
                App.Advance(.5f);
            else if (!Journey.GetActiveNodes<ENodeNeedResourcesBehaviour>().Any(Work))
                Clear(FindNext());
            return;
        }
        App.Advance(.5f);
    }

    /// <summary>Continues the construction or production of a node.</summary>
    /// <returns>False if the player can't do anything at this node now.</returns>
    bool Work(ENodeNeedResourcesBehaviour work)
    {
        if (Map.GetEntity(work.Node.sceneRef) is not { IsDiscovered: true } site
            || work.Node.item is null or { Empty: true } && work.Progress is { progress: >= 2 })
            return false;
        if (work.Progress is { finishTime: { IsNull: false } finish })
        {
            game.GoTo(Timestamp.Max(finish, Timestamp.Now) + Duration.Seconds(1));
            App.Advance(.3f);
            Click(site);
            App.Advance(1);
            return true;
        }
        var goods = work.CurrentStep.resources.ToLookup(stack => stack.stackType == StackType.Item);
        if (!Inventory.InstanceReadonly.Enough(goods[false]))
            return false;
        Take([.. goods[true]]);
        Click(site);
        App.Advance(1);
        if (Top is NeedResourcesPopup popup)
            App.Click(popup.BuyButton.Rect);
        else if (Top is ExpeditionFactoryScreen workshop)
            App.Click(workshop.Recipe.Object.GetBelow<Kit.ItemTile>()!.Rect);
        App.Advance(1);
        return true;
    }

    /// <summary>Returns the nearest obstacle that belongs to a task. If there is none, returns an obstacle that the game's hints mark.</summary>
    ExpeditionObstacleBehaviour FindNext()
    {
        if (FindNearest(Journey.GetActiveNodes<ENodeClearObstacleBehaviour>().SelectMany(node => node.Node.obstacles).Select(Map.GetEntity)) is { } wanted)
            return wanted;
        foreach (var node in Journey.AllActiveNodes.Where(node => node.ProgressValue < node.Node.Total).Select(node => node.Node).ToArray())
            if (node is IENodeWithHint hint and not ENodePrerequisite && hint.GetHintTargets().Any(target => Map.GetEntity(target) is { IsDiscovered: false }))
            {
                App.Await(ExpeditionSceneGoalHint.Get()!.ShowNode(hint));
                App.Advance(.3f);
                if (FindNearest(Map.Entities.Where(thing => thing is ExpeditionObstacleBehaviour { ObstacleTooltip.Shown: true })) is { } shown)
                    return shown;
            }
        throw new InvalidOperationException("The avatar can't reach any obstacle that the current tasks or their hints name.");
    }

    ExpeditionObstacleBehaviour? FindNearest(IEnumerable<ExpeditionEntityBehaviour?> things) => things.OfType<ExpeditionObstacleBehaviour>()
        .Where(thing => thing is { Spawned: true, IsDiscovered: true }
            && !_hidden.Contains(thing)
            && thing.GetNearestAvatarPosition(ExpeditionSceneGrid.Get()!) is var position
            && thing.Cells.Any(cell => GridHelper.GetDistance(cell, position) <= 1))
        .MinBy(thing => Vector3.Distance(thing.Object.WorldPosition, ExpeditionAvatar.Get()!.AvatarPosition));

    void Clear(ExpeditionObstacleBehaviour thing)
    {
        if (Inventory.InstanceReadonly.expeditionEnergy < 20)
            Take([ItemStack.ExpeditionEnergy(60)]);
        if (thing.ObstacleTooltip is not { Shown: true })
            Click(thing);
        App.Advance(.3f);
        if (Top is MainScreen)
            Click(thing);
        App.Advance(.2f);
        App.Until(() => !ExpeditionSceneDemolitionQueue.Get()!.IsActive);
        if (thing.Spawned)
            _hidden.Add(thing);
    }

    /// <summary>Moves the camera to an entity, and clicks a point of it that no other object in the world covers.</summary>
    void Click(ExpeditionEntityBehaviour thing)
    {
        WorldController.Instance!.CameraController.SetCameraPosition(thing.Object.WorldPosition);
        App.Frames(2);
        var middle = WorldController.Instance.WorldToScreenPos(thing.Object.WorldPosition);
        App.Click(Enumerable.Range(0, 100)
            .Select(i => middle + new Vector2(MathF.Cos(i), MathF.Sin(i)) * .7f * i)
            .FirstOrDefault(point => ExpeditionTrip.Scene.RaycastTap(point) == thing, middle));
    }

    void Take(ItemStack[] stacks) => App.Await(new Receive { stacks = stacks }.WaitForServerApprove());

    sealed class Receive : Module<Inventory>.Request
    {
        public ItemStack[] stacks = [];

        protected override void Process(Inventory inventory) => inventory.Award(stacks, false, TransactionSource.Cheat);
    }
}
