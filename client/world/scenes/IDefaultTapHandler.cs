namespace Corvane.World;

/// <summary>An object of the world that reacts to taps, unless an <see cref="IWorldTool"/> receives them instead.</summary>
public interface IDefaultTapHandler
{
    /// <summary>The <see cref="tapPriority"/> of an object that can't be tapped at the moment.</summary>
    public const int Untappable = int.MinValue;

    /// <summary>Decides which of the objects under the pointer is tapped: the one with the highest priority.</summary>
    int tapPriority { get; }

    /// <summary>Called when a press on the object begins, but not while a panel is open.</summary>
    void OnTapStarted();

    void Tap();

    void LongTap();
}
