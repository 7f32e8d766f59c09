/*
 * Links a node's state to its behaviour, and gives obstacle nodes no targets and no rewards.
 */
namespace Corvane.Games;

// Until the journeys themselves are there.

public abstract class ENodeEntityState
{
    /// <summary>
    /// Set only by Create, as the setter is private; a state made with plain new keeps null here.
    /// </summary>
    public NodeBehaviour Node { get; private set; } = null!;

    public static T Create<T>(NodeBehaviour node) where T : ENodeEntityState, new() => new() { Node = node };

    public virtual Task OnTap(ExpeditionEntityBehaviour entity) => Task.CompletedTask;
}

public abstract class NodeBehaviour;

public class ENodeClearObstacleBehaviour : NodeBehaviour
{
    public bool HasTarget(ExpeditionEntityBehaviour entity) => false;

    public IEnumerable<ItemStack> GetExpeditionItemRewards() => [];
}

public class ActiveExpedition;
