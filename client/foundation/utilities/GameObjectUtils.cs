namespace Corvane;

public static class GameObjectUtils
{
    /// <summary>Returns the box around all that an object draws, except particles, shadows, and renderers with <see cref="Renderer.IgnoresGroup"/>.</summary>
    /// <remarks>Searches the whole tree below the object, so don't call it in every frame.</remarks>
    /// <param name="thing">The object. The box always includes its position, even if nothing is drawn there.</param>
    /// <param name="local">Whether to compute the box as if the object were at the origin without rotation. Otherwise it is in the world.</param>
    public static Bounds CalculateBounds(this SceneObject thing, bool local = false, bool includeInactive = false)
    {
        var toLocal = Matrix4x4.Identity;
        if (local)
            Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(thing.WorldRotation) * Matrix4x4.CreateTranslation(thing.WorldPosition), out toLocal);
        var position = Vector3.Transform(thing.WorldPosition, toLocal);
        var bounds = new Bounds(position, position);
        foreach (var renderer in thing.AllBelow<Renderer>(includeInactive))
            if (renderer is not Particles && !renderer.IgnoresGroup && renderer.Object.Layer != LayersUtils.LayerShadow)
                bounds = bounds.Join(renderer.Bounds.Transform(renderer.Object.LocalToWorld * toLocal));
        return bounds;
    }

    /// <summary>Returns a point of the ground below an object.</summary>
    /// <param name="pivot">The position within the area that the object covers. (0, 0) is the corner with the lowest x and z.</param>
    public static Vector3 GetPivotPosition(this SceneObject thing, Pivot pivot)
    {
        var bounds = thing.CalculateBounds();
        return new(bounds.Min.X + bounds.Size.X * pivot.x, 0, bounds.Min.Z + bounds.Size.Z * pivot.y);
    }
}
