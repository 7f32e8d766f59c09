using Corvane.Modules;

namespace Corvane;

public static class SceneAccessExtensions
{
    /// <summary>Returns whether the player can go to the map now.</summary>
    public static bool CanAccessScene(this ENodeSceneAccess node) =>
        Expeditions.InstanceReadonly.GetExpeditionState(node.owner) == ExpeditionState.Active && Expeditions.InstanceReadonly.IsNodeUnlocked(node, out _);
}
