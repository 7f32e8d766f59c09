using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Saves which targets of a node are no longer covered by clouds. Depending on the node, one uncovered target or all of them complete it.</summary>
public sealed class ENodeUncoverObjectBehaviour : NodeBehaviour<ENodeUncoverObject>
{
    /// <summary>The uncovered targets, including those that aren't saved yet. Each bit stands for one target, the lowest for the first one.</summary>
    int _uncoveredMask;

    public ENodeUncoverObjectBehaviour(ENodeUncoverObject node, ActiveExpedition expedition) : base(node, expedition) =>
        OwnUntilStopped(EventManager.Instance.AddHandler<ExpeditionSceneClouds.UncoverEntity>(change => AddUncovered(change.entity.SceneId)));

    int SavedMask => Progress?.progress ?? 0;

    public override void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        base.UpdateProgress(progress);
        _uncoveredMask |= SavedMask;
    }

    /// <summary>Also saves targets that were uncovered or cleared before the node became active.</summary>
    public override void SceneLoaded(GameScene scene)
    {
        base.SceneLoaded(scene);
        if (ExpeditionPlayerMap.Get(scene) is not { } map)
            return;
        foreach (var target in Node.targets)
            if (map.GetEntity(target) is { IsDiscovered: true } || ExpeditionScenes.InstanceReadonly.IsCleared(target))
                AddUncovered(target.id);
    }

    /// <summary>Adds an object to the uncovered targets and saves them. Does nothing if the object isn't a target or was already added.</summary>
    void AddUncovered(SceneId thing)
    {
        int index = Array.FindIndex(Node.targets, target => target.id == thing);
        // On the maps of other expeditions, the same ID means a different object.
        if (index < 0 || !Expedition.IsHere || (_uncoveredMask & 1 << index) != 0)
            return;
        _uncoveredMask |= 1 << index;
        // The node is locked while SaveTargets runs. It then also saves this target.
        if (!Locked)
            SaveTargets().Forget();
    }

    async Task SaveTargets()
    {
        using (Lock())
        using (AutoScreenSystem.Lock())
        {
            // Waits for the next frame, because the change of the profile that started this node may not be fully processed yet.
            await 0f;
            // Each request updates SavedMask. Another one is only necessary if more targets were uncovered in the meantime.
            while (!IsStopped && _uncoveredMask != SavedMask)
                await Report(_uncoveredMask);
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Sends one request. If these targets complete the node, first plays its scenario, so that a player who quits then sees it again.</summary>
    async Task Report(int mask)
    {
        try
        {
            if (!Node.needUncoverEverything || mask == Node.AllTargetsMask)
                await Scenario.Start(Node.onCompleteScenario);
            if (!IsStopped)
                await new Expeditions.UpdateUncoverObjectNode { node = Node, mask = mask };
        }
        catch
        {
            // Targets that aren't saved are added again when the map is loaded the next time.
            _uncoveredMask = SavedMask;
            throw;
        }
    }
}
