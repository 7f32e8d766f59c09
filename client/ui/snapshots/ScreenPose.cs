namespace Corvane.Gui;

/// <summary>The perspective in which screens show objects of the game world: from the front right and above, like the icons.</summary>
static class ScreenPose
{
    /// <summary>The rotation that shows an object from the front right and above to a camera that looks along the z axis.</summary>
    public static readonly Quaternion Rotation = Quaternion.Inverse(Engine.Rotation.Look(new(-.62f, -.62f, 1)));

    /// <summary>Returns the bounding box of an object's vertices after <see cref="Rotation"/>. A rotated bounding box would be too large.</summary>
    /// <param name="thing">A detached object. Its shadows and other parts that belong to the ground are ignored.</param>
    public static Bounds Measure(SceneObject thing)
    {
        var turn = Matrix4x4.CreateFromQuaternion(Rotation);
        var bounds = Bounds.Empty;
        foreach (var renderer in thing.AllBelow<Renderer>())
        {
            if (!renderer.Enabled || renderer.IgnoresGroup || renderer is Particles)
                continue;
            var toPicture = renderer.Object.LocalToWorld * turn;
            bounds = bounds.Join(renderer is MeshRenderer { Mesh: { } mesh } ? Around(mesh.Positions, toPicture) : renderer.Bounds.Transform(toPicture));
        }
        return bounds;
    }

    /// <summary>Hides the shadows of an object, because there is no ground beneath it on a screen.</summary>
    /// <param name="thing">An object that has already been active in a scene, because some shadows are created only when it becomes active.</param>
    public static void HideShadows(SceneObject thing)
    {
        foreach (var shade in thing.AllBelow<ContactShadow>(inactive: true))
            shade.Enabled = false;
        foreach (var painted in thing.AllBelow<ShadowRenderer>(inactive: true))
            painted.SetShadowVisible(false);
    }

    /// <summary>Returns a copy of an object in its current pose. The copy isn't animated.</summary>
    public static SceneObject Copy(SceneObject thing)
    {
        var copy = new SceneObject(thing.Name);
        Matrix4x4.Invert(thing.LocalToWorld, out var toThing);
        foreach (var part in thing.AllBelow<MeshRenderer>())
            if (part.Enabled && !part.IgnoresGroup
                && Matrix4x4.Decompose(part.Object.LocalToWorld * toThing, out var scale, out var rotation, out var position))
                copy.AddChild(new MeshRenderer
                {
                    Mesh = part.Mesh,
                    Materials = part.Materials,
                    Values = part.Values,
                    Object = { Position = position, Rotation = rotation, Scale = scale }
                });
        return copy;
    }

    static Bounds Around(ReadOnlySpan<Vector3> positions, in Matrix4x4 toPicture)
    {
        if (positions.IsEmpty)
            return Bounds.Empty;
        Vector3 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (var position in positions)
        {
            var point = Vector3.Transform(position, toPicture);
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return new(min, max);
    }
}
