/*
 * Builds rows of block and round buttons: in six tones, with symbols and prices, with texts of
 * growing length, and disabled. The constructor does all of it, and no button gets a handler, so a
 * click shows no more than the button's own reaction.
 */
namespace Corvane.Gallery;

[Template("Gallery/UI kit/Buttons")]
public sealed class ButtonsPage : Page
{
    static readonly Tone[] Tones = [Tone.Leaf, Tone.Plum, Tone.Honey, Tone.Sky, Tone.Berry, Tone.Milk];

    public ButtonsPage()
    {
        Add("Tones", Line([.. Tones.Select(tone => Button(new(tone, "Press me"), 260))]));
        Add("With a symbol, a picture and a price", Line(
            Button(new(Tone.Leaf, "Deliver") { Icon = "scooter" }, 300),
            Button(new(Tone.Leaf) { Icon = "money", Price = "1,200" }, 260),
            Button(new(Tone.Plum) { Glyph = "speedUp", Icon = "cash", Price = "2" }, 240),
            Button(new(Tone.Plum, "Buy the rest") { Icon = "cash", Price = "14" }, 420),
            Button(new(Tone.Berry, "Remove") { Glyph = "delete" }, 280)));
        Add("Long texts: first with smaller letters, then without the symbol, then in two lines", Line(
            Button(new(Tone.Milk, "Keep it"), 300),
            Button(new(Tone.Milk, "Doch lieber behalten"), 300),
            Button(new(Tone.Berry, "Remove") { Glyph = "delete" }, 300),
            Button(new(Tone.Berry, "Entfernen lassen") { Glyph = "delete" }, 300),
            Button(new(Tone.Berry, "Unwiderruflich entfernen") { Glyph = "delete" }, 300)));
        Add("Disabled", Line(
            Button(new(Tone.Leaf, "Deliver") { Icon = "scooter", Interactable = false }, 300),
            Button(new(Tone.Plum) { Icon = "cash", Price = "45", Interactable = false }, 240),
            new RoundButton(Tone.Sky, "help") { Interactable = false }));
        // Zip pairs tones and symbols by position and stops at the end of the shorter list, so a
        // seventh tone would be left out here until a seventh symbol is added.
        Add("Round", Line([
            .. Tones.Zip(["check", "speedUp", "gift", "map", "close", "settings"], (tone, glyph) => new RoundButton(tone, glyph)),
            new RoundButton(Tone.Leaf, "add", 23)
        ]));
    }

    /// <summary>
    /// The height is the same for all, so the width alone decides how much room a text has.
    /// </summary>
    static UIComponent Button(BlockButton button, float width)
    {
        button.Rect.Size = new(width, 90);
        return button;
    }
}
