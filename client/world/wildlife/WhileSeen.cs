namespace Corvane.World;

/// <summary>Lets something live only while the player can see its place. Elsewhere it costs nothing.</summary>
public sealed class WhileSeen : Component
{
    /// <param name="life">What lives there. It is made when it is first seen.</param>
    /// <param name="radius">Of its place, in units of the world.</param>
    public WhileSeen(Component life, float radius)
    {
        life.Object.Active = false;
        Children = [life];
        With = [new VisibilityArea { Radius = radius, Changed = isSeen => life.Object.Active = isSeen }];
    }
}
