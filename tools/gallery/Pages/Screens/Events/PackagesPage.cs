/*
 * Shows three packages side by side, each larger and dearer than the one before, next to a host
 * with a speech bubble. The constructor sets up the window, the arrows and the page dots; Create
 * then adds the host and the cards. AddPackage draws a whole card from its numbers, so the cards
 * differ only in the arguments they get.
 */
namespace Corvane.Gallery;

/// <summary>An offer of a few packages: a crate, a barrow or a whole wagon.</summary>
public sealed class PackagesPage : ScreenPage
{
    /// <summary>
    /// The line on which the cards stand. A card's top is this minus its height: 742 - 560 = 182
    /// for the smallest.
    /// </summary>
    const float Bottom = 742;

    readonly StallWindow _window = new("Crates for the Feast", StallWindow.Events);

    PackagesPage()
    {
        Veil();
        AddPurse();
        Put(_window, Anchor.Center, 0, -44, 1640, 890);
        Put(new RoundButton(Tone.Milk, "chevronLeft", 46), Middle(Anchor.Left), 62, -40);
        Put(new RoundButton(Tone.Milk, "chevronRight", 46), Middle(Anchor.Right), -62, -40);
        // Three dots at -40, 0 and 40 around the middle, the first in the colour of the chosen
        // page.
        for (int i = 0; i < 3; i++)
            Put(Shape(new PlateShape(i == 0 ? Tone.Honey.Face : Palette.White, 11) { HasShadow = true }), Middle(Anchor.Bottom), (i - 1) * 40, 24, 22, 22);
    }

    [Template("Gallery/Screens: Events/Packages")]
    public static async Task<PackagesPage> Create()
    {
        var page = new PackagesPage();
        page.AddHost();
        // The cards keep a gap of 22: 352 + 360 + 22 = 734, and 734 + 390 + 22 = 1146. Whoever
        // widens one has to move those after it.
        page.AddPackage(352, 360, 560, "openCrateLarge", 262, 2, "Small Crate", "+25%", "$1.99", ("money", "400"), ("cash", "100"));
        page.AddPackage(734, 390, 656, "barrowLarge", 316, 4, "Good Crate", "+30%", "$4.99", ("money", "2,600"), ("cash", "240"));
        page.AddPackage(1146, 446, 738, "wagonLarge", 380, 6, "Grand Crate", "+40%", "$9.99", ("money", "7,500"), ("cash", "520"));
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    void AddHost()
    {
        var words = Put(_window.Content, Bubble.Speech("Take the grand one. My back will thank you!", 238, 30).At(28, 172));
        words.TailFrom = new(.5f, 0);
        Put(_window.Content, Icons.Image("jeff", 372).At(-12, 398));
        Put(_window.Content, new Pill(56, new TimeLabel("2d 11h", Palette.Cocoa, 32)) { Color = Palette.Butter }.Around(170, 96));
    }

    /// <param name="heap">How many things look out over the rim.</param>
    void AddPackage(float x, float width, float height, string holder, float size, int heap, string name, string more, string price, params (string Icon, string Count)[] things)
    {
        var card = Put(_window.Content, Shape(new BlockShape(Palette.Card, 30, 8)).At(x, Bottom - height, width, height));
        // The picture stands on ground; the 262 below it hold the name, the contents and the
        // button, whatever the height of the card.
        float middle = width / 2, ground = height - 262;
        Put(card, Shape(new PlateShape(Color.Hex(0xEFF5D4), size * .5f)).Around(middle, ground - size * .46f, size, size));
        // The heap takes turns between the first two things, so a package needs at least two.
        for (int i = 0; i < heap; i++)
        {
            // Spreads the heap evenly from -1 on the left to 1 on the right: four things give -1,
            // -.33, .33 and 1. Two would stand at the very edges and are drawn in to -.55 and .55.
            // The division asks for a heap of 2 or more.
            float at = (i / (heap - 1f) * 2 - 1) * (heap == 2 ? .55f : 1);
            // Odd things sit a little higher, and the outer ones a little lower, which rounds the
            // heap. Below, they also lean outwards, by up to 12 degrees.
            var thing = Put(card, Icons.Image(things[i % 2].Icon, size * (heap == 6 ? .34f : .4f)).Around(middle + at * size * .29f, ground - size * (.73f + i % 2 * .04f - MathF.Abs(at) * .05f)));
            thing.Object.Angles = new(0, 0, -at * 12);
        }
        // Put after the heap, so that the holder covers the lower part of the things.
        Put(card, Icons.Image(holder, size).Around(middle, ground - size * .4f));
        Put(card, Lettering.Plain(name, 36).Centred().Around(middle, ground + 28, width - 30, 48));
        Put(card, new Panel { With = [new Row { Gap = 14, Align = new(.5f) }], Children = [.. things.Select(thing => new Pill(54, new Amount(thing.Icon, thing.Count, 34)) { Color = Palette.Butter }.Object)] }.Around(middle, ground + 90, width, 56));
        Put(card, new BlockButton(Tone.Honey, price, 28) { FontSize = 46 }, Anchor.FillBottom, 0, 26, -44, 92);
        var tag = Put(card, Shape(new BlockShape(Tone.Berry, 22, 7)).Around(width - 80, 28, 158, 80));
        Put(tag, Lettering.Outlined(more, 44, Tone.Berry.Ink), Anchor.Center, 0, 4);
        tag.Object.Angles = new(0, 0, 352);
    }
}
