namespace Corvane.Farm;

/// <summary>Shows how far something has grown.</summary>
public interface IProgressBehaviour
{
    /// <param name="value">From 0 to 1.</param>
    void SetProgress(float value);
}
