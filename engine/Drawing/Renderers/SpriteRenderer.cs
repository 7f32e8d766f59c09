/*
 * Queues a sprite as two triangles in the object's xy plane; the culling box and the drawn shape
 * both come from the sprite's LocalRect with the same flips.
 */
namespace Engine;

/// <summary>Draws a flat picture in the world. In the UI, use <see cref="Image"/> instead.</summary>
public sealed class SpriteRenderer : Renderer
{
    Sprite? _sprite;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            // The bounds follow from the sprite's rectangle, so bounds from the previous sprite no
            // longer hold.
            _sprite = value;
            ForgetBounds();
        }
    }

    public Color Color { get; set; } = Color.White;
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (_sprite == null)
                return Bounds.Empty;
            var rect = _sprite.LocalRect(FlipX, FlipY);
            return new(new(rect.Min, 0), new(rect.Max, 0));
        }
    }

    internal override void Collect(DrawQueue queue)
    {
        if (_sprite == null || !_sprite.IsUsable() || Color.A <= 0)
            return;
        ref readonly var toWorld = ref Object.LocalToWorld;
        var rect = _sprite.LocalRect(FlipX, FlipY);
        var uv = _sprite.UV;
        // Mirrors by starting at the right edge and running backwards: X .25 with width .5 becomes
        // X .75 with width -.5.
        if (FlipX)
            uv = new(uv.Right, uv.Y, -uv.Width, uv.Height);
        if (FlipY)
            uv = new(uv.X, uv.Top, uv.Width, -uv.Height);
        Span<CanvasVertex> corners = stackalloc CanvasVertex[6];
        FlatShapes.Quad(corners, toWorld, rect, uv, CanvasVertex.Pack(Color));
        queue.AddFlat(this, corners, _sprite.Texture, toWorld.Translation);
    }
}
