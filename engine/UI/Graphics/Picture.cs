namespace Engine;

/// <summary>Draws a texture that isn't a sprite, such as a render target or a screenshot. The texture fills the whole rectangle.</summary>
public sealed class Picture : Graphic
{
    /// <summary>The texture. Null fills the rectangle with the picture's colour.</summary>
    public Texture? Texture { get; set => Set(ref field, value, Dirty.Mesh | Dirty.Layout); }

    /// <summary>The visible part of the texture, from (0, 0) at its bottom left to (1, 1) at its top right.</summary>
    public RectF Part { get; set => Set(ref field, value, Dirty.Mesh); } = new(0, 0, 1, 1);

    /// <summary>Removes the texture and disposes it. Call this only for textures that nothing else uses.</summary>
    public void DisposeTexture()
    {
        var texture = Texture;
        Texture = null;
        texture?.Dispose();
    }

    protected override void BuildMesh(UIMesh mesh)
    {
        mesh.Use(Texture.Alive());
        mesh.AddQuad(Rect.Local, Part, Color);
    }

    // In a layout, each pixel of the visible part takes one UI unit. If there is less space, the picture shrinks.

    internal override NeededLength ContentWidth() => new(0, (Texture.Alive()?.Width ?? 0) * Part.Width);

    internal override NeededLength ContentHeight(float width) => new(0, (Texture.Alive()?.Height ?? 0) * Part.Height);
}
