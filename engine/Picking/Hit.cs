/*
 * Keeps what was hit; the object comes from the collider.
 */
namespace Engine;

public readonly record struct Hit(Collider Collider, float Distance, Vector3 Point)
{
    public SceneObject Object => Collider.Object;
}
