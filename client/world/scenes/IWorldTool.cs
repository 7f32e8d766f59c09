namespace Corvane.World;

/// <summary>Receives all presses on the world while it is the current tool, for example to sow fields or to place a building.</summary>
public interface IWorldTool
{
    /// <summary>The entity that an open panel describes. Null for all other tools, such as a sickle.</summary>
    /// <remarks>
    /// With a subject, a click on another object or a sign closes the panel and is then handled normally. Without one, signs
    /// ignore clicks, and the tool receives them.
    /// </remarks>
    EntityBehaviour? Subject => null;

    /// <summary>Called when the tool was removed or replaced.</summary>
    void StopTool() { }

    /// <summary>Returns the handler for a press on the world. Null lets the player move the camera.</summary>
    IGestureControl? Tap(Vector2 point);

    /// <summary>Asks the tool to end, for example because the player has clicked something else.</summary>
    /// <returns>False if the tool continues.</returns>
    Task<bool> TryEnd() => Task.FromResult(false);
}
