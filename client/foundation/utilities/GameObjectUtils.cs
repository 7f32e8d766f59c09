namespace Corvane;

public static class GameObjectUtils
{
    /// <summary>The box around everything that an object draws, but for particles, shadows and what its own view leaves out.</summary>
    /// <remarks>Walks the whole tree: not for every frame.</remarks>
    /// <param name="thing">Without anything to draw, the box is its place.</param>
    /// <param name="local">As if it stood unturned at the origin.</param>
    /// <param name="includeInactive">Also what is hidden.</param>
    public static Bounds CalculateBounds(this SceneObject thing, bool local = false, bool includeInactive = false)
    {
        var toLocal = Matrix4x4.Identity;
        if (local)
            Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(thing.WorldRotation) * Matrix4x4.CreateTranslation(thing.WorldPosition), out toLocal);
        var place = Vector3.Transform(thing.WorldPosition, toLocal);
        var bounds = new Bounds(place, place);
        foreach (var renderer in thing.AllBelow<Renderer>(includeInactive))
            if (renderer is not Particles && !renderer.IgnoresGroup && renderer.Object.Layer != LayersUtils.LayerShadow)
                bounds = bounds.Join(renderer.Bounds.Transform(renderer.Object.LocalToWorld * toLocal));
        return bounds;
    }

    /// <summary>A point of the ground below an object.</summary>
    /// <param name="thing">What stands there.</param>
    /// <param name="pivot">Where in its outline; the bottom left corner is (0, 0).</param>
    public static Vector3 GetPivotPosition(this SceneObject thing, Pivot pivot)
    {
        var bounds = thing.CalculateBounds();
        return new(bounds.Min.X + bounds.Size.X * pivot.x, 0, bounds.Min.Z + bounds.Size.Z * pivot.y);
    }
}
