namespace Corvane.Kit;

/// <summary>A model seen from the front, in a screen.</summary>
public sealed class FrontView : UIComponent
{
    /// <summary>The part of a model that it stands on.</summary>
    const string Stand = "body/stand";

    /// <summary>A little from the side, so that it has some depth.</summary>
    static readonly Quaternion Eye = Quaternion.Inverse(Rotation.Look(Vector3.Normalize(new(-.3f, -.14f, 1))));

    /// <summary>It stands in the middle of the lower edge.</summary>
    /// <param name="model">As the asset store built it.</param>
    /// <param name="height">From the ground to its top.</param>
    /// <param name="turn">In degrees: to the right of the screen.</param>
    public FrontView(SceneObject model, float height, float turn = 0) : this(model, turn)
    {
        model.Scale = new(height / App.Assets.Get<Model>(model.Name).Bounds.Max.Y);
        Rect.Size = new(10);
    }

    FrontView(SceneObject model, float turn)
    {
        model.Rotation = Eye * Rotation.FromDegrees(0, turn, 0);
        Object.AddChild(model);
    }

    /// <summary>As it lies in the earth: without what it stands on, and as large as the room allows.</summary>
    /// <param name="model">As the asset store built it.</param>
    /// <param name="room">Its middle is the model's.</param>
    /// <param name="turn">In degrees: to the right of the screen.</param>
    public static FrontView Buried(SceneObject model, Vector2 room, float turn = 0)
    {
        var view = new FrontView(model, turn);
        var corners = Unearth(model, model.Rotation);
        Vector2 low = corners.Aggregate(Vector2.Min), high = corners.Aggregate(Vector2.Max);
        float scale = MathF.Min(room.X / (high.X - low.X), room.Y / (high.Y - low.Y));
        model.Scale = new(scale);
        model.Position = new((low + high) * (-scale / 2), 0);
        view.Rect.Size = room;
        return view;
    }

    /// <summary>Takes away what the model stands on.</summary>
    /// <returns>The corners of all triangles that are left, in the model's own size.</returns>
    internal static List<Vector2> Unearth(SceneObject model, Quaternion rotation)
    {
        model.Find(Stand)?.Active = false;
        Matrix4x4.Invert(model.LocalToWorld, out var toModel);
        var corners = new List<Vector2>();
        foreach (var renderer in model.AllBelow<MeshRenderer>())
            if (renderer.Mesh is { } mesh)
                foreach (int corner in mesh.Triangles())
                    corners.Add(Vector3.Transform(Vector3.Transform(mesh.Positions[corner], renderer.Object.LocalToWorld * toModel), rotation).AsVector2());
        return corners;
    }
}
