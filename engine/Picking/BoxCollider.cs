/*
 * Lets a box given in the object's own space be hit by rays and overlapped by other shapes.
 */
namespace Engine;

public sealed class BoxCollider : Collider
{
    Bounds _box;

    public Bounds Box
    {
        get => _box;
        set
        {
            _box = value;
            ForgetBounds();
        }
    }

    private protected override Bounds Extent => _box;

    /// <summary>
    /// A ray starting inside misses: from the centre of a box 2 wide, distance is -1.
    /// </summary>
    private protected override bool HitLocal(Ray ray, out float distance) =>
        BoxShape.Meets(_box, ray, out distance, out float far) && far >= distance && distance > 0;

    private protected override bool OverlapsWorld(in ConvexShape box) => box.Touches(ConvexShape.Box(_box, Object.LocalToWorld));
}
