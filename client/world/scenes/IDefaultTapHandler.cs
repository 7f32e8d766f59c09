namespace Corvane.World;

/// <summary>An object of the world that can be tapped.</summary>
public interface IDefaultTapHandler
{
    /// <summary>For <see cref="tapPriority"/>: can't be tapped now.</summary>
    public const int Untappable = int.MinValue;

    /// <summary>Of all that lies under the pointer, the largest wins, then the nearest.</summary>
    int tapPriority { get; }

    /// <summary>The pointer went down on it.</summary>
    void OnTapStarted();

    void Tap();

    /// <summary>It was held.</summary>
    void LongTap();
}
