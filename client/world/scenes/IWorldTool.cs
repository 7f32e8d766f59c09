namespace Corvane.World;

/// <summary>Takes all presses on the world while it is installed.</summary>
public interface IWorldTool
{
    /// <summary>What the player only looks at with it. A click on anything else, or on a sign over the land, ends that and goes on. Null while something is in their hand: then signs let all presses through to the tool.</summary>
    EntityBehaviour? Subject => null;

    /// <summary>Another tool took its place, or none.</summary>
    void StopTool();

    /// <summary>Who owns the press; null leaves it to the camera.</summary>
    IGestureControl? Tap(Vector2 point);

    /// <summary>The player turns to something else.</summary>
    /// <returns>False when it stays.</returns>
    Task<bool> GiveWay() => Task.FromResult(false);
}
