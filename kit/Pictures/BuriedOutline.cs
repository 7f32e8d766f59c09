namespace Corvane.Kit;

/// <summary>The outline of a model that lies in the earth, as seen from the front.</summary>
sealed class BuriedOutline
{
    readonly List<Vector2> _corners = [];
    readonly Vector2 _low, _high;

    /// <summary>Hides the part on which the model would stand above the ground, such as a pedestal, and measures the rest.</summary>
    /// <remarks>The part stays hidden, so that the caller can show the model without it.</remarks>
    /// <param name="model">A newly built object with a mesh, but without a parent. Its rotation decides from which side it is seen.</param>
    public BuriedOutline(SceneObject model)
    {
        // The tool that builds the models gives this part its name (BuriedFinds.Stand in tools/bake).
        model.Find("body/stand")?.Active = false;
        foreach (var renderer in model.AllBelow<MeshRenderer>()) // leaves out hidden parts
            if (renderer.Mesh is { } mesh)
                foreach (int corner in mesh.Triangles())
                    // Without a parent and a scale, the x and y of a world position are where the corner is seen.
                    _corners.Add(Vector3.Transform(mesh.Positions[corner], renderer.Object.LocalToWorld).AsVector2());
        _low = _corners.Aggregate(Vector2.Min);
        _high = _corners.Aggregate(Vector2.Max);
    }

    /// <summary>The corners of all visible triangles. Each triangle has three of its own.</summary>
    public IReadOnlyList<Vector2> Corners => _corners;

    public Vector2 Middle => (_low + _high) / 2;

    /// <summary>Returns the scale at which the outline fills a room of this size.</summary>
    public float ScaleFor(Vector2 room) => MathF.Min(room.X / (_high.X - _low.X), room.Y / (_high.Y - _low.Y));
}
