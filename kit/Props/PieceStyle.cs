namespace Corvane.Kit;

/// <summary>The look of one material of a <see cref="PieceShape"/>: its colours, its measures in UI units, and its pattern.</summary>
/// <param name="Tone">The usual colours.</param>
sealed record PieceStyle(Tone Tone)
{
    static readonly Dictionary<PieceShape.Material, PieceStyle> All = new()
    {
        [PieceShape.Material.Plain] = new(new Tone(Color.Hex(0x3FA79B), Color.Hex(0x7FD3C8), Color.Hex(0x2A756D), Color.Hex(0x1D564F))),
        [PieceShape.Material.Metal] = new(new Tone(Color.Hex(0x5FA9DD), Color.Hex(0xA3D5F5), Color.Hex(0x2F74AC), Tone.Sky.Ink))
        {
            Pattern = cell => cell.DrawRivets()
        },
        [PieceShape.Material.Paper] = new(new Tone(Color.Hex(0xFFF6E3), Palette.White, Color.Hex(0xD3B58A), Palette.Cocoa))
        {
            Pattern = cell => cell.DrawLines()
        },
        [PieceShape.Material.Compost] = new(new Tone(Color.Hex(0x3F8F45), Color.Hex(0x74BF70), Color.Hex(0x2A6431), Color.Hex(0x1D4A24)))
        {
            Pattern = cell => cell.DrawLeaves()
        },
        [PieceShape.Material.Glass] = new(new Tone(Color.Hex(0xF48C84), Color.Hex(0xFFC0B8), Color.Hex(0xC2524C), Tone.Berry.Ink))
        {
            Pattern = cell => cell.DrawReflections()
        },
        [PieceShape.Material.Cloth] = new(new Tone(Color.Hex(0xF5B134), Color.Hex(0xFFD777), Color.Hex(0xC87F1E), Tone.Honey.Ink))
        {
            HasSeam = true
        },
        [PieceShape.Material.Grass] = new(new Tone(Color.Hex(0x86C63F), Color.Hex(0xB4E36A), Color.Hex(0xA06C3F), Tone.Leaf.Ink))
        {
            Lip = 15,
            Gap = 2,
            Radius = 24,
            LightEdge = 7,
            Shadow = (12, 8, .6f),
            Pattern = cell => cell.DrawGrass()
        },
        // Earth lies lower than what is around it. So it has no lip and no shadow of its own, and its upper edge is dark instead of light.
        // The colour of the lip is that of the stones.
        [PieceShape.Material.Earth] = new(new Tone(Color.Hex(0x8F5D38), Color.Hex(0x63401F), Color.Hex(0xB07C4F), Palette.Cocoa))
        {
            Lip = 0,
            Shadow = null,
            Pattern = cell => cell.DrawStones()
        },
    };

    /// <inheritdoc cref="PieceShape.Lip"/>
    public float Lip { get; init; } = 9;

    /// <inheritdoc cref="PieceShape.Gap"/>
    public float Gap { get; init; } = 3;

    public float Radius { get; init; } = 22;

    /// <summary>The height of the light strip along the upper edge of the block.</summary>
    public float LightEdge { get; init; } = 5;

    /// <summary>How far the shadow lies below the block, how soft it is, and its opacity. Null for no shadow.</summary>
    public (float Drop, float Blur, float Strength)? Shadow { get; init; } = (5, 4, .35f);

    /// <summary>Draws the pattern of a single cell, or null.</summary>
    public Action<PieceCell>? Pattern { get; init; }

    /// <summary>Whether a dashed seam runs along the edge of the whole block.</summary>
    public bool HasSeam { get; init; }

    public static PieceStyle Of(PieceShape.Material stuff) => All[stuff];
}
