/*
 * Shows one language as a card: SetData fills it and clears its selection, so SetSelected(true)
 * has to come after SetData, or the mark is lost.
 */
namespace Corvane.Gui.Shell;

/// <summary>A card for a language, with its name in that language.</summary>
public sealed class SettingsLangItemView : UIComponent, IDataView<Locale>
{
    readonly ShapeImage _card = new();
    readonly Label _title = Lettering.Plain("", 36);
    readonly UIComponent _active = Badge.Check(22);

    public SettingsLangItemView()
    {
        Rect.Size = new(392, 96);
        With = [_card];
        this.Add(_title.On(Anchor.Center, y: 4), _active.On(Anchor.TopRight, 14, 10));
    }

    /// <summary>
    /// Empty until the first SetData, so a card can't be matched to a locale before that.
    /// </summary>
    public string localeIso { get; private set; } = "";

    public void SetData(Locale data)
    {
        _title.Text = data.name;
        localeIso = data.isoCode;
        SetSelected(false);
    }

    /// <summary>
    /// Sets the check mark, title colour and ring for both values, so a card that is filled again
    /// keeps no trace of its former state.
    /// </summary>
    public void SetSelected(bool selected)
    {
        _active.Object.Active = selected;
        _title.Color = selected ? Palette.Cocoa : Palette.Mocha;
        _card.Shape = new BlockShape(Palette.Card, 26, 7) { Ring = selected ? Tone.Leaf.Face : null };
    }
}
