/*
 * Lays out the cast in two rows, each person with a figure, a portrait and a button with the name.
 * Build starts the sample game, loads the figures together and then places the parts from the
 * People table. A click on a name hands that person's figure to ImageScreen.
 */
using Corvane.Gui.Story;

namespace Corvane.Gallery;

/// <summary>Shows the main characters, from head to foot and as a portrait. A click on a name shows the large picture as in a scenario.</summary>
public sealed class CastPage : PaperPage
{
    /// <summary>
    /// Name is also the key of the pictures: the portrait is found under it, the figure under it
    /// with "Figure" added. Called is just what the button says.
    /// </summary>
    static readonly (string Name, string Called, int Back)[] People =
    [
        ("ted", "Ted", 0xF6C15E), ("lisa", "Lisa", 0x9FD3C9), ("meylin", "Meylin", 0xF9C7D4), ("william", "William", 0xC9A3E4), ("sam", "Sam", 0xF6C15E),
        ("eric", "Eric", 0x9CCBEA), ("lily", "Lily", 0xBFDD9A), ("ray", "Ray", 0xF9C7D4), ("victoria", "Victoria", 0xF6C15E), ("avani", "Avani", 0x9FD3C9),
        ("jeff", "Jeff", 0xBFDD9A), ("ivy", "Ivy", 0x9CCBEA), ("professor", "Professor", 0xF6C15E),
        ("ocean", "Ocean", 0xF9C7D4), ("zazoza", "Zazoza", 0xC9A3E4),
    ];

    [Template("Gallery/Screens: Story/People")]
    static async Task<CastPage> Build()
    {
        await SampleGame.StartAsync();
        var page = new CastPage();
        await Task.WhenAll(People.Select(person => App.Assets.LoadAsync<Sprite>(person.Name + "Figure")));
        for (int i = 0; i < People.Length; i++)
        {
            var (name, called, back) = People[i];
            // The first eight stand 235 apart, the other seven 264 apart, so both rows fill about
            // the same width. i / 8 divides whole numbers: 0 up to i = 7, then 1, which moves the
            // row down by 530.
            float x = i < 8 ? 142 + i * 235 : 172 + (i - 8) * 264, y = i / 8 * 530;
            var picture = App.Assets.Get<Sprite>(name + "Figure");
            var figure = new Figure(picture, 428) { Rect = { Anchor = Anchor.TopLeft with { Pivot = new(.5f, 1) }, Position = new(x, -y - 4) } };
            var portrait = new Portrait(App.Assets.Get<Sprite>(name), Color.Hex(back), 40)
            {
                Rect = { Anchor = Anchor.TopLeft with { Pivot = new(.5f) }, Position = new(x - 78, -y - 490) }
            };
            // picture is declared inside the loop, so each button keeps the figure of its own
            // person.
            var show = new BlockButton(Tone.Milk, called) { FontSize = 26, Clicked = () => ScreenController.Screen<ImageScreen>().Show(picture).Forget() };
            (show.Rect.Anchor, show.Rect.Position, show.Rect.Size) = (Anchor.TopLeft with { Pivot = new(0, .5f) }, new(x - 30, -y - 492), new(132, 58));
            foreach (var part in (UIComponent[])[figure, portrait, show])
                page.Area.Object.AddChild(part);
        }
        return page;
    }
}
