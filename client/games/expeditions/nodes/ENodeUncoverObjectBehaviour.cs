using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A node that waits until its targets are no longer under the clouds.</summary>
public sealed class ENodeUncoverObjectBehaviour : NodeBehaviour<ENodeUncoverObject>
{
    /// <summary>The node's targets that have been revealed. Each bit stands for the target with the same index.</summary>
    int _uncovered;

    public ENodeUncoverObjectBehaviour(ENodeUncoverObject node, ActiveExpedition expedition) : base(node, expedition) =>
        OwnUntilStopped(EventManager.Instance.AddHandler<ExpeditionSceneClouds.UncoverEntity>(change => Note(change.entity.SceneId)));

    /// <summary>The value of <see cref="_uncovered"/> that is saved in the profile.</summary>
    int Reported => Progress?.progress ?? 0;

    public override void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        base.UpdateProgress(progress);
        _uncovered |= Reported;
    }

    /// <summary>Counts the targets that were already revealed or cleared before the node became active.</summary>
    public override void SceneLoaded(GameScene scene)
    {
        base.SceneLoaded(scene);
        if (ExpeditionPlayerMap.Get(scene) is not { } map)
            return;
        foreach (var target in Node.targets)
            if (map.GetEntity(target) is { IsDiscovered: true } || ExpeditionScenes.InstanceReadonly.IsCleared(target))
                Note(target.id);
    }

    void Note(SceneId thing)
    {
        int index = Array.FindIndex(Node.targets, target => target.id == thing);
        if (!Expedition.IsHere || index < 0 || (_uncovered & 1 << index) != 0)
            return;
        _uncovered |= 1 << index;
        if (!Locked)
            Report().Forget();
    }

    /// <summary>Saves the revealed targets in the profile. If more targets are revealed during the request, saves these, too.</summary>
    async Task Report()
    {
        using (Lock())
        using (AutoScreenSystem.Lock())
        {
            // The change of the profile that started this node may not be fully processed yet, so the request must wait for the next frame.
            await 0f;
            while (!IsStopped && _uncovered != Reported)
                await Send(_uncovered);
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    async Task Send(int mask)
    {
        try
        {
            if (!Node.needUncoverEverything || mask == Node.AllTargetsMask)
                await Scenario.Start(Node.onCompleteScenario);
            if (IsStopped)
                return;
            await new Expeditions.UpdateUncoverObjectNode { node = Node, mask = mask };
        }
        catch
        {
            _uncovered = Reported;
            throw;
        }
    }
}
