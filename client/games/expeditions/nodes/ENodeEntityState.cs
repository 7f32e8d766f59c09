namespace Corvane.Games;

/// <summary>Handles clicks on an entity that belongs to an active goal of the expedition, such as a construction site.</summary>
public abstract class ENodeEntityState
{
    public NodeBehaviour Node { get; private set; } = null!;

    public static T Create<T>(NodeBehaviour node) where T : ENodeEntityState, new() => new() { Node = node };

    public virtual Task OnTap(ExpeditionEntityBehaviour entity) => Task.CompletedTask;
}
