/*
 * Shows a windmill held above the ground by three balloons, with cells, lines and arrows below it
 * and a tray of tools. Move waits for the view, then for Hold, which builds the models in World,
 * and adds the tray last. Hold takes a place on the ground as x and y, which in the world is x and
 * -y with the height between them. Model, balloons and ropes all count their height from Lift.
 */
namespace Corvane.Gallery;

/// <summary>Something of the farm is moved: balloons carry it, and below it lie the cells that it will take.</summary>
public sealed class EditPage : ScreenPage
{
    const float Lift = .6f;

    static readonly ShaderValueName Tint = "_Color";
    static readonly Color Fits = Color.Hex(0xE4FF9A), Grid = Color.Hex(0xC9EE94);

    EditPage() => AddCounters(hasFace: true);

    [Template("Gallery/Screens: Home/Moving a building")]
    public static async Task<EditPage> Move()
    {
        var page = await Over(LandPage.Look(12.5f, 17.5f, 7.6f), new EditPage());
        await page.Hold("toyWindmill", 13, 18);
        page.AddTools();
        return page;
    }

    async Task Hold(string name, float x, float y)
    {
        World.AddChild(GroundMarks.Lines(9, 14, 9, Grid));
        // Two by two cells from 12, 17 have their middle at 13, 18, where Move holds the windmill.
        // They do not follow x and y, so another place needs other cells and lines.
        World.AddChild(GroundMarks.Cells(12, 17, 2, 2, Fits));
        // Away sets how far each arrow stands from the middle: the left one is at 13 - 1.9 = 11.1,
        // the right one at 13 + 1.3 = 14.3.
        foreach (var way in (Vector2[])[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
            World.AddChild(GroundMarks.Arrow(x + way.X * Away(way), y + way.Y * Away(way), way, Color.White, 1.1f));

        var model = await App.Assets.BuildAsync(name);
        model.Position = new(x, Lift, -y);
        World.AddChild(model);
        Life.Begin(model, 1);
        var outline = new RenderGroup();
        model.Add(outline);
        outline.SetOutline(Color.Hex(0xEFFFC4), 6);
        // The group has to be in the model before its bounds are read; their top is the height
        // from which balloons and ropes are counted.
        float roof = outline.Bounds.Max.Y;
        (float X, float Y, float Up, int Color)[] balloons = [(-.6f, .25f, .75f, 0xE2574C), (.1f, -.4f, 1.3f, 0xF5B134), (.65f, .4f, .8f, 0x4C9BD6)];
        foreach (var (dx, dy, up, color) in balloons)
        {
            var balloon = await App.Assets.BuildAsync("balloon");
            balloon.Position = new(x + dx, Lift + roof + up, -y - dy);
            balloon.Scale = new(1.7f);
            World.AddChild(balloon);
            var group = new RenderGroup();
            balloon.Add(group);
            group.Values.Set(Tint, Color.Hex(color));
            var rope = new LineRenderer { Width = .035f, Colors = Color.White };
            // Runs from .15 below the roof's top to .4 above the balloon's own position, so that
            // both ends reach into what they tie.
            rope.SetPoints([new(x, Lift + roof - .15f, -y), new(x + dx, Lift + roof + up + .4f, -y - dy)]);
            World.AddChild(rope);
        }
    }

    /// <summary>Those behind it would be hidden.</summary>
    static float Away(Vector2 way) => way.X + way.Y < 0 ? 1.9f : 1.3f;

    void AddTools()
    {
        var tray = AddTray("Toy Windmill", 990);
        (Tone Tone, string Glyph, string Text)[] tools = [(Tone.Sky, "flip", "Turn"), (Tone.Honey, "home", "Store")];
        for (int i = 0; i < tools.Length; i++)
        {
            var (tone, glyph, text) = tools[i];
            var button = Put(tray, new RoundButton(tone, glyph, 44), Anchor.TopLeft, 62 + i * 140, -30);
            Put(button, Lettering.Plain(text, 25), Anchor.Bottom with { Pivot = new(.5f, 1) }, 0, -4);
        }
        Put(tray, new BlockButton(Tone.Milk, "Cancel", 28) { FontSize = 34 }, Anchor.BottomRight, -382, 36, 220, 98);
        Put(tray, new BlockButton(Tone.Leaf, "Place", 28) { Glyph = "check", FontSize = 40 }, Anchor.BottomRight, -34, 36, 326, 98);
    }

    /// <summary>Lower than the panels of buildings: the farm is what counts now.</summary>
    Panel AddTray(string title, float width)
    {
        // The title goes on the tray itself, so that it can stand over the upper edge; the caller
        // gets the content for its buttons.
        var tray = Put(new WoodPanel(), Anchor.Bottom, 0, 22, width, 208);
        Put(tray, new TitleBoard(title, 36, 230), Anchor.TopLeft with { Pivot = new(0, .5f) }, 44, 18);
        return tray.Content;
    }
}
