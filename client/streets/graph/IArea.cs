namespace Corvane.Streets;

/// <summary>An outline that tools may draw anew.</summary>
public interface IArea
{
    /// <summary>Its mesh no longer shows it as it is.</summary>
    void SetDirty();

    void SetPoints(Vector3[] points);
}
