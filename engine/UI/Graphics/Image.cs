/*
 * Draws a rectangle with a sprite or, without one, in plain colour. Setters pass Set the flags of
 * what depends on the value: the mesh, and also the layout where the needed size changes.
 * BuildMesh then adds the triangles that StyleInUse selects, with the help of ImageShapes, while
 * ContentWidth and ContentHeight tell a layout how much space the image needs.
 */
namespace Engine;

public sealed class Image : Graphic
{
    /// <summary>The sprite to draw, or null for a plain rectangle.</summary>
    public Sprite? Sprite { get; set => Set(ref field, value, Dirty.Mesh | Dirty.Layout); }

    /// <summary>How the image is drawn. If null: filled if <see cref="Fill"/> is below 1, nine-slice if the sprite has a border, otherwise plain.</summary>
    public ImageStyle? Style { get; set => Set(ref field, value, Dirty.Mesh); }

    public float Fill { get; set => Set(ref field, Math.Clamp(value, 0, 1), Dirty.Mesh); } = 1;
    public FillFrom FillFrom { get; set => Set(ref field, value, Dirty.Mesh); }
    public bool KeepsAspect { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>How many pixels of the sprite make one UI unit, for example 2 for sprites that were drawn at double size.</summary>
    public float PixelsPerUnit { get; set => Set(ref field, value, Dirty.Mesh | Dirty.Layout); } = 1;

    public void UseNativeSize() => Rect.Size = NativeSize;

    protected override void BuildMesh(UIMesh mesh)
    {
        var sprite = Sprite.Alive();
        mesh.Use(sprite?.Texture);
        var rect = Rect.Local;
        if (rect.Width <= 0 || rect.Height <= 0)
            return;
        // Comes before the choice of style, so all styles work in the smaller rectangle: a 100 x
        // 50 sprite in 200 x 200 gets 200 x 100.
        if (KeepsAspect && sprite != null)
            rect = ImageShapes.Fit(sprite.Pixels.Size, rect);
        var uv = sprite == null ? default : ImageShapes.PartOf(sprite.Texture, sprite.Pixels);
        switch (StyleInUse)
        {
            case ImageStyle.NineSlice when sprite != null:
                ImageShapes.NineSlice(mesh, rect, uv, sprite, PixelsPerUnit, Color);
                break;
            case ImageStyle.Tiled when sprite != null:
                ImageShapes.Tiles(mesh, rect, uv, NativeSize, Color);
                break;
            case ImageStyle.Filled when FillFrom is FillFrom.Clockwise or FillFrom.CounterClockwise:
                ImageShapes.Pie(mesh, rect, uv, Fill, FillFrom == FillFrom.Clockwise, Color);
                break;
            // Rectangle and texture part are cut alike, so the image is uncovered, not squashed: a
            // Fill of .25 from the right keeps the right quarter of both.
            case ImageStyle.Filled:
                mesh.AddQuad(ImageShapes.Cut(rect, Fill, FillFrom), ImageShapes.Cut(uv, Fill, FillFrom), Color);
                break;
            // NineSlice and Tiled also end here if there is no sprite.
            default:
                mesh.AddQuad(rect, uv, Color);
                break;
        }
    }

    protected internal override Snapping Snapping => StyleInUse == ImageStyle.NineSlice ? Snapping.Corners : Snapping.None;

    internal override NeededLength ContentWidth() => Needs(Sprite.Alive()?.Border.Width ?? 0, NativeSize.X);

    internal override NeededLength ContentHeight(float width) => Needs(Sprite.Alive()?.Border.Height ?? 0, NativeSize.Y);

    /// <summary>
    /// Fill is tested before the border, so by default a bordered sprite with a Fill of .5 is cut,
    /// not sliced.
    /// </summary>
    ImageStyle StyleInUse =>
        Style ?? (Fill < 1 ? ImageStyle.Filled
            : Sprite.Alive() is { Border: var border } && border != default ? ImageStyle.NineSlice
            : ImageStyle.Plain);

    Vector2 NativeSize => Sprite.Alive() is { } sprite ? sprite.Pixels.Size / PixelsPerUnit : Vector2.Zero;

    /// <summary>
    /// Borders of 8 + 8 pixels at 2 pixels per unit need 8 units.
    /// </summary>
    NeededLength Needs(float border, float native) => new(border / PixelsPerUnit, native);
}
