/*
 * Fetches the picture of its shape from the shared cache at the canvas's scale and builds a sliced
 * mesh from it, enlarged by the overhang.
 */
namespace Engine;

/// <summary>Shows a <see cref="DrawnShape"/>, drawn for the exact scale of the canvas so that it is always sharp.</summary>
public sealed class ShapeImage : Graphic
{
    public DrawnShape? Shape { get; set => Set(ref field, value, Dirty.Mesh | Dirty.Layout); }

    protected override void BuildMesh(UIMesh mesh)
    {
        var local = Rect.Local;
        if (Shape == null || local.Width <= 0 || local.Height <= 0 || App.Window.Gl == null)
            return;
        float scale = Canvas?.ScaleFactor ?? 1;
        var drawn = AppHost.Current.Layout.Shapes.Get(Shape.ForSize(local.Size), scale);
        var overhang = drawn.Overhang;
        // The overhang is in pixels: at scale 2, 6 pixels add 3 units. Y points up here, so the
        // bottom overhang lowers the origin.
        var rect = new RectF(local.X - overhang.Left / scale, local.Y - overhang.Bottom / scale,
            local.Width + overhang.Width / scale, local.Height + overhang.Height / scale);
        mesh.Use(drawn.Sprite.Texture);
        mesh.AddSlices(rect, drawn.Sprite, scale, Color);
    }

    protected internal override Snapping Snapping => Snapping.Corners;

    /// <summary>
    /// Trimming the cache disposes the texture that a built mesh uses, so the number changes with
    /// it.
    /// </summary>
    internal override int SourceVersion => AppHost.Current.Layout.Shapes.Version;

    /// <summary>
    /// The shape's own size, because ForSize needs the finished rectangle.
    /// </summary>
    internal override NeededLength ContentWidth() => NeededLength.Exactly(Shape?.Size.X ?? 0);

    internal override NeededLength ContentHeight(float width) => NeededLength.Exactly(Shape?.Size.Y ?? 0);
}
