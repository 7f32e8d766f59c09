namespace Corvane.Kit;

/// <summary>Shows a model that lies in the earth, seen from the front. The model fills the rectangle.</summary>
public sealed class BuriedView : UIComponent
{
    /// <param name="model">An object that was just built from a <see cref="Model"/>.</param>
    /// <param name="size">The size of the rectangle, in UI units.</param>
    public BuriedView(SceneObject model, Vector2 size)
    {
        model.Rotation = FrontView.Eye;
        var outline = new BuriedOutline(model);
        float scale = outline.ScaleFor(size);
        model.Scale = new(scale);
        model.Position = new(outline.Middle * -scale, 0);
        Object.AddChild(model);
        Rect.Size = size;
    }
}
