namespace Corvane.Gallery;

/// <summary>A model seen from the front, in a screen. It stands in the middle of the lower edge.</summary>
sealed class FrontView : UIComponent
{
    /// <param name="model">As the asset store built it.</param>
    /// <param name="height">From the ground to its top.</param>
    /// <param name="turn">In degrees: to the right of the screen.</param>
    public FrontView(SceneObject model, float height, float turn = 0)
    {
        var look = Rotation.Look(Vector3.Normalize(new(-.3f, -.14f, 1)));
        model.Scale = new(height / App.Assets.Get<Model>(model.Name).Bounds.Max.Y);
        model.Rotation = Quaternion.Inverse(look) * Rotation.FromDegrees(0, turn, 0);
        Rect.Size = new(10);
        Object.AddChild(model);
    }
}
