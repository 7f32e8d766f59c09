/*
 * Draws three samples about keeping a town in an account: signing in to services, choosing between
 * two towns, and confirming the loss of one. Each template waits for the land, lays the veil and
 * then adds its content, an order that keeps the veil underneath. Town is shared by the choice and
 * the confirmation and builds a picture of a town from Skyline and a level. Names, sums and levels
 * are fixed, and the levels 23 and 4 are repeated in both samples, so they must be changed in
 * both.
 */
namespace Corvane.Gallery;

/// <summary>A town that opens on other computers, too: its spare keys, and the question which of two towns stays.</summary>
public sealed class AccountPage : ScreenPage
{
    /// <summary>What stands in a town of that level, from behind: its picture, place and size. The first buildings are in the middle.</summary>
    static readonly (int Level, string Building, float X, float Y, float Size)[] Skyline =
    [
        (20, "observatory3", .1f, .5f, 250), (12, "harbourSchool3", .29f, .48f, 250), (9, "kettleCafe3", .71f, .47f, 240), (15, "winterGarden2", .91f, .5f, 250), (7, "lilyHouse3", .26f, .67f, 220), (1, "cityHall", .5f, .58f, 300),
        (16, "rayHouse4", .74f, .67f, 230), (18, "milkFactory", .93f, .72f, 210), (14, "sugarFactory", .08f, .82f, 210), (1, "farmBarn", .37f, .81f, 230), (1, "bakery", .61f, .84f, 210), (5, "cowshed", .83f, .86f, 200),
    ];

    [Template("Gallery/Screens: Services/Spare keys")]
    public static async Task<AccountPage> Keys()
    {
        var page = await Over(LandPage.Look(-4.2f, -2, 9), new AccountPage());
        // Uses the lighter default of .35; the other two samples pass .59.
        page.Veil();
        page.AddKeys(await LoadFigure("sam"));
        return page;
    }

    [Template("Gallery/Screens: Services/Two towns")]
    public static async Task<AccountPage> TwoTowns()
    {
        var page = await Over(LandPage.Look(-4.2f, -2, 9), new AccountPage());
        page.Veil(.59f);
        page.AddChoice();
        return page;
    }

    [Template("Gallery/Screens: Services/Load a town")]
    public static async Task<AccountPage> Confirm()
    {
        var page = await Over(LandPage.Look(-4.2f, -2, 9), new AccountPage());
        page.Veil(.59f);
        page.AddConfirmation();
        return page;
    }

    void AddKeys(Sprite sam)
    {
        const float width = 1240, height = 720;
        // Centred on 960, 560, which is 20 below the middle of the screen.
        var paper = AddPopup("Save My Town", 960 - width / 2, 560 - height / 2, width, height);
        paper.Add(new Figure(sam, 560).OnFoot(206, 668));
        var words = Bubble.Speech("Leave a spare key, and your town opens on other computers, too.", 690, 32);
        paper.Add(words.At(420, 76));
        // Keys hang from a rail, one for each service.
        paper.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 12, 9) }.At(396, 222, 780, 34));
        // The cards are 350 wide, so they cover 416 to 766 and 806 to 1156. The rail from 396 to
        // 1176 reaches 20 beyond them on both sides.
        AddKey(paper, 416, "Facebook", "Sign in", false);
        AddKey(paper, 806, "Google Play", "Sign out", true);
    }

    static void AddKey(Panel paper, float x, string service, string text, bool isThere)
    {
        const float width = 350;
        // Added after the rail and before the card: the hook lies over the rail, and the card
        // covers its lowest 6 units, from 284 to 290.
        paper.Add(Shape(new HookShape(180)).At(x + width / 2 - 90, 212, 180, 78));
        var card = Shape(new BlockShape(Palette.Card, 30, 8));
        var key = Icons.Image("key", 170);
        // A key that isn't there yet remains as a faint shape, so both cards keep the same layout.
        if (!isThere)
            key.Color = Palette.Cocoa.Fade(.2f);
        card.Add(key.Around(width / 2, 98), Lettering.Plain(service, 36).Around(width / 2, 208));
        if (isThere)
            card.Add(Badge.Check(28).Around(width / 2 + 78, 42));
        card.Add(new BlockButton(isThere ? Tone.Milk : Tone.Leaf, text, 26) { FontSize = 38 }.At(24, 252, width - 48, 96));
        paper.Add(card.At(x, 284, width, 372));
    }

    /// <summary>Both look the same but for what stands in them, so that nobody is led to either.</summary>
    void AddChoice()
    {
        Screen.Add(new TitleBoard("Which town stays?", 56, 560).Around(960, 66), new RoundButton(Tone.Sky, "help").At(1790, 30));
        // With a width of 880 the panels cover 58 to 938 and 982 to 1862, which leaves 58 free at
        // both edges of the screen.
        AddTown(58, "Mara", "avatarFarmer", 23, "24,350", "128", "Today, 18:42", true);
        AddTown(982, "Mara", "avatarCook", 4, "640", "32", "12 November, 09:15", false);
    }

    void AddTown(float x, string name, string face, int level, string money, string cash, string time, bool isHere)
    {
        // The content is taken to be 28 narrower than the panel; what lies at the right or fills
        // the width is measured from inner.
        const float width = 880, height = 890, inner = width - 28;
        var panel = new WoodPanel(48).At(x, 146, width, height);
        var paper = panel.Content;
        paper.Add(Town(level, inner - 40, 452).At(20, 20));
        // Must come after the town, since it lies on top of that picture.
        paper.Add(new Pill(62, new Glyph(isHere ? "home" : "key", 34) { Color = Palette.Cocoa }, Lettering.Plain(isHere ? "On this computer" : "In your account", 32)) { Color = isHere ? Tone.Honey.Light : Palette.White }.At(44, 42));
        paper.Add(Face(face, isHere ? 0xC9E6A8 : 0xF6D08A, 64).At(44, 500), Lettering.Plain(name, 46).At(206, 502), new TimeLabel(time, Palette.Mocha, 32).At(206, 574));
        paper.Add(Star(level, 150).Around(inner - 104, 560));
        var purse = Shape(WellShape.Butter with { Radius = 28 });
        // The purse is 812 wide, so its middle is at 406 and the amounts lie 196 to either side of
        // it.
        purse.Add(new Amount("money", money, 42).Around(210, 46), new Amount("cash", cash, 42).Around(602, 46));
        paper.Add(purse.At(20, 650, inner - 40, 90));
        paper.Add(new BlockButton(Tone.Sky, $"Keep level {level}", 28) { FontSize = 44 }.At(20, 756, inner - 40, 98));
        Screen.Add(panel);
    }

    /// <summary>Drawn from the level alone, which is all that is known of the other town.</summary>
    static Panel Town(int level, float width, float height, bool isGone = false)
    {
        // Callers place it without a size, so it is set here. The mask cuts off what the ground
        // and the buildings have beyond the edge.
        var view = new Panel { With = [new ShapeImage { Shape = new PlateShape(Palette.White, 30), TakesPointers = false }, new Mask()], Rect = { Size = new(width, height) } };
        // The ground begins at .6 of the height and reaches 80 beyond both sides, so its corners,
        // rounded by 60, stay out of sight.
        view.Add(Shape(new SkyShape(.3f, 0)).At(0, 0, width, height * 1.2f), Shape(new PlateShape(Color.Hex(0x86C63F), 60)).At(-80, height * .6f, width + 160, height));
        foreach (var (needed, building, x, y, size) in Skyline)
        {
            // Skyline is ordered for drawing, not by level, so the loop has to go on after a miss.
            // Level 4 gets just the three buildings that need level 1; level 23 gets all twelve.
            if (needed > level)
                continue;
            // Sizes in Skyline are meant for a view 452 high. In the confirmation, at 270, the
            // city hall shrinks from 300 to about 179.
            var picture = Icons.Image(building, size * height / 452);
            if (isGone)
                picture.Material = Grey.Material;
            view.Add(picture.Around(x * width, y * height));
        }
        // Added last, so that it dulls the sky and the ground as well; the grey material reaches
        // only the buildings.
        if (isGone)
            view.Add(new Image { Color = Palette.Stone.Fade(.55f), Rect = { Anchor = Anchor.Fill, Margins = 0 } });
        return view;
    }

    /// <summary>What stays and what goes, and a word to type before it does.</summary>
    void AddConfirmation()
    {
        const float width = 1160, height = 830, inner = width - 28;
        var paper = AddPopup("Keep level 23?", 960 - width / 2, 560 - height / 2, width, height);
        // The pictures are 520 wide, which puts their middles at 290 and inner - 290. The badges
        // and captions below use the same two values.
        paper.Add(Town(23, 520, 270).At(30, 76), Town(4, 520, 270, isGone: true).At(inner - 550, 76));
        paper.Add(Badge.Check(40).Around(290, 346), Badge.Sign("delete", Tone.Berry, 40).Around(inner - 290, 346));
        paper.Add(Lettering.Plain("Stays", 38, Tone.Leaf.Ink).Around(290, 414), Lettering.Plain("Will be lost", 38, Tone.Berry.Lip).Around(inner - 290, 414));
        paper.Add(Lettering.Sentence("Type CONFIRM to go on.", 34).Centred().Around(inner / 2, 490, 700, 50));
        // The word is only half typed, and the button to go on has Tone.Off to match. Both are
        // fixed, so a sample with the whole word needs another tone, too.
        paper.Add(new TextField("CONFIRM", fontSize: 42) { Text = "conf" }.Around(inner / 2, 570, 520, 92));
        paper.Add(new BlockButton(Tone.Milk, "Back", 28) { FontSize = 40 }.At(130, 654, 400, 112), new BlockButton(Tone.Off, "Keep level 23", 28) { FontSize = 40 }.At(inner - 530, 654, 400, 112));
    }
}
