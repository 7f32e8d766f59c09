namespace Corvane.Story;

/// <summary>The picture that the hand of a tutorial carries when it shows how to drag this object out of a screen.</summary>
public sealed class HandPreview : Component
{
    public Sprite? preview { get; init; }
}
