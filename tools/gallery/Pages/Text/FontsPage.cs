/*
 * Shows the two fonts at several sizes, outlined text in five tones, labels that are too long for
 * their frames, and a sentence that types itself. The constructor adds all sections at once and
 * loads nothing, so the page needs no asynchronous Create. Only the typewriter changes afterwards,
 * through a routine of its own.
 */
namespace Corvane.Gallery;

[Template("Gallery/Text/Fonts")]
public sealed class FontsPage : Page
{
    /// <summary>
    /// Mixes Latin, Cyrillic, Chinese and Korean letters with digits, so that one line shows how
    /// they look side by side.
    /// </summary>
    const string Sample = "Level up! 12,450 Пшеница 小麦 收获 밀";

    public FontsPage()
    {
        Add("Titles, buttons and numbers", Sizes(Fonts.Title, 66, 56, 48, 42, 34, 30, 24));
        Add("Sentences", Sizes(Fonts.Text, 36, 30, 26, 24, 22));
        Add("On colours and in the world",
            [.. new[] { Tone.Leaf, Tone.Plum, Tone.Honey, Tone.Sky, Tone.Berry }.Select(tone => Lettering.Outlined(Sample, 46, tone.Ink))]);
        Add("Long texts become smaller, then wrap or end with dots", Line(
            Framed(new() { Text = "Donaudampfschifffahrt", FontSize = 40, MinFontSize = 24 }),
            Framed(new() { Text = "A few things are still missing to build the Creamery", FontSize = 40, MinFontSize = 20, Wraps = true }),
            Framed(new() { Text = "A few things are still missing", FontSize = 30, Overflow = TextOverflow.Ellipsis })));
        Add("Letter by letter", new Typewriter());
    }

    static UIComponent[] Sizes(FontFace font, params int[] sizes) =>
        [.. sizes.Select(size => new Label { Text = $"{size}  {Sample}", Font = font, FontSize = size, Color = Palette.Cocoa })];

    /// <summary>
    /// Changes the given label and puts it in a panel of fixed size. The frame, not the text, sets
    /// the limit, which makes the label shrink, wrap or end with dots.
    /// </summary>
    static UIComponent Framed(Label label)
    {
        label.Color = Palette.Cocoa;
        label.Rect.Anchor = Anchor.Fill;
        label.Rect.Margins = new(16, 8);
        return new Panel { With = [new ShapeImage { Shape = WellShape.Butter }], Rect = { Size = new(360, 96) }, Children = [label] };
    }

    sealed class Typewriter : UIComponent
    {
        readonly Label _label = Lettering.Sentence("This soil is ready! Tap the field and let's sow some <b>wheat</b>.", 34);

        public Typewriter()
        {
            Children = [_label];
            _label.Rect.PreferredWidth = 620;
            Rect.Size = new(620, 100);
        }

        protected override void OnEnable() => StartRoutine(Type());

        IEnumerator<Wait> Type()
        {
            while (true)
            {
                // The loop ends when the count of typed characters reaches that of the label, so
                // the whole sentence stays for the two seconds below. That wait also keeps the
                // endless loop from running without a pause if the label is empty.
                for (_label.Typed = 0; _label.Typed < _label.CharacterCount; _label.Typed++)
                    yield return Wait.Seconds(.04f);
                yield return Wait.Seconds(2);
            }
        }
    }
}
