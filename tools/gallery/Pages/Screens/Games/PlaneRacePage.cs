/*
 * Lays out one fixed moment of a race, with the score, the distance and the models' places written
 * as literals. Create is the way in: the constructor first puts the flat parts on Screen (trail,
 * score board, progress bar, boosters), then Create awaits the river pieces, the plane, the things
 * in the air and the onlookers on the banks. Flat parts are placed in screen points, and models
 * take screen points too, which Fly corrects for their height. Lanes ties both together, so the
 * trail and the plane keep to the same middle lane.
 */
namespace Corvane.Gallery;

/// <summary>The race over the river: the plane pulls the flags that it has collected behind it.</summary>
public sealed class PlaneRacePage : RiverPage
{
    /// <summary>
    /// Screen heights of the three lanes, 218 apart. The middle one equals the middle of the river
    /// that AddRaceRiver lays, so moving the river means moving these as well.
    /// </summary>
    static readonly float[] Lanes = [338, 556, 774];

    PlaneRacePage()
    {
        AddTrail();
        AddTop();
        AddBoosters();
    }

    [Template("Gallery/Screens: Games/Race")]
    public static async Task<PlaneRacePage> Create()
    {
        var page = new PlaneRacePage();
        await page.AddRaceRiver();
        await page.Fly("racePlane", 800, Lanes[1] - 4, 1, Front, Up, "Flight");
        // The last number is an index into Lanes, not a height: ("raceStorm", 1310, 1) flies at y
        // 556. An index outside 0 to 2 would throw.
        foreach (var (model, x, lane) in ((string, float, int)[])
            [
                ("raceFlag", 1020, 0), ("raceFlag", 1140, 0), ("raceFlag", 1260, 0), ("raceFlag", 1420, 2), ("raceFlag", 1540, 2), ("raceFlag", 1700, 1), ("raceFlag", 1820, 1),
                ("raceGull", 1570, 0), ("raceStorm", 1310, 1), ("raceCloud", 1800, 2), ("raceDoubler", 1180, 2),
            ])
            await page.Fly(model, x, Lanes[lane], 1, Front, Up);
        await page.AddBanks();
        return page;
    }

    /// <summary>Who has time stands at the river and watches.</summary>
    async Task AddBanks()
    {
        // Only "ocean" gets the movement "joy" and a later moment; the other models share "wave"
        // at .3.
        foreach (var (model, x, y, size, turn) in ((string, float, float, float, float)[])
            [
                ("oceanHouse3", 130, 90, 1, -45), ("kettleCafe3", 520, 96, 1, -45), ("lilyHouse3", 930, 90, 1, -45), ("bakery", 1330, 100, 1, -45), ("rayHouse2", 1720, 90, 1, -45),
                ("oak1", 320, 130, 1, 0), ("fruitTree2", 725, 150, 1, 40), ("oak2", 1130, 130, 1, 90), ("fruitTree1", 1530, 150, 1, 0), ("oak3", 1900, 150, 1, 0),
                ("lantern", 480, 196, .8f, 0), ("lantern", 1030, 196, .8f, 0), ("lantern", 1640, 196, .8f, 0), ("bench", 620, 184, 1, -45),
                ("lisa", 392, 204, 1.25f, -45), ("sam", 880, 200, 1.25f, -60), ("lily", 1230, 200, 1.25f, -30),
                ("reeds1", 330, 950, .9f, 0), ("reeds2", 905, 950, .9f, 0), ("reeds1", 1420, 950, .9f, 90), ("flowers1", 420, 985, 1.5f, 0),
                ("flowers2", 1430, 1040, 1.5f, 0), ("duck", 1330, 925, 1.1f, 30), ("ocean", 1720, 1046, 2, -45), ("zazoza", 1570, 1044, 1.7f, -20), ("bush", 1880, 1070, 1.6f, 0),
            ])
            await Stand(model, x, y, size, turn, movement: model == "ocean" ? "joy" : "wave", moment: model == "ocean" ? .45f : .3f);
    }

    /// <summary>
    /// Starts 30 left of the screen and ends at -30 + 752 = 722, a little before the plane at 800,
    /// so the row of flags seems to hang from its tail. It lets pointers through, since it covers
    /// much of the river.
    /// </summary>
    void AddTrail() => Screen.Add(new ShapeImage { Shape = new BuntingShape(11, 1, .3f, 0, .45f) { Length = 62 }, TakesPointers = false }.At(-30, Lanes[1] - 36, 752, 240));

    void AddTop()
    {
        Screen.Add(new Shade());
        var score = Shape(new TitleBoardShape(112)).At(32, 24, 286, 112);
        score.Add(Icons.Image("flag", 116).Around(66, 46), Lettering.Outlined("37", 68, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .15f).Around(166, 50), new Badge("×2", Tone.Honey, 30).Around(262, 16));
        Screen.Add(score);
        // The plane's icon marks the end of the filled part: 560 + 760 * .62 = 1031. The share .62
        // stands both in the bar's Value and in the icon's place, so the two must change together.
        const float left = 560, width = 760, height = 1010;
        Screen.Add(new Bar(Tone.Sky, 44) { Value = .62f }.At(left, height - 22, width, 44), Icons.Image("finishFlag", 112).Around(left + width + 12, height - 24), Icons.Image("plane", 100).Around(left + width * .62f, height));
        Screen.Add(RoundButton.Close(() => { }).At(1826, 26));
        // How far it is, on the bank.
        Screen.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 6, 6) }.Around(1128, 184, 16, 74));
        // Added after its post, so that it covers the post's upper end: the post begins at 184 -
        // 37 = 147, and the sign reaches down to 140 + 31 = 171.
        var mark = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Sign, 16, 7) }, new Row { Align = new(.5f), Padding = new(0, 0, 0, 6) }], Children = [Lettering.Outlined("15", 34, Palette.Sign.Ink, Color.Hex(0xFFF3D6))] };
        Screen.Add(mark.Around(1128, 140, 92, 62));
    }

    void AddBoosters()
    {
        Screen.Add(new ShapeImage { Shape = new RingShape(Tone.Sky, .7f, 62) }.Around(104, 980, 124, 124), Icons.Image("shield", 84).Around(104, 980));
        Screen.Add(new ShapeImage { Shape = new RingShape(Tone.Honey, .35f, 62) }.Around(250, 980, 124, 124), Lettering.Outlined("×2", 46, Tone.Honey.Ink, Tone.Honey.Light).Around(250, 978));
    }
}
