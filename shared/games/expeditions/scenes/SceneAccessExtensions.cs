using Corvane.Modules;

namespace Corvane;

/// <summary>Tells which maps of an expedition the player can enter. A map is available from the moment when its goal in the expedition is unlocked.</summary>
public static class SceneAccessExtensions
{
    /// <summary>Returns whether the player can enter the goal's map now.</summary>
    public static bool CanAccessScene(this ENodeSceneAccess node)
    {
        var expeditions = Expeditions.InstanceReadonly;
        // After the end of an expedition, its goals still count as unlocked.
        bool isRunning = expeditions.GetExpeditionState(node.owner) == ExpeditionState.Active;
        return isRunning && expeditions.IsNodeUnlocked(node, out _);
    }
}
