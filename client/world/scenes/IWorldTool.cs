namespace Corvane.World;

/// <summary>Takes all presses on the world while it is installed.</summary>
public interface IWorldTool
{
    /// <summary>Another tool took its place, or none.</summary>
    void StopTool();

    /// <summary>Who owns the press; null leaves it to the camera.</summary>
    IGestureControl? Tap(Vector2 point);
}
