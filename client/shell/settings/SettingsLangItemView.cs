using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>A card for a language, with its name in that language.</summary>
public sealed class SettingsLangItemView : UIComponent, IDataView<Locale>
{
    readonly ShapeImage _card = new();
    readonly Label _title = Lettering.Plain("", 36);
    readonly UIComponent _active = Badge.Check(22);

    public SettingsLangItemView()
    {
        _title.Rect.Position = new(0, 4);
        _active.Rect.Anchor = Anchor.TopRight with { Pivot = new(.5f) };
        _active.Rect.Position = new(-14, -10);
        Rect.Size = new(392, 96);
        With = [_card];
        Children = [_title, _active];
    }

    public string localeIso { get; private set; } = "";

    public void SetData(Locale data)
    {
        _title.Text = data.name;
        localeIso = data.isoCode;
        SetSelected(false);
    }

    public void SetSelected(bool selected)
    {
        _active.Object.Active = selected;
        _title.Color = selected ? Palette.Cocoa : Palette.Mocha;
        _card.Shape = new BlockShape(Palette.Card, 26, 7) { Ring = selected ? Tone.Leaf.Face : null };
    }
}
