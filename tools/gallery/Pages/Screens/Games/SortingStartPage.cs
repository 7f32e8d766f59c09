/*
 * Lays out the screen before a round from fixed numbers: title, counters, a figure with a speech
 * bubble, the truck with its buttons, and the tower of the day. Create loads the figure and only
 * then runs the constructor, which adds the parts from back to front. The truck and the tower come
 * from the base class, so a change there shows on the other sorting screens too.
 */
namespace Corvane.Gallery;

/// <summary>Before a round: the truck with its empty crates, and the tower of crates that were filled today.</summary>
public sealed class SortingStartPage : SortingPage
{
    /// <summary>
    /// The buttons above and below the truck are counted from these, so they move along with it
    /// sideways; the upper ones keep their own fixed height of 130.
    /// </summary>
    const float TruckLeft = 640, TruckTop = 206;

    SortingStartPage(Sprite avani)
    {
        Veil();
        Screen.Add(new TitleBoard("Sorting Yard", 48, 340).At(32, 22));
        AddEnergy();
        Screen.Add(new ShapeImage { Shape = new PierShape(96), Rect = { Anchor = Anchor.FillBottom, Size = new(0, 150) } });
        Screen.Add(new Figure(avani, 740).OnFoot(300, 1010));
        var words = Bubble.Speech("Nothing is rubbish if you look twice.", 330, 30);
        words.TailFrom = new(.55f, 0);
        Screen.Add(words.At(112, 146));
        AddTruck();
        Screen.Add(Today().At(1300, 176, 540, 856));
    }

    [Template("Gallery/Screens: Games/Sorting start")]
    public static async Task<SortingStartPage> Create() => await Over(LandPage.Look(-7.5f, -3, 11), new SortingStartPage(await LoadFigure("avani")));

    void AddEnergy()
    {
        var gloves = new Counter("blastEnergy", 226) { Text = "3", Limit = "/5", HasPlus = true };
        Screen.Add(gloves.At(1178, 32, 226, 64), new Counter("puzzleTicket", 158) { Text = "2" }.At(1452, 32, 158, 64), new Counter("ruby", 158) { Text = "4" }.At(1654, 32, 158, 64));
        Screen.Add(RoundButton.Close(() => { }).At(1826, 26));
    }

    void AddTruck()
    {
        // The numbers are above 0, so Truck leaves the four crates open and shows an amount on
        // each.
        Screen.Add(Truck("Level 23", ("tin", 24), ("oldNews", 20), ("bandedBox", 6), ("pumpkin", 4)).At(TruckLeft, TruckTop));
        var goals = new BlockButton(Tone.Honey, "Goals") { FontSize = 34 };
        var awards = new BlockButton(Tone.Milk, "Awards") { FontSize = 34 };
        Screen.Add(goals.At(TruckLeft + 30, 130, 222, 84), awards.At(TruckLeft + 268, 130, 222, 84), new Badge("!", Tone.Honey).Around(TruckLeft + 480, 136));
        // The price carries the same icon as the first counter at the top, which shows what a
        // round takes from it.
        Screen.Add(new BlockButton(Tone.Leaf, "Start", 34) { Icon = "blastEnergy", Price = "1", FontSize = 52 }.At(TruckLeft + 14, TruckTop + 698, 492, 126));
    }
}
