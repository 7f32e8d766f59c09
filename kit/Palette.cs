namespace Corvane.Kit;

/// <summary>The basic colours of the UI. Groups of matching colours are in <see cref="Tone"/>.</summary>
public static class Palette
{
    /// <summary>The colour of cards, and of text on coloured areas.</summary>
    public static readonly Color White = Color.Hex(0xFFFDF7);

    /// <summary>The colour of panels and counters.</summary>
    public static readonly Color Paper = Color.Hex(0xFFF6E3);

    /// <summary>The colour of recessed areas, and of plates that shouldn't stand out.</summary>
    public static readonly Color Butter = Color.Hex(0xFBE8C4);

    /// <summary>The colour of thin lines, and of the empty part of bars.</summary>
    public static readonly Color Biscuit = Color.Hex(0xEFD2A0);

    /// <summary>The colour of the lower edges of cream-coloured blocks.</summary>
    public static readonly Color Crust = Color.Hex(0xD9B278);

    /// <summary>The colour of plates on locked elements.</summary>
    public static readonly Color Stone = Color.Hex(0xD8C8AC);

    /// <summary>The colour of most text. Its contrast to <see cref="Paper"/> is 9 : 1.</summary>
    public static readonly Color Cocoa = Color.Hex(0x5B3A22);

    /// <summary>The colour of less important text. Its contrast to <see cref="Paper"/> is 5 : 1.</summary>
    public static readonly Color Mocha = Color.Hex(0x856042);

    /// <summary>The colour of the veil over everything that the player can't use at the moment.</summary>
    public static readonly Color Dim = Color.Hex(0x3A2415);

    public static readonly Color Shadow = Color.Hex(0x4A2408);

    /// <summary>The colours of cards, notes and rows of lists.</summary>
    public static readonly Tone Card = new(White, White, Crust, Cocoa);

    /// <summary>The colours of the frames of panels, and of shelves.</summary>
    public static readonly Tone Wood = new(Color.Hex(0xE4AC68), Color.Hex(0xF6CE95), Color.Hex(0xB57A42), Cocoa);

    /// <summary>The colours of boards with titles.</summary>
    public static readonly Tone Sign = new(Color.Hex(0x9A6238), Color.Hex(0xC08A58), Color.Hex(0x6B4226), Color.Hex(0x4E2D17));
}
