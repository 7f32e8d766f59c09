namespace Engine;

/// <summary>Finds free space for pictures on a texture. Pictures of similar height are placed in one row.</summary>
internal sealed class AtlasPage(AtlasTexture texture)
{
    readonly List<Shelf> _shelves = [];
    int _top;

    public AtlasTexture Texture => texture;

    public bool TryPlace(int width, int height, out (int X, int Y) position)
    {
        position = default;
        // An empty row and column between pictures keeps them from bleeding into each other.
        width++;
        height++;
        for (int i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            if (height > shelf.Height || height < shelf.Height * .7f || shelf.Used + width > texture.Width)
                continue;
            position = (shelf.Used, shelf.Y);
            _shelves[i] = shelf with { Used = shelf.Used + width };
            return true;
        }
        int shelfHeight = (height + 7) / 8 * 8;
        if (_top + shelfHeight > texture.Height || width > texture.Width)
            return false;
        position = (0, _top);
        _shelves.Add(new(_top, shelfHeight, width));
        _top += shelfHeight;
        return true;
    }

    readonly record struct Shelf(int Y, int Height, int Used);
}
