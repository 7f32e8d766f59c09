namespace Corvane.World;

/// <summary>Mirrors a model in the middle of its movements.</summary>
public sealed class JockAnimationFlip : Component
{
    public void Flip() => Object.Scale *= new Vector3(-1, 1, 1);
}
