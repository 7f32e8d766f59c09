namespace Corvane.Kit;

/// <summary>Shows a model in the UI, seen from the front.</summary>
public sealed class FrontView : UIComponent
{
    /// <summary>The path of the part on which the model stands, for example a pedestal.</summary>
    const string Stand = "body/stand";

    /// <summary>The rotation for a view from the front, but slightly from the side, so that the model shows some depth.</summary>
    static readonly Quaternion Eye = Quaternion.Inverse(Rotation.Look(Vector3.Normalize(new(-.3f, -.14f, 1))));

    /// <summary>Creates a view of a model that stands at the position of this component.</summary>
    /// <param name="model">The model, as the asset store has built it. Its object still has the name of the asset.</param>
    /// <param name="height">The height from the ground to the top of the model, in UI units.</param>
    /// <param name="turn">The rotation around the vertical axis of the model, in degrees.</param>
    public FrontView(SceneObject model, float height, float turn = 0) : this(model, turn)
    {
        model.Scale = new(height / App.Assets.Get<Model>(model.Name).Bounds.Max.Y);
        // The rectangle only marks the position. The model extends far beyond it.
        Rect.Size = new(10);
    }

    FrontView(SceneObject model, float turn)
    {
        model.Rotation = Eye * Rotation.FromDegrees(0, turn, 0);
        Object.AddChild(model);
    }

    /// <summary>Loads a model and adds a view of it to a component. Does nothing if the component is destroyed in the meantime.</summary>
    /// <param name="parent">The component, for example a layer of a landscape.</param>
    /// <param name="name">The name of the model.</param>
    /// <param name="x">The distance from the left edge of the component to the middle of the model, in UI units.</param>
    /// <param name="y">The distance from the top of the component down to the ground on which the model stands, in UI units.</param>
    /// <param name="height">The height of the model, in UI units. Very wide models are smaller.</param>
    /// <param name="movement">The animation that the model repeats, or null.</param>
    public static async Task AddTo(UIComponent parent, string name, float x, float y, float height, string? movement = null)
    {
        const float mostWidth = 400;
        var model = await App.Assets.BuildAsync(name);
        if (parent.IsDestroyed)
        {
            model.Destroy();
            return;
        }
        var source = App.Assets.Get<Model>(name);
        if (movement != null && source.Clip(movement) is { } clip)
            model.Add(new ClipPlayer()).Add(clip);
        parent.Add(new FrontView(model, MathF.Min(height, mostWidth * source.Bounds.Size.Y / source.Bounds.Size.X)).At(x, y));
    }

    /// <summary>Creates a view of a model that lies in the earth. Its stand, such as a pedestal, is hidden. The model fills the available space.</summary>
    /// <param name="model">The model, as the asset store has built it.</param>
    /// <param name="room">The size of the available space. The model is in the middle of it.</param>
    /// <param name="turn">The rotation around the vertical axis of the model, in degrees.</param>
    public static FrontView Buried(SceneObject model, Vector2 room, float turn = 0)
    {
        var view = new FrontView(model, turn);
        HideStand(model);
        var corners = GetCorners(model);
        Vector2 low = corners.Aggregate(Vector2.Min), high = corners.Aggregate(Vector2.Max);
        float scale = MathF.Min(room.X / (high.X - low.X), room.Y / (high.Y - low.Y));
        model.Scale = new(scale);
        model.Position = new((low + high) * (-scale / 2), 0);
        view.Rect.Size = room;
        return view;
    }

    /// <summary>Hides the part on which the model stands, if it has one.</summary>
    internal static void HideStand(SceneObject model) => model.Find(Stand)?.Active = false;

    /// <summary>Returns the corners of all visible triangles, as seen from the front: with the rotation of the model, but without its scale.</summary>
    internal static List<Vector2> GetCorners(SceneObject model)
    {
        Matrix4x4.Invert(model.LocalToWorld, out var toModel);
        var corners = new List<Vector2>();
        foreach (var renderer in model.AllBelow<MeshRenderer>())
            if (renderer.Mesh is { } mesh)
                foreach (int corner in mesh.Triangles())
                {
                    var inModel = Vector3.Transform(mesh.Positions[corner], renderer.Object.LocalToWorld * toModel);
                    corners.Add(Vector3.Transform(inModel, model.Rotation).AsVector2());
                }
        return corners;
    }
}
