namespace Corvane.Games;

/// <summary>A node that waits until certain obstacles are cleared. The node can produce an item for each cleared obstacle.</summary>
public sealed class ENodeClearObstacleBehaviour(ENodeClearObstacle node, ActiveExpedition expedition) : ENodeWaitForConditionBehaviour(node, expedition)
{
    public new ENodeClearObstacle Node => node;

    /// <summary>Returns whether the node waits for an obstacle on the current map. On other maps, the same ID means a different obstacle.</summary>
    public bool HasTarget(ExpeditionEntityBehaviour entity) => Expedition.IsHere && Array.Exists(node.obstacles, obstacle => obstacle.id == entity.SceneId);

    /// <summary>Returns the items for an obstacle that was just cleared. Their number follows from how many obstacles are now cleared in the profile.</summary>
    public IEnumerable<ItemStack> GetExpeditionItemRewards() => GetExpeditionItemRewards(node.GetDropAmount());
}
