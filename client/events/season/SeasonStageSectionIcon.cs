namespace Corvane.Gui.Events;

/// <summary>A lantern on a disc in the colour of a section of the season. It is shown with the number of a stage.</summary>
public sealed class SeasonStageSectionIcon : UIComponent
{
    static readonly Tone Bronze = new(Color.Hex(0xD08F58), Color.Hex(0xF0C297), Color.Hex(0x9C5F30), Tone.Honey.Ink);
    static readonly Tone Silver = new(Color.Hex(0xC9D3DE), Color.Hex(0xF4F8FB), Color.Hex(0x8795A6), Tone.Sky.Ink);
    static readonly Tone Diamond = new(Color.Hex(0x7FD6EE), Color.Hex(0xE2FBFF), Color.Hex(0x3D9FC0), Tone.Sky.Ink);

    readonly ShapeImage _disc = new() { TakesPointers = false };

    /// <param name="size">The width and height of the lantern. The disc is slightly smaller.</param>
    public SeasonStageSectionIcon(float size)
    {
        _disc.Rect.Size = new(size * .94f);
        // The height is lower than that of the picture, which may overlap the lines above and below.
        Rect.Size = _disc.Rect.Size with { Y = size * .6f };
        Children = [_disc, Icons.Image("riverLantern", size)];
    }

    public SeasonPassAwardData.Section Section
    {
        get;
        set
        {
            field = value;
            var tone = GetTone(value);
            _disc.Shape = new PlateShape(tone.Face, _disc.Rect.Size.X / 2) { Line = (tone.Lip, 3) };
        }
    }

    public static Tone GetTone(SeasonPassAwardData.Section section) => section switch
    {
        SeasonPassAwardData.Section.Silver => Silver,
        SeasonPassAwardData.Section.Gold => Tone.Honey,
        SeasonPassAwardData.Section.Diamond => Diamond,
        _ => Bronze,
    };
}
