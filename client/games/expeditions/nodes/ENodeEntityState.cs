namespace Corvane.Games;

/// <summary>Handles clicks on an entity that an active node of the expedition uses, such as a construction site.</summary>
public abstract class ENodeEntityState
{
    public NodeBehaviour Node { get; private set; } = null!;

    public static T Create<T>(NodeBehaviour node) where T : ENodeEntityState, new() => new() { Node = node };

    public virtual Task OnTap(ExpeditionEntityBehaviour entity) => Task.CompletedTask;
}
