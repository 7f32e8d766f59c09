/*
 * Draws a sample of the popup where a player sees the citizen card and the pictures to choose
 * from, all with fixed data. Create asks for the land and builds the page; the constructor lays
 * the veil first, so that the popup lies over it, and AddCard and AddFaces then fill the same
 * popup content side by side. Over attaches the land only after the constructor has run, so
 * nothing called from there may use Camera.
 */
namespace Corvane.Gallery;

/// <summary>The player's citizen card, and beside it the pictures that fit into its frame.</summary>
public sealed class ProfilePage : ScreenPage
{
    /// <summary>
    /// The place in this list decides the state that AddFaces shows: 0 and 1 are locked, 2 is
    /// chosen, 5 carries a mark. The prefix "avatar" decides whether a name is looked up as an icon
    /// or as a portrait sprite.
    /// </summary>
    static readonly (string Face, int Back)[] Faces =
    [
        ("ocean", 0xC9A3E4), ("ivy", 0xBFE08A), ("faceFarmer", 0xF9C7D4), ("faceCook", 0xF6C15E), ("facePilot", 0x8CC3EC), ("faceArtist", 0xC9A3E4), ("faceScientist", 0x7CC7BE),
        ("avatarCow", 0xBFE08A), ("avatarPig", 0xF6C15E), ("avatarFox", 0x8CC3EC), ("avatarCat", 0xF9C7D4), ("avatarDog", 0x7CC7BE),
    ];

    ProfilePage()
    {
        Veil(.45f);
        var popup = Put(new Popup("My card", 1480, 850) { Closing = () => { } }, Anchor.Center, 0, -10);
        AddCard(popup.Content);
        AddFaces(popup.Content);
    }

    [Template("Gallery/Screens: Home/Profile")]
    public static Task<ProfilePage> Create() => Over(LandPage.Look(5.4f, 4.6f, 11), new ProfilePage());

    static void AddCard(UIComponent paper)
    {
        var card = Put(paper, Shape(new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.White }, 30, 8)), Anchor.TopLeft, 44, -80, 500, 680);
        card.Object.Angles = new(0, 0, 1.2f);
        Put(card, new ShapeImage { Shape = new PlateShape(Color.Hex(0x3FA79B), 26) }, Anchor.FillTop, 0, -12, -24, 92);
        Put(card, Lettering.Outlined("Citizen of Corvane", 36, Color.Hex(0x1F6159)), Anchor.Top, 0, -34);
        // The same person and colour as entry 2 of Faces, which AddFaces marks as chosen; change
        // them together.
        var face = Put(card, Face("faceFarmer", 0xF9C7D4, 128), Anchor.Top, 0, -186);
        Put(face, Star(SamplePlayer.Grown.Level, 112), Middle(Anchor.BottomRight), -24, 30);
        Put(card, new TextField("Your name") { Text = "Rosalie" }, Anchor.Top, -38, -482, 324, 70);
        Put(card, new RoundButton(Tone.Sky, "edit", 35), Anchor.Top, 172, -478);
        Put(card, Lettering.Plain("In the main view", 27), Anchor.BottomLeft, 44, 54);
        Put(card, new Switch { IsOn = true }, Anchor.BottomRight, -44, 44);
    }

    static void AddFaces(UIComponent paper)
    {
        var well = Put(paper, Shape(WellShape.Butter with { Radius = 30 }), Anchor.TopLeft, 582, -68, 830, 590);
        for (int i = 0; i < Faces.Length; i++)
        {
            var (person, back) = Faces[i];
            // Four to a row, with y falling as rows go down: entry 6 is in column 2 of row 1, at
            // 514, -310. The type argument is needed because the two branches give different
            // types.
            var face = Put<UIComponent>(well, person.StartsWith("avatar", StringComparison.Ordinal) ? Animal(person, back) : Face(person, back, 64), Middle(Anchor.TopLeft), 118 + i % 4 * 198, -122 - i / 4 * 188);
            if (i == 2)
            {
                (face as Portrait)?.Ring = Tone.Leaf.Face;
                Put(face, Badge.Check(24), Middle(Anchor.TopRight), -12, -16);
            }
            if (i == 5)
                Put(face, new Badge("!", Tone.Honey, 24), Middle(Anchor.TopRight), -12, -16);
            if (i >= 2)
                continue;
            // Fetched before the lock and the pill are added, so that neither can be found in its
            // place.
            var picture = face.Object.GetBelow<Image>()!;
            (picture.Material, picture.Color) = (Grey.Material, Color.White.Fade(.55f));
            Put(face, Icons.Image("lock", 70), Anchor.Center, 0, 0);
            // The step of the season that gives it.
            Put(face, new Pill(40, Icons.Inline("seasonPoint", 42), Lettering.Plain(i == 0 ? "14" : "22", 25)), Middle(Anchor.Bottom), 0, 2);
        }
        Put(paper, new BlockButton(Tone.Leaf, "Done", 30) { FontSize = 42 }, Anchor.BottomRight, -52, 26, 380, 104);
    }

    static Panel Animal(string icon, int back)
    {
        // Put gets no size for it in AddFaces, so the frame must bring its own.
        var frame = new Panel { With = [new ShapeImage { Shape = new PlateShape(Color.Hex(back), 60) { Rim = (Palette.White, 8), HasShadow = true } }], Rect = { Size = new(120) } };
        Put(frame, Icons.Image(icon, 122), Anchor.Center, 0, 2);
        return frame;
    }
}
