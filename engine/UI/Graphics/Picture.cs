namespace Engine;

/// <summary>Draws a texture that isn't a sprite, such as a render target or a screenshot.</summary>
public sealed class Picture : Graphic
{
    public Texture? Texture { get; set => Set(ref field, value, Dirty.Mesh | Dirty.Layout); }
    public RectF Part { get; set => Set(ref field, value, Dirty.Mesh); } = new(0, 0, 1, 1);

    /// <summary>Disposes the texture if there is one. The picture is then empty. Call this only for textures that nothing else uses.</summary>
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

    internal override NeededLength ContentWidth() => new(0, (Texture.Alive()?.Width ?? 0) * Part.Width);

    internal override NeededLength ContentHeight(float width) => new(0, (Texture.Alive()?.Height ?? 0) * Part.Height);
}
