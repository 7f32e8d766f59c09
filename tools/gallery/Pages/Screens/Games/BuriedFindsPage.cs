namespace Corvane.Gallery;

/// <summary>The large things below the meadow: ropes lift out the one that the player chooses.</summary>
public sealed class BuriedFindsPage : RiverPage
{
    const float Ground = 452, Floor = 862, Side = 120, Shaft = 420;

    BuriedFindsPage(SceneObject clock, SceneObject anchor)
    {
        Screen.Add(new Shade());
        Screen.Add(Soil(6).At(-60, Ground, 17 * Side, 6 * Side), new ShapeImage { Shape = Meadow() }.At(-60, Ground - 22, 40 * 54, 54));
        float[] middles = [330, 920, 1510];
        // Where the whale lay, its shape is left in the earth.
        Screen.Add(new ShapeImage { Shape = new HollowShape("buriedWhale", 90), TakesPointers = false }.Around(middles[0], 684, 440, 290));
        foreach (float middle in middles[1..])
            Screen.Add(new ShapeImage { Shape = new WellShape(Color.Hex(0x5E3A20), Color.Hex(0x452812), 36, 10) }.At(middle - Shaft / 2, Ground - 26, Shaft, 600));
        AddBuried(clock, middles[1], 640, 30, -64, 64);
        AddBuried(anchor, middles[2], 600, 20, -62, -24);
        Screen.Add(Soil(2).At(-60, Floor, 17 * Side, 2 * Side));
        AddOffers(middles);
        Screen.Add(new TitleBoard("Ray's Finds", 48, 340).At(32, 22), new Counter("rope", 190) { Text = "5" }.At(1590, 32, 190, 64), RoundButton.Close(() => { }).At(1826, 26));
    }

    [Template("Gallery/Screens: Games/Finds")]
    public static async Task<BuriedFindsPage> Create()
    {
        await App.Assets.LoadAsync<Model>("buriedWhale");
        var page = new BuriedFindsPage(await App.Assets.BuildAsync("songClock"), await App.Assets.BuildAsync("harbourAnchor"));
        page.ShowRiver(1250, 1500);
        foreach (var (model, x, y, size, turn) in ((string, float, float, float, float)[])
            [
                ("kettleCafe3", 700, 190, 1, -45), ("lilyHouse3", 1190, 180, 1, -45), ("bakery", 1600, 190, 1, -45), ("oak1", 90, 220, 1.2f, 0), ("oak2", 480, 220, 1.1f, 0), ("fruitTree1", 950, 230, 1, 0), ("fruitTree2", 1400, 230, 1, 0), ("oak3", 1850, 230, 1.1f, 0),
                ("glassWhale", 330, 350, 1.5f, -40), ("ray", 640, 412, 1.9f, -60), ("zazoza", 1215, 410, 1.5f, -30), ("lisa", 1760, 400, 1.7f, -20),
            ])
            await page.Stand(model, x, y, size, turn, movement: model == "ray" ? "joy" : "wave", moment: .45f);
        return page;
    }

    /// <summary>Seen from the side, its lower edge is grass, too.</summary>
    static PieceShape Meadow()
    {
        var meadow = PieceShape.Of(PieceShape.Material.Grass, new string('#', 40), 54);
        return meadow with { Tone = meadow.Tone with { Lip = Color.Hex(0x6E9E35) }, Lip = 12, Gap = 0, Radius = 10 };
    }

    static ShapeImage Soil(int rows) =>
        new() { Shape = PieceShape.Of(PieceShape.Material.Earth, string.Join('/', Enumerable.Repeat(new string('#', 17), rows)), Side) with { Gap = 0, Radius = 4 } };

    /// <summary>Ropes are already around it.</summary>
    void AddBuried(SceneObject model, float middle, float height, float turn, params float[] ropes)
    {
        Screen.Add(new FrontView(model, height, turn).At(middle, Ground + 60 + height));
        foreach (float x in ropes)
            Screen.Add(new ShapeImage { Shape = new RopeShape() }.At(middle + x - 7, Ground - 40, 14, 150));
        Screen.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 16, 10) }.At(middle - Shaft / 2 - 26, Ground - 66, Shaft + 52, 44));
    }

    void AddOffers(float[] middles)
    {
        string[] names = ["Glass Whale", "Song Clock", "Harbour Anchor"];
        for (int i = 0; i < names.Length; i++)
        {
            Screen.Add(Lettering.Outlined(names[i], 36).Around(middles[i], Floor + 38));
            Screen.Add(i == 0 ? Badge.Check(38).Around(middles[i], Floor + 124) : new BlockButton(Tone.Leaf, "Lift out") { Icon = "rope", Price = "4", FontSize = 42 }.Around(middles[i], Floor + 130, 390, 112));
        }
    }
}
