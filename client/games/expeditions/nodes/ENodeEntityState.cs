namespace Corvane.Games;

/// <summary>What a goal makes of a thing on the map: it says what a tap does.</summary>
public abstract class ENodeEntityState
{
    public NodeBehaviour Node { get; private set; } = null!;

    public static T Create<T>(NodeBehaviour node) where T : ENodeEntityState, new() => new() { Node = node };

    public virtual Task OnTap(ExpeditionEntityBehaviour entity) => Task.CompletedTask;
}
