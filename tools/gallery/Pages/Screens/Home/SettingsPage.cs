/*
 * Draws two sample popups over the same veiled land: the settings and the choice of a language.
 * Each template waits for the land, then calls its own Show method, which lays out fixed data by
 * index. The constructor has put the veil into Screen by then, so whatever a Show method adds lies
 * above it.
 */
namespace Corvane.Gallery;

/// <summary>Large pictures to switch, then the ways to language, account and help.</summary>
public sealed class SettingsPage : ScreenPage
{
    SettingsPage() => Veil(.45f);

    [Template("Gallery/Screens: Home/Settings")]
    public static async Task<SettingsPage> Create()
    {
        var page = await Over(LandPage.Look(5.4f, 4.6f, 11), new SettingsPage());
        page.ShowSettings();
        return page;
    }

    [Template("Gallery/Screens: Home/Languages")]
    public static async Task<SettingsPage> Languages()
    {
        var page = await Over(LandPage.Look(5.4f, 4.6f, 11), new SettingsPage());
        // The figure may have to be loaded first, so it is awaited here and ShowLanguages itself
        // can stay synchronous.
        page.ShowLanguages(await LoadFigure("sam"));
        return page;
    }

    void ShowSettings()
    {
        var popup = Put(new Popup("Settings", 1080, 800) { Closing = () => { } }, Anchor.Center, 0, -50);
        var paper = popup.Content;
        // The cat has found the highest place.
        Put(popup, Icons.Image("zazoza", 200), Anchor.TopLeft with { Pivot = new(.5f, 0) }, 190, -22);
        (string Icon, string Text, bool IsOn)[] switches = [("music", "Music", true), ("bell", "Sounds", true), ("cash", "Ask before spending", false)];
        // Cards are 308 wide and start every 326, which leaves gaps of 18: they begin at 44, 370
        // and 696, and the last ends at 1004. The buttons below end there, too.
        for (int i = 0; i < switches.Length; i++)
        {
            var (icon, text, isOn) = switches[i];
            var card = Put(paper, Shape(new BlockShape(Palette.Card, 30, 7)), Anchor.TopLeft, 44 + i * 326, -72, 308, 296);
            Put(card, new ShapeImage { Shape = new PlateShape(isOn ? Color.Hex(0xE3F2C8) : Palette.Butter, 66) }, Anchor.Top, 0, -22, 132, 132);
            var picture = Put(card, Icons.Image(icon, 122), Anchor.Top, 0, -26);
            picture.Color = Color.White.Fade(isOn ? 1 : .85f);
            var label = Put(card, Lettering.Plain(text, 27), Anchor.Top, 0, -164);
            label.Align = new(.5f);
            Put(card, new Switch { IsOn = isOn }, Anchor.Bottom, 0, 26);
        }
        (Tone Tone, string Icon, string Text)[] ways = [(Tone.Sky, "globe", "English"), (Tone.Sky, "key", "Save my town"), (Tone.Sky, "letter", "Help")];
        // Two to a row: the third entry falls to 44, -514. The place to its right is taken by the
        // two small buttons after the loop, so a fourth entry would lie under them.
        for (int i = 0; i < ways.Length; i++)
        {
            var (tone, icon, text) = ways[i];
            var button = Put(paper, new BlockButton(tone, text, 26) { FontSize = 32 }, Anchor.TopLeft, 44 + i % 2 * 489, -396 - i / 2 * 118, 471, 98);
            // The button's own Put takes no anchor or place, so both are set on the picture
            // beforehand. Its middle is 56 from the button's left edge.
            var picture = Icons.Image(icon, 82);
            picture.Rect.Anchor = Middle(Anchor.Left);
            picture.Rect.Position = new(56, 2);
            button.Put(picture);
        }
        // This one and the next share the width of one large button: 226 + 19 + 226 = 471.
        Put(paper, new BlockButton(Tone.Sky, radius: 26) { Icon = "heart", FontSize = 46 }, Anchor.TopLeft, 533, -514, 226, 98);
        Put(paper, new BlockButton(Tone.Sky, radius: 26) { Icon = "newspaper", FontSize = 46 }, Anchor.TopLeft, 778, -514, 226, 98);
        Put(paper, Lettering.Plain("Player ID: K7F2-93QD", 26, Palette.Mocha), Anchor.BottomLeft, 56, 58);
        Put(paper, new RoundButton(Tone.Milk, "copy", 30), Anchor.BottomLeft, 348, 40);
        Put(paper, Lettering.Plain("Version: 1.4.2 3712Mb", 24, Palette.Mocha), Anchor.BottomRight, -56, 58);
    }

    void ShowLanguages(Sprite postman)
    {
        string[] names = ["English", "Русский", "Deutsch", "Français", "Español", "Italiano", "Português", "日本語"];
        // The feet stand at 1400, far below the screen's lower edge at 1080, so the figure is cut
        // off there. The popup is moved 170 to the right to leave it room.
        Screen.Add(new Figure(postman, 980).OnFoot(350, 1400));
        Screen.Add(new Bubble(Lettering.Plain("Hello!", 60)) { Padding = new(52, 30), TailLength = 36 }.Over(350, 404));
        var paper = Put(new Popup("Language", 920, 760) { Closing = () => { } }, Anchor.Center, 170, -10).Content;
        // Two columns, filled row by row: the eighth name, at index 7, lies at 456, -434.
        for (int i = 0; i < names.Length; i++)
        {
            // The first name is the chosen one; its ring, darker text and check mark all follow
            // from this.
            bool isChosen = i == 0;
            var card = Put(paper, Shape(new BlockShape(Palette.Card, 26, 7) { Ring = isChosen ? Tone.Leaf.Face : null }), Anchor.TopLeft, 44 + i % 2 * 412, -80 - i / 2 * 118, 392, 96);
            Put(card, Lettering.Plain(names[i], 36, isChosen ? Palette.Cocoa : Palette.Mocha), Anchor.Center, 0, 4);
            if (isChosen)
                Put(card, Badge.Check(22), Middle(Anchor.TopRight), -14, -10);
        }
        Put(paper, new BlockButton(Tone.Leaf, "Done", 30) { FontSize = 42 }, Anchor.Bottom, 0, 28, 400, 108);
    }
}
