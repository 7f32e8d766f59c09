namespace Corvane.Kit;

/// <summary>Every colour on a screen comes from here or from a <see cref="Tone"/>.</summary>
public static class Palette
{
    /// <summary>Cards, and text on colour.</summary>
    public static readonly Color White = Color.Hex(0xFFFDF7);

    /// <summary>Panels and counters.</summary>
    public static readonly Color Paper = Color.Hex(0xFFF6E3);

    /// <summary>Wells and quiet pills.</summary>
    public static readonly Color Butter = Color.Hex(0xFBE8C4);

    /// <summary>Tracks of bars, thin lines.</summary>
    public static readonly Color Biscuit = Color.Hex(0xEFD2A0);

    /// <summary>Lips of cream things.</summary>
    public static readonly Color Crust = Color.Hex(0xD9B278);

    /// <summary>Wells in what is locked.</summary>
    public static readonly Color Stone = Color.Hex(0xD8C8AC);

    /// <summary>Text: 9 to 1 on <see cref="Paper"/>.</summary>
    public static readonly Color Cocoa = Color.Hex(0x5B3A22);

    /// <summary>Second text: 5 to 1 on <see cref="Paper"/>.</summary>
    public static readonly Color Mocha = Color.Hex(0x856042);

    /// <summary>The veil over what can't be used now.</summary>
    public static readonly Color Dim = Color.Hex(0x3A2415);

    public static readonly Color Shadow = Color.Hex(0x4A2408);

    /// <summary>Cards, notes, rows of lists.</summary>
    public static readonly Tone Card = new(White, White, Crust, Cocoa);

    /// <summary>Frames of panels, shelves.</summary>
    public static readonly Tone Wood = new(Color.Hex(0xE4AC68), Color.Hex(0xF6CE95), Color.Hex(0xB57A42), Cocoa);

    /// <summary>Title boards.</summary>
    public static readonly Tone Sign = new(Color.Hex(0x9A6238), Color.Hex(0xC08A58), Color.Hex(0x6B4226), Color.Hex(0x4E2D17));
}
