namespace Corvane.Kit;

/// <summary>A line of text that is carved in stone. Its characters begin to shine from left to right.</summary>
public sealed class CarvedText : UIComponent
{
    const float Height = 76, MaxFontSize = 58;

    /// <summary>The space that the outline of a shining character needs on each side, in UI units.</summary>
    const float Outline = 5;

    /// <summary>The positions where the characters end, from the left edge of the text, in UI units. The first element is 0.</summary>
    readonly float[] _ends;

    /// <summary>Shining copies of the text, exactly in front of the carved one. Their panels cut them off behind the last character that shines.</summary>
    readonly Panel _gold, _amber;

    /// <param name="maxLength">The width into which the text must fit, in UI units. Long texts get smaller characters.</param>
    public CarvedText(string text, float maxLength)
    {
        float fontSize = Lettering.Fitting(text, MaxFontSize, maxLength);
        _ends = [.. Enumerable.Range(0, text.Length + 1).Select(count => Lettering.Plain(text[..count].TrimEnd(), fontSize).Measure().X)];
        Length = _ends[^1] + 8;
        var carved = Lettering.Plain(text, fontSize, Color.Hex(0xA2937F));
        carved.Shadow = (Color.Hex(0xFBF5E9), new(0, -3));
        _amber = CutOff(Lettering.Plain(text, fontSize, Color.Hex(0xE89A2E)));
        _gold = CutOff(Lettering.Outlined(text, fontSize, Color.Hex(0x9A5A14), Color.Hex(0xFFE48F), .16f));
        Rect.Size = new(Length, Height);
        Children = [carved.At(0, 0, Length, Height), _amber, _gold];
    }

    /// <summary>The width of the text, in UI units.</summary>
    public float Length { get; }

    /// <summary>Sets which share of the text shines, from 0 to 1. Only whole characters shine.</summary>
    /// <param name="gold">The share that is golden.</param>
    /// <param name="amber">The share that is golden or amber, which is darker.</param>
    public void Shine(float gold, float amber)
    {
        SetShare(_gold, gold);
        SetShare(_amber, amber);
    }

    /// <summary>Puts a copy of the text into a panel that shows only its beginning, at first nothing.</summary>
    Panel CutOff(Label copy) => new Panel { With = [new Mask()], Children = [copy.At(Outline, 0, Length, Height)] }.At(-Outline, 0, 0, Height);

    void SetShare(Panel copy, float share)
    {
        int all = _ends.Length - 1, count = Math.Clamp((int)(share * all), 0, all);
        // After the last character, its outline needs space, too.
        float width = count == 0 ? 0 : _ends[count] + Outline + (count == all ? Outline : 0);
        copy.Rect.Size = new(width, Height);
    }
}
