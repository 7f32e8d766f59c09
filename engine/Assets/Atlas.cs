namespace Engine;

/// <summary>All sprites of one atlas file. Each sprite is also an asset of its own.</summary>
public sealed class Atlas(IReadOnlyList<Sprite> sprites) : Asset
{
    public IReadOnlyList<Sprite> Sprites => sprites;
}
