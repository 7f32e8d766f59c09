namespace Corvane.World;

/// <summary>A piece of ground with an outline that can be redrawn.</summary>
public interface IArea
{
    /// <summary>Shows it as its points are now.</summary>
    void SetDirty();

    void SetPoints(Vector3[] points);
}
