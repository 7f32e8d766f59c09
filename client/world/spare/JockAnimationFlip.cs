namespace Corvane.World;

/// <summary>Mirrors a model each time <see cref="Flip"/> is called, for example so that it waves with the other hand.</summary>
public sealed class JockAnimationFlip : Component
{
    public void Flip() => Object.Scale *= new Vector3(-1, 1, 1);
}
