namespace Corvane.Story;

/// <summary>What the hand of a tutorial carries when it pulls this out of a screen.</summary>
public sealed class HandPreview : Component
{
    public Sprite? preview { get; init; }
}
