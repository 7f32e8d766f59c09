namespace Corvane.World;

/// <summary>Mirrors a model. Animations call this while they play.</summary>
public sealed class JockAnimationFlip : Component
{
    public void Flip() => Object.Scale *= new Vector3(-1, 1, 1);
}
