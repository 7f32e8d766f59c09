namespace Corvane.Gui;

/// <summary>How screens show things of the world: from the front right and above, as their icons do.</summary>
static class ScreenPose
{
    /// <summary>Turns a thing so that its picture lies along x and y.</summary>
    public static readonly Quaternion Rotation = Quaternion.Inverse(Engine.Rotation.Look(new(-.62f, -.62f, 1)));

    /// <summary>The box around what a thing draws, as <see cref="Rotation"/> turns it. It touches the outermost corners, where a turned box would leave half the room empty.</summary>
    /// <param name="thing">A loose tree. The parts that belong to it on the ground, such as its shade, don't count.</param>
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

    /// <summary>There is no ground on which they could fall.</summary>
    /// <param name="thing">Has been live: some shadows come only then.</param>
    public static void HideShadows(SceneObject thing)
    {
        foreach (var shade in thing.AllBelow<ContactShadow>(inactive: true))
            shade.Enabled = false;
        foreach (var painted in thing.AllBelow<ShadowRenderer>(inactive: true))
            painted.SetShadowVisible(false);
    }

    /// <summary>A copy of what a thing shows at this moment. It no longer moves.</summary>
    public static SceneObject Copy(SceneObject thing)
    {
        var copy = new SceneObject(thing.Name);
        Matrix4x4.Invert(thing.LocalToWorld, out var toThing);
        foreach (var part in thing.AllBelow<MeshRenderer>())
            if (part.Enabled && !part.IgnoresGroup && Matrix4x4.Decompose(part.Object.LocalToWorld * toThing, out var scale, out var rotation, out var position))
                copy.AddChild(new MeshRenderer { Mesh = part.Mesh, Materials = part.Materials, Values = part.Values, Object = { Position = position, Rotation = rotation, Scale = scale } });
        return copy;
    }

    static Bounds Around(ReadOnlySpan<Vector3> positions, in Matrix4x4 place)
    {
        if (positions.IsEmpty)
            return Bounds.Empty;
        Vector3 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (var position in positions)
        {
            var point = Vector3.Transform(position, place);
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return new(min, max);
    }
}
