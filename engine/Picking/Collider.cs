namespace Engine;

/// <summary>A shape that can be clicked and hit by rays. Colliders don't affect how objects move.</summary>
public abstract class Collider : Component
{
    Matrix4x4 _toLocal;
    Bounds _worldBounds;
    int _placeVersion = -1;

    private protected Collider() { }

    /// <summary>Returns whether a ray hits the collider, and at which distance. The distance is a multiple of the length of the ray's direction.</summary>
    public bool Hit(Ray ray, out float distance)
    {
        Update();
        distance = 0;
        if (!BoxShape.Meets(_worldBounds, ray, out _, out float far) || far < 0)
            return false;
        return HitLocal(ray.Transform(_toLocal), out distance);
    }

    /// <summary>The index in the list of all running colliders, or -1.</summary>
    internal int Index { get; set; } = -1;

    internal bool Overlaps(in ConvexShape box)
    {
        Update();
        return BoxShape.Touch(_worldBounds, box.Bounds) && OverlapsWorld(box);
    }

    /// <summary>The bounds of the shape in the object's own space.</summary>
    private protected abstract Bounds Extent { get; }

    private protected abstract bool HitLocal(Ray ray, out float distance);

    private protected abstract bool OverlapsWorld(in ConvexShape box);

    private protected Vector3 ToLocal(Vector3 point)
    {
        Update();
        return Vector3.Transform(point, _toLocal);
    }

    /// <summary>Marks the cached bounds as outdated. Must be called after the shape has changed.</summary>
    private protected void ForgetBounds() => _placeVersion = -1;

    internal override void Enter() => App.Picking.Add(this);

    internal override void Leave() => App.Picking.Remove(this);

    void Update()
    {
        ref readonly var toWorld = ref Object.LocalToWorld;
        if (_placeVersion == Object.TransformVersion)
            return;
        _placeVersion = Object.TransformVersion;
        // An object with a scale of 0 can't be hit.
        _worldBounds = Matrix4x4.Invert(toWorld, out _toLocal) ? Extent.Transform(toWorld) : Bounds.Empty;
    }
}
