namespace Corvane.Games;

/// <summary>A node that waits until certain obstacles are cleared. The node can produce an item for each cleared obstacle.</summary>
public sealed class ENodeClearObstacleBehaviour(ENodeClearObstacle node, ActiveExpedition expedition) : ENodeWaitForConditionBehaviour(node, expedition)
{
    public new ENodeClearObstacle Node => node;

    public bool HasTarget(ExpeditionEntityBehaviour entity) => Array.Exists(node.obstacles, obstacle => obstacle.id == entity.SceneId) && Expedition.IsHere;

    /// <summary>Returns the items that the most recently cleared obstacle has produced.</summary>
    public IEnumerable<ItemStack> GetExpeditionItemRewards() => GetExpeditionItemRewards(node.GetDropAmount());
}
