namespace Corvane.Games;

/// <summary>Determines what a click on an entity does while a node uses the entity.</summary>
public abstract class ENodeEntityState
{
    public NodeBehaviour Node { get; private set; } = null!;

    public static T Create<T>(NodeBehaviour node) where T : ENodeEntityState, new() => new() { Node = node };

    public virtual Task OnTap(ExpeditionEntityBehaviour entity) => Task.CompletedTask;
}
