namespace Corvane.Story;

/// <summary>Belongs to an object that players drag out of a screen. Contains the picture that the hand of a tutorial carries when it shows this.</summary>
public sealed class HandPreview : Component
{
    public Sprite? preview { get; init; }
}
