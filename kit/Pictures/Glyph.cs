namespace Corvane.Kit;

/// <summary>A simple symbol on a button, such as a cross or a plus sign. On coloured buttons, it has a small shadow.</summary>
public sealed class Glyph : Graphic
{
    public Glyph(string name, float size)
    {
        TakesPointers = false;
        Rect.Size = new(size);
        Name = name;
    }

    /// <summary>The name of the symbol, without the prefix <c>glyph-</c> of its asset.</summary>
    public string Name { get; set => Set(ref field, value, Dirty.Mesh); }

    public Color? Drop { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>Sets colours that are easy to see on a background of this tone: dark on pale ones, otherwise white with a shadow.</summary>
    public Glyph On(Tone tone)
    {
        Color = tone.IsPale ? tone.Ink : Palette.White;
        Drop = tone.IsPale ? null : tone.Ink;
        return this;
    }

    protected override void BuildMesh(UIMesh mesh)
    {
        var sprite = App.Assets.Get<Sprite>($"glyph-{Name}");
        var texture = sprite.Texture;
        var part = new RectF(
            sprite.Pixels.X / texture.Width, sprite.Pixels.Y / texture.Height,
            sprite.Pixels.Width / texture.Width, sprite.Pixels.Height / texture.Height);
        // The pictures have an empty margin of a sixteenth on each side. The symbol without the margin should fill the rectangle.
        var rect = Rect.Local.Grow(Rect.Width / 14);
        mesh.Use(texture);
        if (Drop is { } drop)
            mesh.AddQuad(rect with { Y = rect.Y - rect.Height / 18 }, part, drop.Fade(Color.A));
        mesh.AddQuad(rect, part, Color);
    }
}
