using Corvane.World;

namespace Corvane.Farm;

/// <summary>Draws wild plants from a grid, which contains how densely each kind of plant grows in each cell.</summary>
/// <remarks>This part contains the grid, TerrainVegetation.Plants.cs places the plants, and TerrainVegetation.Painting.cs is for editing tools.</remarks>
public sealed partial class TerrainVegetation : TerrainSprites
{
    /// <summary>The layout to which the data was last adapted, or null if it was just loaded.</summary>
    Layout? _adapted;

    /// <summary>The density of each kind of plant in each cell, from 0 to 255: cell by cell along x, then z, with one byte for each kind.</summary>
    /// <remarks><see cref="UpdateResizeBuffer"/> adapts it if <see cref="worldRect"/> or the number of kinds has changed.</remarks>
    public byte[] data { get; set; } = new byte[100];

    /// <summary>The kinds of plants.</summary>
    public SpritesTypes[] sprites { get; set; } = [];

    /// <summary>The side length of a cell, in world units.</summary>
    public float worldScale { get; init; } = 1;

    /// <summary>The area of the grid, in cells along x and z.</summary>
    public RectInt worldRect { get; set; } = new(0, 0, 10, 10);

    /// <summary>The minimum height of each mesh's bounds, for culling and sorting. It doesn't affect the size of the plants.</summary>
    public float maxHeight { get; init; } = 1;

    /// <summary>The area in which plants aren't darkened by locked districts of the town, or null.</summary>
    public SimpleArea? vignetteArea { get; init; }

    protected override float Height => maxHeight;

    /// <summary>The layout of <see cref="data"/>. Data that was just loaded has that of the grid.</summary>
    Layout DataLayout => _adapted ?? GridLayout;

    /// <summary>The layout that the data must have for the current size of the grid and the current kinds of plants.</summary>
    Layout GridLayout => new(worldRect.width, worldRect.height, sprites.Length);

    protected override IEnumerable<Sprite?> Looks => sprites.SelectMany(kind => kind.spritesDesc).Select(look => look.Picture);

    /// <summary>Returns the blocks into which the grid is divided, relative to its first cell. Each block becomes one mesh.</summary>
    public IEnumerable<(RectInt Block, int Index)> EnumerateBlocks()
    {
        int index = 0;
        for (int y = 0; y < worldRect.height; y += meshBlockSize)
            for (int x = 0; x < worldRect.width; x += meshBlockSize)
                yield return (new(x, y, Math.Min(meshBlockSize, worldRect.width - x), Math.Min(meshBlockSize, worldRect.height - y)), index++);
    }

    /// <summary>Returns the area of the whole grid, in world units along x and z.</summary>
    public RectF GetWorldRect() => GetWorldRect(new(0, 0, worldRect.width, worldRect.height));

    /// <summary>Returns the area of a block, in world units along x and z.</summary>
    /// <param name="block">The block, relative to the first cell of the grid.</param>
    public RectF GetWorldRect(RectInt block) =>
        new((block.x + worldRect.x) * worldScale, (block.y + worldRect.y) * worldScale, block.width * worldScale, block.height * worldScale);

    /// <summary>Adapts the data if the size of the grid or the number of kinds has changed. Also extends loaded data that is too short.</summary>
    public void UpdateResizeBuffer()
    {
        if (_adapted != GridLayout)
            Rearrange(DataLayout);
    }

    protected override void OnCreate() => UpdateResizeBuffer();
    protected override void Prepare() => UpdateResizeBuffer();

    /// <summary>Returns whether a plant is in the <see cref="vignetteArea"/>, so that locked districts of the town don't darken it.</summary>
    protected override bool StaysBright(Vector2 point) => vignetteArea?.IsPointIn(point) == true;

    // The area of each block is larger than its cells, because plants can stand slightly outside them.
    protected override IEnumerable<(RectF Block, IEnumerable<Instance> Instances)> EnumerateInstances() =>
        EnumerateBlocks().Select(block => (GetWorldRect(block.Block).Grow(1), EnumerateTree(block.Block)));

    /// <summary>Copies the densities into an array for the current grid. New cells are empty.</summary>
    /// <param name="left">The number of new columns before the first old one.</param>
    /// <param name="bottom">The number of new rows before the first old one.</param>
    void Rearrange(Layout old, int left = 0, int bottom = 0)
    {
        var layout = GridLayout;
        byte[] before = data;
        Array.Resize(ref before, old.Length);
        data = new byte[layout.Length];
        int kinds = Math.Min(old.Kinds, layout.Kinds);
        for (int y = 0; y < Math.Min(old.Height, layout.Height - bottom); y++)
            for (int x = 0; x < Math.Min(old.Width, layout.Width - left); x++)
                before.AsSpan(old.IndexOf(x, y), kinds).CopyTo(data.AsSpan(layout.IndexOf(left + x, bottom + y)));
        _adapted = layout;
    }

    /// <summary>The size of the grid in cells, and the number of kinds of plants.</summary>
    readonly record struct Layout(int Width, int Height, int Kinds)
    {
        public int Length => Width * Height * Kinds;

        /// <summary>Returns the index of a cell's first byte. The cell has one byte for each kind.</summary>
        public int IndexOf(int x, int y) => (x + y * Width) * Kinds;
    }
}
