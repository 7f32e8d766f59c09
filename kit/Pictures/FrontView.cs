namespace Corvane.Kit;

/// <summary>Shows a model in the UI, seen from the front. The model stands at the position of this component.</summary>
public sealed class FrontView : UIComponent
{
    /// <summary>The rotation for a view from the front, but slightly from the side, so that the model shows some depth.</summary>
    internal static readonly Quaternion Eye = Quaternion.Inverse(Rotation.Look(Vector3.Normalize(new(-.3f, -.14f, 1))));

    /// <param name="model">An object that was built from a <see cref="Model"/>.</param>
    /// <param name="height">The height from the ground to the top of the model, in UI units.</param>
    public FrontView(SceneObject model, float height)
    {
        model.Rotation = Eye;
        model.Scale = new(height / GetSource(model).Bounds.Max.Y);
        Object.AddChild(model);
        // The rectangle only marks the position. The model extends far beyond it.
        Rect.Size = new(10);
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
        var model = await App.Assets.BuildAsync(name);
        if (parent.IsDestroyed)
        {
            model.Destroy();
            return;
        }
        var source = GetSource(model);
        if (movement != null && source.Clip(movement) is { } clip)
            model.Add(new ClipPlayer()).Add(clip);
        // The limit is approximate, because parts below the ground count for the proportions of the model, but not for its height.
        const float mostWidth = 400;
        float heightAtMostWidth = mostWidth * source.Bounds.Size.Y / source.Bounds.Size.X;
        parent.Add(new FrontView(model, MathF.Min(height, heightAtMostWidth)).At(x, y));
    }

    static Model GetSource(SceneObject model) => model.Get<ModelParts>()!.Model!;
}
