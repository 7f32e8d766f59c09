namespace Corvane.Kit;

/// <summary>The colours in which a <see cref="RiverLand"/> is drawn.</summary>
sealed class LandColors
{
    /// <summary>Land where the player has been.</summary>
    public static readonly LandColors Painted = new()
    {
        Grass = Color.Hex(0xB7D67E),
        DarkGrass = Color.Hex(0x98C25F, .35f),
        Outline = RiverMapShape.Ink.Fade(.35f),
        Tree = Color.Hex(0x4F9B4E),
        Treetop = Color.Hex(0x6DB541),
        Hill = Color.Hex(0xC0B29C),
        Snow = Palette.White,
        River = [(Color.Hex(0xF6E2AC), 62), (Color.Hex(0x2F8FB5, .55f), 48), (Color.Hex(0x4FBFE0), 42)],
        Ripple = Palette.White.Fade(.8f),
    };

    /// <summary>Land that the player doesn't know yet: only outlines on the paper of the map.</summary>
    public static readonly LandColors Sketched = new()
    {
        Grass = Color.Clear,
        DarkGrass = Color.Clear,
        Outline = RiverMapShape.Ink.Fade(.6f),
        // Not transparent, so that things hide what is behind them.
        Tree = RiverMapShape.Paper,
        Treetop = RiverMapShape.Paper,
        Hill = RiverMapShape.Paper,
        Snow = RiverMapShape.Paper,
        River = [(RiverMapShape.Ink.Fade(.6f), 46), (Color.Hex(0xFBEFD2), 39)],
        Ripple = RiverMapShape.Ink.Fade(.4f),
    };

    public required Color Grass { get; init; }
    public required Color DarkGrass { get; init; }

    /// <summary>The outline of trees and hills.</summary>
    public required Color Outline { get; init; }
    public required Color Tree { get; init; }
    public required Color Treetop { get; init; }
    public required Color Hill { get; init; }
    public required Color Snow { get; init; }

    /// <summary>The lines of which the river consists, from its banks to the water. Each covers the middle of the one before.</summary>
    public required (Color Color, float Width)[] River { get; init; }
    public required Color Ripple { get; init; }
}
