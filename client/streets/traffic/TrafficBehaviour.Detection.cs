namespace Corvane.Streets;

// How vehicles notice each other: each one has a collider, and a ray that begins inside the vehicle and ends a little in front of it.
public partial class TrafficBehaviour
{
    /// <summary>How far the ray reaches beyond the front of the vehicle, in world units.</summary>
    const float RAYCAST_DISTANCE = .25f;

    /// <summary>The height of the ray, in world units.</summary>
    const float RAYCAST_ORIGIN_OFFSET = .25f;

    readonly Hit[] _raycastHits = new Hit[10];

    /// <summary>The length of the whole ray, in world units.</summary>
    float _raycastDistance;

    /// <summary>The object that determines the position and the direction of the ray.</summary>
    protected virtual SceneObject RaycastTransform => Object;

    /// <summary>The start of the ray: a quarter of the vehicle's length behind its centre, and a quarter of its width to the right.</summary>
    /// <remarks>So the ray also hits what already overlaps the front, but nothing on the opposite lane.</remarks>
    Vector3 RaycastOrigin => RaycastTransform.WorldPosition
        - RaycastTransform.Forward * (Bounds.Size.Z / 4)
        + RaycastTransform.Right * (Bounds.Size.X / 4)
        + RaycastTransform.Up * RAYCAST_ORIGIN_OFFSET;

    /// <summary>Returns what the ray hits, other than the vehicle itself, or null.</summary>
    public ITrafficObstacle? GetObstacleOnPath()
    {
        int count = App.Picking.Raycast(new(RaycastOrigin, RaycastTransform.Forward), _raycastHits, GameSceneTraffic.ColliderMask, _raycastDistance);
        for (int i = 0; i < count; i++)
            if (_raycastHits[i].Object.GetAbove<ITrafficObstacle>() is { } obstacle && obstacle != this)
                return obstacle;
        return null;
    }

    protected override void UpdateBounds()
    {
        base.UpdateBounds();
        // From a quarter of the vehicle's length behind the centre to its front, and a little farther.
        _raycastDistance = Bounds.Size.Z * .75f + RAYCAST_DISTANCE;
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        UpdateCollider();
    }

    /// <summary>Sets the collider by which other vehicles detect this one.</summary>
    /// <remarks>It is at least as wide as a lane. Otherwise, others would miss a narrow vehicle and drive through it.</remarks>
    void UpdateCollider()
    {
        const float LaneWidth = .5f;
        var collider = View!.Object.Get<BoxCollider>()!;
        collider.Object.Layer = LayersUtils.TrafficColliderLayer;
        float side = MathF.Max(collider.Box.Size.X, LaneWidth / Object.Scale.X) / 2;
        collider.Box = new(collider.Box.Min with { X = -side }, collider.Box.Max with { X = side });
    }
}
