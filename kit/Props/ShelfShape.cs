using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A cabinet with shelves. Drawn for its exact size.</summary>
/// <param name="Boards">Where the boards lie, from the top.</param>
/// <param name="Place">Its size.</param>
public sealed record ShelfShape(float[] Boards, Vector2 Place = default) : DrawnShape
{
    const float Radius = 26, Thick = 26, Lip = 10;

    public override Vector2 Size => Place == default ? new(600, 400) : Place;

    public override DrawnShape For(Vector2 size) => this with { Place = size };

    public override void Draw(SKCanvas canvas)
    {
        using var frame = new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius);
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), 0, Color.Hex(0xB98252));
        using (var joint = Brush.Paint(Palette.Sign.Face.Fade(.35f)))
        {
            joint.StrokeWidth = 4;
            for (float x = 106; x < Size.X; x += 106)
                canvas.DrawLine(x, 0, x, Size.Y, joint);
        }
        Shade(canvas, 0, 40, .35f);
        foreach (float board in Boards)
        {
            canvas.Fill(new SKRect(0, board, Size.X, board + Thick + Lip), 0, Palette.Wood.Lip);
            canvas.Fill(new SKRect(0, board, Size.X, board + Thick), 0, Palette.Wood.Face);
            canvas.Fill(new SKRect(0, board, Size.X, board + 6), 0, Palette.Wood.Light);
            Shade(canvas, board + Thick + Lip, 34, .35f);
        }
    }

    void Shade(SKCanvas canvas, float top, float height, float strength) => canvas.Blend(new(0, top, Size.X, top + height), Palette.Shadow.Fade(strength), Palette.Shadow.Fade(0));
}
