/*
 * Shows a cut through the ground with four places side by side, the first already empty and the
 * others with a model in a shaft. The constructor stacks the layers from back to front: earth and
 * turf, the hollow and the shafts, the models with ropes and beams, then a floor of soil that
 * carries names and buttons. Create gets the models first, hands them to the constructor and then
 * stands houses, trees and people on the meadow. Middles ties the parts together: one index means
 * the same find in each of them.
 */
namespace Corvane.Gallery;

/// <summary>The large things below the meadow: ropes lift out the one that the player chooses.</summary>
public sealed class BuriedFindsPage : RiverPage
{
    /// <summary>
    /// All are in screen units with y growing downwards. The middles are 460 apart and a Shaft is
    /// 384 wide, so 76 of earth stay between two shafts.
    /// </summary>
    const float Ground = 452, Floor = 862, Side = 120, Shaft = 384;

    static readonly float[] Middles = [270, 730, 1190, 1650];

    BuriedFindsPage(SceneObject well, SceneObject arch, SceneObject windmill)
    {
        Screen.Add(new Shade());
        Screen.Add(Soil(6).At(-60, Ground, 17 * Side, 6 * Side), Turf(40, 54).At(-60, Ground - 22, 40 * 54, 54));
        // Where the whale lay, its shape is left in the earth.
        Screen.Add(new ShapeImage { Shape = new HollowShape("buriedWhale"), TakesPointers = false }.Around(Middles[0], 684, 400, 264));
        foreach (float middle in Middles[1..])
            Screen.Add(new ShapeImage { Shape = new WellShape(Color.Hex(0x5E3A20), Color.Hex(0x452812), 36, 10) }.At(middle - Shaft / 2, Ground - 26, Shaft, 600));
        // The height also sets how deep a model stands, so that the tops line up at 512. The
        // windmill's foot is at 452 + 60 + 410 = 922, below Floor.
        AddBuried(well, Middles[1], 340, 30, -70, 70);
        AddBuried(arch, Middles[2], 340, 40, -80, 80);
        AddBuried(windmill, Middles[3], 410, 10, -64, 64);
        // Comes after shafts and models, to cover what reaches below 862: the shafts' lower ends
        // and the windmill's foot.
        Screen.Add(Soil(2).At(-60, Floor, 17 * Side, 2 * Side));
        AddOffers();
        Screen.Add(new TitleBoard("Ray's Finds", 48, 340).At(32, 22), new Counter("rustyKey", 190) { Text = "4" }.At(1590, 32, 190, 64), RoundButton.Close(() => { }).At(1826, 26));
    }

    [Template("Gallery/Screens: Games/Finds")]
    public static async Task<BuriedFindsPage> Create()
    {
        // The constructor names this model for the hollow, so it is loaded before; the other three
        // arrive there already built.
        await App.Assets.LoadAsync<Model>("buriedWhale");
        var page = new BuriedFindsPage(await App.Assets.BuildAsync("oldWell"), await App.Assets.BuildAsync("berryArch"), await App.Assets.BuildAsync("toyWindmill"));
        page.ShowRiver(1250, 1500);
        foreach (var (model, x, y, size, turn) in ((string, float, float, float, float)[])
            [
                ("kettleCafe3", 700, 190, 1, -45), ("lilyHouse3", 1190, 180, 1, -45), ("bakery", 1600, 190, 1, -45), ("oak1", 90, 220, 1.2f, 0), ("oak2", 480, 220, 1.1f, 0), ("fruitTree1", 950, 230, 1, 0), ("fruitTree2", 1400, 230, 1, 0), ("oak3", 1850, 230, 1.1f, 0),
                ("buriedWhale", 330, 350, 1.1f, -45), ("ray", 640, 412, 1.9f, -60), ("zazoza", 1190, 372, 1.5f, -30), ("lisa", 1760, 400, 1.7f, -20),
            ])
            await page.Stand(model, x, y, size, turn, movement: model == "ray" ? "joy" : "wave", moment: .45f);
        return page;
    }

    static ShapeImage Soil(int rows) =>
        new() { Shape = PieceShape.Of(PieceShape.Material.Earth, string.Join('/', Enumerable.Repeat(new string('#', 17), rows)), Side) with { Gap = 0, Radius = 4 } };

    /// <summary>Ropes are already around it.</summary>
    void AddBuried(SceneObject model, float middle, float height, float turn, params float[] ropes)
    {
        Screen.Add(new FrontView(model, height, turn).At(middle, Ground + 60 + height));
        foreach (float x in ropes)
            Screen.Add(new ShapeImage { Shape = new RopeShape() }.At(middle + x - 7, Ground - 40, 14, 150));
        // Added after the ropes, so that it hides their upper ends: they start at 412 and the beam
        // reaches down to 430.
        Screen.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 16, 10) }.At(middle - Shaft / 2 - 26, Ground - 66, Shaft + 52, 44));
    }

    void AddOffers()
    {
        string[] names = ["Whale on Dry Land", "Old Well", "Berry Arch", "Toy Windmill"];
        for (int i = 0; i < names.Length; i++)
        {
            Screen.Add(Lettering.Outlined(names[i], 36).Around(Middles[i], Floor + 38));
            // Index 0 is the whale, which is out already: it gets a check mark in place of a
            // button.
            Screen.Add(i == 0 ? Badge.Check(38).Around(Middles[i], Floor + 124) : new BlockButton(Tone.Leaf, "Lift out") { Icon = "rustyKey", Price = "3", FontSize = 40 }.Around(Middles[i], Floor + 130, 376, 112));
        }
    }
}
