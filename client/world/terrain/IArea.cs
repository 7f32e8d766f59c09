namespace Corvane.World;

/// <summary>A piece of ground with an outline that can change.</summary>
public interface IArea
{
    /// <summary>Must be called after a change of the outline. Redraws the area.</summary>
    void SetDirty();

    void SetPoints(Vector3[] points);
}
