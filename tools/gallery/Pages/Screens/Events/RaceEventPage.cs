/*
 * Offers two views of the same window: the flight along a trail of awards, and the ranking of the
 * pilots. Play and Ranking each make a new page, add the shared left column through AddTabs, and
 * then fill the sky on the right through AddFlight or AddPlanes. Both skies come from Sky and use
 * the same place and size. The positions inside are fixed numbers counted from the upper left
 * corner of the sky.
 */
namespace Corvane.Gallery;

/// <summary>The plane race: the way to the awards is a flight over the river, and the ranking hangs behind the planes.</summary>
public sealed class RaceEventPage : ScreenPage
{
    /// <summary>
    /// Where the sky begins and how wide it is; the left column with the tabs has to end before
    /// 306.
    /// </summary>
    const float Left = 306, Wide = 1306;

    readonly StallWindow _window = new("The River Race", StallWindow.Events);

    RaceEventPage()
    {
        Veil();
        AddPurse();
        Put(_window, Anchor.Center, 0, -58);
    }

    /// <summary>
    /// The mask cuts whatever is put into the panel down to the shape of the sky. Content may
    /// therefore start or end outside it, like the trail that begins at x = -40.
    /// </summary>
    static Panel Sky(float width, float height) => new() { With = [new ShapeImage { Shape = new SkyShape() }, new Mask()], Rect = { Size = new(width, height) } };

    [Template("Gallery/Screens: Events/Race")]
    public static async Task<RaceEventPage> Play()
    {
        var page = new RaceEventPage();
        page.AddTabs(1);
        page.AddFlight();
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    [Template("Gallery/Screens: Events/Ranking")]
    public static async Task<RaceEventPage> Ranking()
    {
        var page = new RaceEventPage();
        page.AddTabs(0);
        page.AddPlanes();
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    /// <summary>
    /// Builds the column that both views share; chosen is the index into names, so 0 marks the
    /// ranking and 1 the race. The tabs are 114 high and 126 apart, which leaves a gap of 12.
    /// </summary>
    void AddTabs(int chosen)
    {
        var names = new[] { ("trophy", "Ranking"), ("hydroplane1", "Race") };
        for (int i = 0; i < 2; i++)
            Put(_window.Content, new SideTab(names[i].Item1, names[i].Item2).At(20, i * 126, 268, 114)).IsChosen = i == chosen;
        // Two places won since the last visit.
        Put(_window.Content, new Pill(40, new Glyph("up", 24).On(Tone.Leaf), Lettering.Plain("2", 26, Palette.White)) { Color = Tone.Leaf.Face }.At(204, -12));
        var time = Put(_window.Content, Shape(WellShape.Butter).At(20, 266, 254, 62));
        Put(time, new TimeLabel("1d 14h", Palette.Cocoa, 32), Anchor.Center, 0, -2);
        Put(_window.Content, Icons.Image("ocean", 312).At(-8, 404));
        Put(_window.Content, new RoundButton(Tone.Sky, "help", 34).At(204, 350));
        var fuel = Put(_window.Content, Shape(new BlockShape(Palette.Card, 28, 7)).At(20, 688, 262, 80));
        Put(fuel, Icons.Image("fuelCan", 96), Middle(Anchor.Left), 50, 6);
        Put(fuel, Lettering.Plain("3/5", 34), Middle(Anchor.Left), 134, 18);
        Put(fuel, new TimeLabel("12:40", Palette.Mocha, 24), Middle(Anchor.Left), 138, -15);
        Put(fuel, new RoundButton(Tone.Leaf, "add", 25), Middle(Anchor.Right), -40, 3);
    }

    void AddFlight()
    {
        var sky = Put(_window.Content, Sky(Wide, 768).At(Left, 0));
        // The points of the trail from the second on are also the places of the awards below,
        // written out again there. Moving one means moving both. The last award sits 20 higher
        // than the end of the trail, at 176 instead of 196.
        var way = new TrailShape([new(-40, 330), new(80, 400), new(236, 506), new(722, 380), new(900, 490), new(1036, 384), new(1150, 196)], .415f);
        // Covers the whole sky from its corner, so that the points of the trail and the positions
        // of the awards count from the same origin.
        Put(sky, Shape(way).At(0, 0, Wide, 768));
        // Those that were reached, the next one, and the last one from afar.
        Put(sky, new Award("brick", radius: 56, isReached: true).Around(80, 400));
        Put(sky, new Award("neighbourBasket", radius: 56, isReached: true).Around(236, 506));
        Put(sky, new Award("cargoTicket", radius: 84).Around(722, 380));
        Put(sky, new Award("neighbourBasket", radius: 56).Around(900, 490));
        Put(sky, new Award("glass", "3", 56).Around(1036, 384));
        Put(sky, new Award("harvestHamper", "2", 116) { Color = Color.Hex(0xFFE28A) }.Around(1150, 176));
        Put(sky, Icons.Image("finishFlag", 124).Around(1052, 86));
        Put(sky, Icons.Image("ship1", 196).Around(134, 662));
        Put(sky, Icons.Image("starfishIsland", 230).Around(1150, 640));

        // Asks the trail for the place and the direction at the part that is done. Plane and
        // bubble both hang on this place and so move along when the trail or its share changes.
        var (place, angle) = way.At(way.Done);
        var plane = Put(sky, Icons.Image("hydroplane1", 250).Around(place.X - 10, place.Y - 30));
        // A negative width mirrors the picture, so that the plane faces the way it flies.
        plane.Object.Scale = new(-1, 1, 1);
        // Tilts the plane by less than half the slope of the trail: an angle of 20 becomes -8.
        plane.Object.Angles = new(0, 0, -angle * .4f);
        Put(sky, new Bubble(new Amount("trophy", "86/140", 38)) { Padding = new(24, 16), TailLength = 24 }.Over(place.X - 10, place.Y - 134));
        Put(sky, new BlockButton(Tone.Leaf, "Level 14", 32) { FontSize = 54, Glyph = "play" }, Anchor.Bottom, 0, 34, 460, 122);
    }

    /// <summary>
    /// The heights are set by hand in a fixed rhythm: 72 from a heading to its first row, 92 from
    /// row to row, and 102 from a row to the next heading. The last row starts at 710 and is 82
    /// high, so it runs past the 768 of the sky and is cut off there.
    /// </summary>
    void AddPlanes()
    {
        var sky = Put(_window.Content, Sky(Wide, 768).At(Left, 0));
        AddGroup(sky, 14, "Golden prize", ("harvestHamper", "2"), ("cash", "10"));
        AddPlane(sky, 86, 1, "avatarPilot", "Marta", "1,412", 1, "hydroplane2");
        AddGroup(sky, 188, "Silver prize", ("harvestHamper", "2"), ("cash", "5"));
        AddPlane(sky, 260, 2, "avatarCat", "Nils", "1,388", 0, "hydroplane3");
        AddPlane(sky, 352, 3, "avatarFox", "Ada", "1,351", 2, "hydroplane1", isMe: true);
        AddGroup(sky, 454, "Bronze prize", ("harvestHamper", "1"), ("cash", "3"));
        AddPlane(sky, 526, 4, "avatarCook", "Oskar", "1,349", -1, "hydroplane2");
        AddPlane(sky, 618, 5, "avatarCow", "Jun", "1,120", -1, "hydroplane3");
        AddPlane(sky, 710, 6, "avatarArtist", "Priya", "997", 0, "hydroplane2");
    }

    /// <summary>What the places below it get.</summary>
    static void AddGroup(Panel sky, float y, string places, params (string Icon, string Count)[] awards)
    {
        // Gathers the awards in a row of their own, which then goes into the pill beside the board
        // with the places.
        var row = new Panel { With = [new Row { Gap = 22, Align = new(.5f) }] };
        foreach (var (icon, count) in awards)
            row.Add(new Amount(icon, count, 32));
        Put(sky, new Panel { With = [new Row { Gap = 22, Align = new(0, .5f) }], Children = [new TitleBoard(places, 32, 190), new Pill(60, row)] }.At(36, y, 1000, 64));
    }

    /// <param name="change">Places won, or lost.</param>
    static void AddPlane(Panel sky, float y, int place, string face, string name, string score, int change, string plane, bool isMe = false)
    {
        // The player's own row is longer, and its name and score are outlined to stand out on the
        // honey coloured cloth.
        float width = isMe ? 1020 : 960, left = 36;
        var cloth = Put(sky, Shape(new BannerShape(isMe ? Tone.Honey : Palette.Card)).At(left, y, width, 82));
        // The first three places get a medal, the others their number.
        if (place <= 3)
            Put(cloth, Icons.Image(place == 1 ? "goldMedal" : place == 2 ? "silverMedal" : "bronzeMedal", 78).Around(74, 40));
        else
            Put(cloth, Lettering.Plain($"{place}", 38).Around(74, 42));
        Put(cloth, Shape(new PlateShape(Color.Hex(0xCFE8F7), 33) { Rim = (Palette.White, 4) }).Around(166, 41, 66, 66));
        Put(cloth, Icons.Image(face, 70).Around(166, 41));
        var label = isMe ? Lettering.Outlined(name, 38, Tone.Honey.Ink) : Lettering.Plain(name, 34);
        Put(cloth, label, Anchor.Left, 224, 0);
        // No change shows neither arrow nor number. Otherwise the sign chooses arrow and colour,
        // and the number loses its sign: -1 becomes an arrow down with a 1.
        if (change != 0)
        {
            // A white plate goes under the arrow and the number first, because they would
            // otherwise lie straight on the honey coloured cloth.
            if (isMe)
                Put(cloth, Shape(new PlateShape(Palette.White, 22)).Around(604, 42, 96, 44));
            Put(cloth, new Glyph(change > 0 ? "up" : "down", 30) { Color = change > 0 ? Tone.Leaf.Lip : Tone.Berry.Lip }.Around(590, 42));
            Put(cloth, Lettering.Plain($"{Math.Abs(change)}", 32, change > 0 ? Tone.Leaf.Ink : Tone.Berry.Lip).Around(624, 42));
        }
        Put(cloth, Icons.Image("trophy", 70).Around(772, 40));
        Put(cloth, isMe ? Lettering.Outlined(score, 40, Tone.Honey.Ink) : Lettering.Plain(score, 36), Anchor.Left, 814, 0);
        // The plane belongs to the sky and not to the cloth, as it flies beyond the right end of
        // it: at 36 + 960 + 92 = 1088, or at 1166 for the longer row of the player.
        Put(sky, Icons.Image(plane, isMe ? 176 : 140).Around(left + width + (isMe ? 110 : 92), y + 34)).Object.Scale = new(-1, 1, 1);
    }
}
