namespace Corvane.World;

/// <summary>Activates an object only while its surroundings are in view, to save computing time.</summary>
public sealed class ActiveWhileVisible : Component
{
    /// <param name="life">A component whose object should be activated. The object becomes a child of the <see cref="ActiveWhileVisible"/>.</param>
    /// <param name="radius">The radius of an area around this component, in world units. The object is active while any part of the area is in view.</param>
    public ActiveWhileVisible(Component life, float radius)
    {
        life.Object.Active = false;
        Children = [life];
        With = [new VisibilityArea { Radius = radius, Changed = isSeen => life.Object.Active = isSeen }];
    }
}
