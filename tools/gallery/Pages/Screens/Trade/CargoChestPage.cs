/*
 * Shows the goods of a landed plane in a crate, with the pilot beside it and a purse above. Create
 * awaits the pilot's sprite before the constructor builds the page, and Over then lays it on the
 * land. Rays, pilot and crate are added from back to front, and the title and hint share the
 * crate's centre line.
 */
namespace Corvane.Gallery;

/// <summary>A plane has landed: its cargo stands in an open crate.</summary>
public sealed class CargoChestPage : ScreenPage
{
    const float Center = 1170;

    CargoChestPage(Sprite pilot)
    {
        Veil();
        Screen.Add(Rays(Tone.Honey.Light.Fade(.8f), 1520).Around(Center, 560));
        Screen.Add(new Figure(pilot, 1010).OnFoot(324, 1390));
        AddCargo();
        AddPurse(-32);
        Screen.Add(new TitleBoard("Cocoa Cove", 56, 460).Around(Center, 190));
        Screen.Add(Hint("Swipe to collect", 42).Around(Center, 976));
    }

    [Template("Gallery/Screens: Trade/Cargo chest")]
    public static async Task<CargoChestPage> Create() => await Over(LandPage.Look(-22, 12, 12), new CargoChestPage(await LoadFigure("ivy")));

    void AddCargo()
    {
        // The crate reaches from 640 to 1700, and its front from 640 down to 890.
        const float width = 1060, left = Center - width / 2, floor = 890, front = 250;
        (string Good, int Amount, int Exp)[] cargo = [("cocoa", 3, 12), ("cocoa", 1, 4), ("metal", 1, 3)];
        // The order makes the depth: back, straw, goods, more straw, front. The goods reach down
        // to 687, so the straw and the front, added later, hide their lower ends and they seem to
        // stand inside.
        Screen.Add(new ShapeImage { Shape = new CrateShape(CrateShape.Layer.Back) }.At(left, floor - front - 96, width, 98));
        Screen.Add(new ShapeImage { Shape = new CrateShape(CrateShape.Layer.Straw) }.At(left + 30, floor - front - 76, width - 60, 84));
        for (int i = 0; i < cargo.Length; i++)
            Screen.Add(Icons.Image(cargo[i].Good, 330).Around(left + width * (i + .5f) / 3, floor - front - 118));
        Screen.Add(new ShapeImage { Shape = new CrateShape(CrateShape.Layer.Straw) }.At(left + 14, floor - front - 40, width - 28, 56));
        Screen.Add(new ShapeImage { Shape = new CrateShape(CrateShape.Layer.Front) }.At(left, floor - front, width, front));
        // Labels use the same thirds as the goods, centred at about 817, 1170 and 1523. The
        // divisor 3 is the number of entries in cargo, here and above, and changes with it.
        for (int i = 0; i < cargo.Length; i++)
            Screen.Add(new Panel
            {
                With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 34, 7) }, new Row { Gap = 22, Align = new(.5f), Padding = new(0, 0, 0, 7) }],
                Children = [Lettering.Plain($"{cargo[i].Amount}", 50), new Amount("exp", $"+{cargo[i].Exp}", 32, Palette.Mocha)],
            }.Around(left + width * (i + .5f) / 3, floor - front / 2, 250, 100));
    }
}
