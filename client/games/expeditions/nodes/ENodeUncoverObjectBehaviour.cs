using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Saves which targets of a node are no longer covered by clouds. Depending on the node, one revealed target or all of them complete it.</summary>
public sealed class ENodeUncoverObjectBehaviour : NodeBehaviour<ENodeUncoverObject>
{
    /// <summary>The revealed targets. Each bit stands for one of up to 31 targets, the lowest for the first one.</summary>
    int _uncoveredMask;

    public ENodeUncoverObjectBehaviour(ENodeUncoverObject node, ActiveExpedition expedition) : base(node, expedition) =>
        OwnUntilStopped(EventManager.Instance.AddHandler<ExpeditionSceneClouds.UncoverEntity>(change => Note(change.entity.SceneId)));

    /// <summary>The revealed targets that are saved in the profile.</summary>
    int SavedMask => Progress?.progress ?? 0;

    public override void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        base.UpdateProgress(progress);
        _uncoveredMask |= SavedMask;
    }

    /// <summary>Also notes targets that were revealed or cleared before the node became active.</summary>
    public override void SceneLoaded(GameScene scene)
    {
        base.SceneLoaded(scene);
        if (ExpeditionPlayerMap.Get(scene) is not { } map)
            return;
        foreach (var target in Node.targets)
            if (map.GetEntity(target) is { IsDiscovered: true } || ExpeditionScenes.InstanceReadonly.IsCleared(target))
                Note(target.id);
    }

    /// <summary>Notes that an object is revealed, and saves this if the object is a target.</summary>
    void Note(SceneId thing)
    {
        int index = Array.FindIndex(Node.targets, target => target.id == thing);
        if (!Expedition.IsHere || index < 0 || (_uncoveredMask & 1 << index) != 0)
            return;
        _uncoveredMask |= 1 << index;
        // The node is locked while targets are being saved. Those that are revealed in the meantime are saved, too.
        if (!Locked)
            SaveTargets().Forget();
    }

    /// <summary>Saves the revealed targets. Until then, no screens open automatically.</summary>
    async Task SaveTargets()
    {
        using (Lock())
        using (AutoScreenSystem.Lock())
        {
            // The change of the profile that started this node may not be fully processed yet, so the request must wait for the next frame.
            await 0f;
            while (!IsStopped && _uncoveredMask != SavedMask)
                await Send(_uncoveredMask);
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Saves targets in the profile. If they complete the node, first plays its scenario, so that a player who quits then sees it again.</summary>
    async Task Send(int mask)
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
            // The targets are noted again when the map is loaded the next time.
            _uncoveredMask = SavedMask;
            throw;
        }
    }
}
