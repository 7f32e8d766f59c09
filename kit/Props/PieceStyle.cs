namespace Corvane.Kit;

/// <summary>The look of one material of a <see cref="PieceShape"/>: its colours, its measures in UI units, and its pattern.</summary>
sealed class PieceStyle
{
    static readonly Dictionary<PieceShape.Material, PieceStyle> All = new()
    {
        [PieceShape.Material.Plain] = new(face: 0x3FA79B, light: 0x7FD3C8, lip: 0x2A756D),
        [PieceShape.Material.Metal] = new(face: 0x5FA9DD, light: 0xA3D5F5, lip: 0x2F74AC) { Pattern = painter => painter.DrawRivets() },
        [PieceShape.Material.Paper] = new(face: 0xFFF6E3, light: 0xFFFDF7, lip: 0xD3B58A) { Pattern = painter => painter.DrawLines() },
        [PieceShape.Material.Compost] = new(face: 0x3F8F45, light: 0x74BF70, lip: 0x2A6431) { Pattern = painter => painter.DrawLeaves() },
        [PieceShape.Material.Glass] = new(face: 0xF48C84, light: 0xFFC0B8, lip: 0xC2524C) { Pattern = painter => painter.DrawReflections() },
        [PieceShape.Material.Cloth] = new(face: 0xF5B134, light: 0xFFD777, lip: 0xC87F1E) { HasSeam = true },
        // The lip of grass is the earth below it.
        [PieceShape.Material.Grass] = new(face: 0x86C63F, light: 0xB4E36A, lip: 0xA06C3F)
        {
            LipHeight = 15,
            Gap = 2,
            Radius = 24,
            LightEdge = 7,
            Shadow = (12, 8, .6f),
            Pattern = painter => painter.DrawGrass()
        },
        // Earth is a hole, not a block. So its upper edge is dark instead of light, and it has no shadow and no lip. The colour of the lip is for its stones.
        [PieceShape.Material.Earth] = new(face: 0x8F5D38, light: 0x63401F, lip: 0xB07C4F)
        {
            LipHeight = 0,
            Shadow = null,
            Pattern = painter => painter.DrawStones()
        },
    };

    PieceStyle(int face, int light, int lip) => Tone = Tone.Of(face, light, lip);

    public Tone Tone { get; }

    /// <inheritdoc cref="PieceShape.LipHeight"/>
    public float LipHeight { get; private init; } = 9;

    /// <inheritdoc cref="PieceShape.Gap"/>
    public float Gap { get; private init; } = 3;

    /// <inheritdoc cref="PieceShape.Radius"/>
    public float Radius { get; private init; } = 22;

    /// <summary>The height of the light strip along the upper edge of the block.</summary>
    public float LightEdge { get; private init; } = 5;

    /// <summary>How far the shadow lies below the block, how soft it is, and its opacity. Null for no shadow.</summary>
    public (float Drop, float Blur, float Strength)? Shadow { get; private init; } = (5, 4, .35f);

    /// <summary>Draws the pattern on a single cell. Null for no pattern.</summary>
    public Action<PatternPainter>? Pattern { get; private init; }

    /// <summary>Whether a dashed seam runs along the edge of the whole block.</summary>
    public bool HasSeam { get; private init; }

    public static PieceStyle Of(PieceShape.Material stuff) => All[stuff];
}
