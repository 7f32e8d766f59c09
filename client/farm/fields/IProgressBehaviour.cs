namespace Corvane.Farm;

/// <summary>Shows the growth of a crop or a tree.</summary>
public interface IProgressBehaviour
{
    /// <param name="value">The progress from 0 to 1, where 1 is ripe.</param>
    void SetProgress(float value);
}
