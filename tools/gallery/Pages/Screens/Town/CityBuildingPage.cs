/*
 * Shows one building in the land above a wide panel with its owner, a plan of the next level and a
 * column that says what the upgrade takes. The constructor makes the panel and the owner's side;
 * each public method then adds the plan and ends the column with either costs or a missing
 * requirement. Only after that is the page laid over the land and the building chosen. The parts
 * share the panel field, so the constructor sets it before it calls AddOwner.
 */
namespace Corvane.Gallery;

/// <summary>A building of the town, who is at home there, and the architect's plan of its next level.</summary>
public sealed class CityBuildingPage : ScreenPage
{
    readonly BottomPanel _panel;

    CityBuildingPage(string name, int level, string person, int back, string words, string gives, int now)
    {
        AddCounters();
        _panel = Put(new BottomPanel(name), Anchor.Bottom, 0, 22, 1716, 420);
        Put(_panel.Board, Number(level), Middle(Anchor.Right), 22, 4, 68, 66);
        AddOwner(person, back, words);
        Put(_panel.Content, new Pill(58, new Amount(gives, $"{now}", 36)) { Color = Palette.Butter }, Middle(Anchor.BottomLeft), 118, 62);
        Put(_panel.Content, new BlockButton(Tone.Milk, "Looks") { Icon = "brush", FontSize = 30 }, Middle(Anchor.BottomLeft), 370, 60, 268, 80);
    }

    /// <summary>A house that can have its second floor.</summary>
    [Template("Gallery/Screens: Town/House")]
    public static async Task<CityBuildingPage> House()
    {
        var page = new CityBuildingPage("Ray's House", 3, "ray", 0xF6C15E, "A reporter needs a roof and a strong desk.", "population", 28);
        page.AddPlan("rayHouse4", 430, 4, ("population", 16), ("exp", 240));
        page.AddCosts();
        await Over(LandPage.Look(13.3f, -3, 10.2f, 2.1f, 0, ("rayHouse4", "rayHouse3"), ("sugarFactory", ""), ("milkFactory", "")), page);
        // The name is the second of the pair given to Look, the house of level 3, while the plan
        // shows rayHouse4. The two calls have to agree on it.
        page.Choose("rayHouse3");
        return page;
    }

    /// <summary>One that the player isn't ready for.</summary>
    [Template("Gallery/Screens: Town/Tea room")]
    public static async Task<CityBuildingPage> TeaRoom()
    {
        var page = new CityBuildingPage("Seagull Tea Room", 2, "eric", 0x7CC7BE, "Tea tastes better with salt in the air.", "prosperity", 16);
        page.AddPlan("seagullTeaRoom3", 410, 3, ("prosperity", 12), ("exp", 410));
        page.AddRequirement();
        await Over(LandPage.Look(-26.6f, 3.3f, 11, 1.5f, 0, ("seagullTeaRoom3", "seagullTeaRoom2")), page);
        page.Choose("seagullTeaRoom2");
        return page;
    }

    /// <summary>The level, as the number beside a door.</summary>
    static Panel Number(int level)
    {
        var plate = Shape(new BlockShape(Tone.Sky, 20, 6));
        Put(plate, Lettering.Outlined($"{level}", 40, Tone.Sky.Ink), Anchor.Center, 0, 3);
        return plate;
    }

    void AddOwner(string person, int back, string text)
    {
        Put(_panel.Content, Face(person, back, 92), Anchor.TopLeft, 26, -62);
        Put(_panel.Content, Bubble.Speech(text, 212, 27), Anchor.TopLeft with { Pivot = new(0, .5f) }, 232, -150);
    }

    /// <summary>
    /// The first gain gets the larger pill, 66 against 54, and each further one sits 92 lower, so
    /// two gains lie at -90 and -182. The amounts are what the level adds and carry a plus, unlike
    /// the present amount in the constructor's pill.
    /// </summary>
    void AddPlan(string model, float size, int level, params (string Icon, int Amount)[] gains)
    {
        var plan = Put(_panel.Content, Shape(new BlueprintShape { Measured = .62f }), Anchor.TopLeft, 540, -30, 594, 328);
        Put(plan, Icons.Image(model, size), Anchor.Bottom, -104, 8);
        for (int i = 0; i < gains.Length; i++)
            Put(plan, new Pill(i == 0 ? 66 : 54, new Amount(gains[i].Icon, $"+{gains[i].Amount}", i == 0 ? 42 : 34)), Anchor.TopRight, -24, -90 - i * 92);
        Put(plan, Number(level), Middle(Anchor.TopRight), -14, -4, 68, 66);
    }

    /// <summary>
    /// An empty time leaves the label out, as for a building that can't be started yet. The caller
    /// gets the well back and fills the space below the heading.
    /// </summary>
    Panel AddWell(string time)
    {
        var well = Put(_panel.Content, Shape(new BlockShape(Palette.Card, 24, 7)), Anchor.TopRight, -28, -30, 504, 328);
        Put(well, Lettering.Plain("Upgrade", 34), Anchor.TopLeft, 28, -16);
        if (time != "")
            Put(well, new TimeLabel(time, Palette.Cocoa, 30), Anchor.TopRight, -28, -18);
        return well;
    }

    void AddCosts()
    {
        var well = AddWell("6h");
        // Each entry gives what the player has, then what is needed: 12 bricks for 8 and 6 of
        // glass for 4. Both are met, so the button below offers to build.
        Put(well, Needs(106, 52, ("brick", 12, 8), ("glass", 6, 4)), Anchor.FillTop, 0, -74, 0, 106);
        Put(well, new BlockButton(Tone.Leaf, "Build") { Icon = "money", Price = "1,500", FontSize = 40 }, Anchor.FillBottom, 0, 26, -44, 88);
    }

    void AddRequirement()
    {
        var well = AddWell("");
        // Compares the sample player's level with the 22 needed here. The level comes from
        // SamplePlayer, so a change there shows up on this page.
        Put(well, new Need("exp", 114), Anchor.Top, 0, -66).Show(SamplePlayer.Grown.Level, 22);
        Put(well, new BlockButton(Tone.Sky, "Show") { FontSize = 40 }, Anchor.FillBottom, 0, 26, -44, 88);
    }
}
