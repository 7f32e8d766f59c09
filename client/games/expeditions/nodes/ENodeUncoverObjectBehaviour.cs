using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Saves which targets of a node are no longer covered by clouds. Depending on the node, one revealed target or all of them complete it.</summary>
public sealed class ENodeUncoverObjectBehaviour : NodeBehaviour<ENodeUncoverObject>
{
    public ENodeUncoverObjectBehaviour(ENodeUncoverObject node, ActiveExpedition expedition) : base(node, expedition) =>
        OwnUntilStopped(EventManager.Instance.AddHandler<ExpeditionSceneClouds.UncoverEntity>(_ => Update()));

    /// <summary>The revealed targets that are saved in the profile. Each bit stands for one of up to 31 targets, the lowest for the first one.</summary>
    int SavedTargets => Progress?.progress ?? 0;

    /// <summary>Also finds targets that were revealed before the node became active.</summary>
    public override void SceneLoaded(GameScene scene)
    {
        base.SceneLoaded(scene);
        Update();
    }

    void Update()
    {
        // The node is locked while targets are being saved. Those that are revealed in the meantime are saved, too.
        if (!Locked && FindTargets() != SavedTargets)
            SaveTargets().Forget();
    }

    /// <summary>Returns the saved targets and, while the player is on the map, those that are revealed there. One bit stands for each.</summary>
    int FindTargets()
    {
        int found = SavedTargets;
        if (Expedition.IsHere)
            for (int i = 0; i < Node.targets.Length; i++)
                if (IsRevealed(Node.targets[i]))
                    found |= 1 << i;
        return found;
    }

    /// <summary>Returns whether a target is visible or was cleared. Obstacles that were cleared earlier are no longer on the map.</summary>
    static bool IsRevealed(SceneIdRef target) =>
        ExpeditionPlayerMap.Get()?.GetEntity(target) is { IsDiscovered: true } || ExpeditionScenes.InstanceReadonly.IsCleared(target);

    /// <summary>Saves the revealed targets. Until then, no screens open automatically.</summary>
    async Task SaveTargets()
    {
        using (Lock())
        using (AutoScreenSystem.Lock())
        {
            // The change of the profile that started this node may not be fully processed yet, so the request must wait for the next frame.
            await 0f;
            while (!IsStopped && FindTargets() != SavedTargets)
                await Send(FindTargets());
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Saves targets in the profile. If they complete the node, first plays its scenario, so that a player who quits then sees it again.</summary>
    async Task Send(int targets)
    {
        if (!Node.needUncoverEverything || targets == Node.AllTargetsMask)
            await Scenario.Start(Node.onCompleteScenario);
        if (!IsStopped)
            await new Expeditions.UpdateUncoverObjectNode { node = Node, mask = targets };
    }
}
