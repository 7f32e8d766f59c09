namespace Corvane.Kit;

/// <summary>A plain sign on a button: close, add, delete. On colour it throws a drop in the tone's ink.</summary>
public sealed class Glyph : Graphic
{
    public Glyph(string name, float size)
    {
        TakesPointers = false;
        Rect.Size = new(size);
        Name = name;
    }

    /// <summary>Without the <c>glyph-</c> of the asset.</summary>
    public string Name { get; set => Set(ref field, value, Dirty.Mesh); }

    public Color? Drop { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>White with a drop on coloured blocks, the ink itself on pale ones.</summary>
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
        var part = new RectF(sprite.Pixels.X / texture.Width, sprite.Pixels.Y / texture.Height, sprite.Pixels.Width / texture.Width, sprite.Pixels.Height / texture.Height);
        // The pictures have a margin of a sixteenth, which isn't part of the sign.
        var place = Rect.Local.Grow(Rect.Width / 14);
        mesh.Use(texture);
        if (Drop is { } drop)
            mesh.AddQuad(place with { Y = place.Y - place.Height / 18 }, part, drop.Fade(Color.A));
        mesh.AddQuad(place, part, Color);
    }
}
