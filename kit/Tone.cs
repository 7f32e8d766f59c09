namespace Corvane.Kit;

/// <summary>Matching colours for a raised element, such as a button: its face, light upper edge, dark lower edge, and the outline of text on it.</summary>
public sealed record Tone(Color Face, Color Light, Color Lip, Color Ink)
{
    /// <summary>Green, for actions that don't cost diamonds.</summary>
    public static readonly Tone Leaf = Of(0x69B23E, 0x97D463, 0x44862A, 0x33691E);

    /// <summary>Purple, for buttons that spend diamonds.</summary>
    public static readonly Tone Plum = Of(0x9B6BC9, 0xC39CE8, 0x7045A0, 0x532E7E);

    /// <summary>Yellow, for progress, the shop and offers.</summary>
    public static readonly Tone Honey = Of(0xF5B134, 0xFFD777, 0xC87F1E, 0x8A4F0E);

    /// <summary>Blue, for buttons that lead somewhere, edit something or show information.</summary>
    public static readonly Tone Sky = Of(0x4C9BD6, 0x85C4EF, 0x2F74AC, 0x22588A);

    /// <summary>Red, for closing and removing, and for things that are missing.</summary>
    public static readonly Tone Berry = Of(0xE2574C, 0xF58D80, 0xAF3933, 0x872722);

    /// <summary>Cream, for less important buttons. Text on it has no outline.</summary>
    public static readonly Tone Milk = Of(0xFFF3DA, 0xFFFFFF, 0xD9B278, 0x5B3A22);

    /// <summary>Greyish beige, for disabled and locked elements. Text on it has no outline.</summary>
    public static readonly Tone Off = Of(0xE0D2BB, 0xECE1CE, 0xC0AE90, 0x66543F);

    /// <summary>Whether the face is so light that text on it is dark and has no outline.</summary>
    public bool IsPale => Face.R + Face.G + Face.B > 2.4f;

    public Tone Hovered => this with { Face = Color.Lerp(Face, Light, .45f) };

    public Tone Pressed => this with { Face = Color.Lerp(Face, Lip, .18f), Light = Face };

    /// <summary>Creates a tone from colours such as 0x69B23E.</summary>
    /// <param name="ink">Can be left out if there is no text on the element.</param>
    public static Tone Of(int face, int light, int lip, int ink = 0) => new(Color.Hex(face), Color.Hex(light), Color.Hex(lip), Color.Hex(ink));
}
