namespace Corvane;

/// <summary>An object of the world that can be tapped.</summary>
public interface IDefaultTapHandler
{
    /// <summary>Of all that lies under the pointer, the largest wins, then the nearest.</summary>
    int TapPriority { get; }

    void Tap();
}
