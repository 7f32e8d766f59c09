namespace Corvane.Story;

/// <summary>Holds the picture that the hand of a tutorial carries when it drags the object out of a screen.</summary>
public sealed class HandPreview : Component
{
    public Sprite? preview { get; init; }
}
