namespace Engine;

/// <summary>All pictures of one atlas file. Each is an asset of its own, too.</summary>
public sealed class Atlas(IReadOnlyList<Sprite> sprites) : Asset
{
    public IReadOnlyList<Sprite> Sprites => sprites;
}
