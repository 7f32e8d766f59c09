namespace Corvane.Kit;

/// <summary>A good with how much of it is there and how much is needed. Enough is a green pill with a check mark; what is missing has a red number in a rim.</summary>
public sealed class Need : UIComponent
{
    static readonly string Missing = Tone.Berry.Lip.ToHex();

    readonly ShapeImage _well = new(), _pill = new() { TakesPointers = false };
    readonly Label _amount = Lettering.Plain("", 28);
    readonly UIComponent _check = Badge.Check(19);

    public Need(string icon, float size = 140)
    {
        Picture = Icons.Image(icon, size * .78f);
        Picture.Rect.Position = new(0, 8);
        _check.Rect.Anchor = Anchor.TopRight with { Pivot = new(.5f) };
        _check.Rect.Position = new(-8, -10);
        Rect.Size = new(size);
        With = [_well];
        Children =
        [
            Picture,
            new Panel
            {
                With = [_pill, new Row { Padding = new(17, 0), Align = new(.5f), FitsWidth = true }],
                Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, 1), Size = new(0, 46), MinWidth = size * .74f },
                Children = [_amount],
            },
            _check,
        ];
    }

    public Image Picture { get; }

    public void Show(int have, int need) => Show(have >= need, have >= need ? $"{have}/{need}" : $"<color=#{Missing}>{have}</color>/{need}");

    /// <summary>Only what is still to get.</summary>
    public void ShowMissing(int missing) => Show(missing <= 0, missing <= 0 ? "" : $"<color=#{Missing}>{missing}</color>");

    /// <summary>Where only the needed amount counts, as with money.</summary>
    public void Show(bool isEnough, string amount)
    {
        _check.Object.Active = isEnough;
        _well.Shape = new WellShape(isEnough ? Color.Hex(0xEAF3CF) : Palette.Butter, Palette.Biscuit, 22);
        _pill.Shape = isEnough
            ? new PlateShape(Tone.Leaf.Lip, 23) { HasShadow = true }
            : new PlateShape(Palette.White, 23) { HasShadow = true, Line = (Tone.Berry.Face, 3) };
        _amount.Color = isEnough ? Palette.White : Palette.Cocoa;
        _amount.WithOutline(isEnough ? Tone.Leaf.Ink : null, .14f);
        _amount.Text = amount;
    }
}
