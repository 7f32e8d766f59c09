/*
 * Draws the three tabs of a season pass: tasks, awards and perks. Each template creates a page
 * with the index of its tab, and the constructor prepares the frame, the tabs, the ticket and the
 * masked area _walk. The template then fills _walk through the Add methods, whose positions count
 * from its upper left corner. Later parts lie over earlier ones, so the order of the calls
 * matters. The awards view also depends on lamp positions that are written out in three methods.
 */
namespace Corvane.Gallery;

/// <summary>The season pass: a walk along the river, from lantern to lantern.</summary>
public sealed class SeasonPage : ScreenPage
{
    /// <summary>
    /// Step is the distance between lamps, and Ground the line where they end. Next replaces the
    /// start of -20 from the fourth lamp on, which widens one gap from 206 to 366 and makes room
    /// for the walker.
    /// </summary>
    const float Left = 306, Width = 1306, Height = 780, Step = 206, Ground = 724, Next = 140;

    static readonly Tone Gold = new(Color.Hex(0xFFE28A), Color.Hex(0xFFF5CB), Color.Hex(0xD99A2B), Tone.Honey.Ink);
    static readonly Tone Diamond = new(Color.Hex(0x7FD6EE), Color.Hex(0xE2FBFF), Color.Hex(0x3D9FC0), Tone.Sky.Ink);

    readonly StallWindow _window = new("From Lantern to Lantern", StallWindow.Events);
    readonly Panel _walk;

    /// <summary>
    /// The tab is an index into the array below: 0 for tasks, 1 for awards, 2 for perks. The perks
    /// view is also the one that shows the ticket as bought.
    /// </summary>
    SeasonPage(int tab)
    {
        Veil();
        Put(_window, Anchor.Center, 0, -26, 1660, 930);
        var tabs = new[] { new SideTab("quest", "Tasks"), new SideTab("riverLantern", "Awards"), new SideTab("luck", "Perks") };
        for (int i = 0; i < tabs.Length; i++)
            Put(_window.Content, tabs[i].At(20, i * 122, 268, 114)).IsChosen = i == tab;
        Put(_window.Content, new Badge("1").Around(62, 138));
        // The frame begins 12 further left and higher than the walk, and the walk is set 12 into
        // it. In the window, the walk therefore starts exactly at Left and 0.
        var frame = Put(_window.Content, Shape(new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 34, 6) { HasShadow = false }).At(Left - 12, -12, Width + 24, Height + 30));
        _walk = Put(frame, new Panel { With = [new ShapeImage { Shape = new DuskShape() }, new Mask()] }.At(12, 12, Width, Height));
        AddTicket(isOwned: tab == 2);
    }

    [Template("Gallery/Screens: Events/Season")]
    public static async Task<SeasonPage> Awards()
    {
        // The lamps stand at -20, 186 and 392, then at 758, 964 and 1170. AddWires and AddWalker
        // work out the same positions again, so a change here has to be made there too.
        var page = new SeasonPage(1);
        page.AddLamp(14, -20, Tone.Honey, true, ("harvestHamper", "1", 2), ("harvestHamper", "2", 0));
        page.AddLamp(15, -20 + Step, Diamond, true, ("metal", "6", 2), ("blastEnergy", "+2", 0));
        page.AddLamp(16, -20 + 2 * Step, Diamond, true, ("neighbourBasket", "3", 1), ("cash", "40", 0));
        // The first lamp that is not lit; its number is the one given to AddStage below.
        page.AddLamp(17, Next + 3 * Step, Diamond, false, ("cash", "7", 0), ("hammer", "-20%", 0));
        page.AddLamp(18, Next + 4 * Step, Diamond, false, ("harvestHamper", "2", 0), ("harvestHamper", "3", 0));
        page.AddLamp(19, Next + 5 * Step, Diamond, false, ("lilyHouseIvy", "", 0), ("shipMoonlight", "", 0));
        page.AddWires();
        // The figure has to be loaded before it can be placed, so the page is not finished until
        // then.
        page.AddWalker(await LoadFigure("lamplighter"));
        page.AddStage(17, 35, 60, "5d 4h");
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    [Template("Gallery/Screens: Events/Season tasks")]
    public static async Task<SeasonPage> Tasks()
    {
        // The cards start 58 below the line they hang on: 150 and 208, 480 and 538. The pegs in
        // AddTask count on this distance.
        var page = new SeasonPage(0);
        page.AddStage(17, 35, 60, "5d 4h");
        page.AddLine(150, "Today", "9h 12m");
        page.AddTask(0, 208, "tomato", "Harvest", 4, 12, 10);
        page.AddTask(1, 208, "cheese", "Make", 3, 3, 10);
        page.AddTask(2, 208, "orderboard", "Fill orders", 2, 6, 10);
        page.AddHint();
        page.AddLine(480, "All season", "2d 9h");
        page.AddTask(0, 538, "letter", "The last guests", 14, 30, 30);
        page.AddTask(1, 538, "milk", "Warm milk on Star Hill", 38, 50, 30);
        page.AddTask(2, 538, "sprout", "One more round of the fields", 91, 150, 30);
        page.AddTask(3, 538, "wheat", "A sheaf for the last lantern", 40, 40, 0);
        page.AddTask(4, 538, "apple", "Apples for the class", 60, 60, 0);
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    [Template("Gallery/Screens: Events/Season perks")]
    public static async Task<SeasonPage> Perks()
    {
        var page = new SeasonPage(2);
        page.AddPerk(0, 0xE2574C, "farmBarn", "Roomy Barn", "+5", 0);
        page.AddPerk(1, 0xF5B134, "wheat", "Warm Soil", "-5%", 0);
        page.AddPerk(2, 0x69B23E, "blastEnergy", "A Fresh Head", "+1", 0);
        // The only perk with a stage other than 0, and so the one whose lantern is dark.
        page.AddPerk(3, 0x4C9BD6, "hammer", "Many Hands", "-10%", 7);
        page.AddStage(7, 12, 40, "19d 4h");
        return await Over(LandPage.Look(4, 3, 11), page);
    }

    /// <summary>A wire on which the cards below it hang, with a board at its start.</summary>
    void AddLine(float y, string name, string time)
    {
        // The wire reaches 10 beyond both sides, so that its ends are cut off by the mask and it
        // seems to go on.
        Put(_walk, Shape(new GarlandShape(1)).At(-10, y + 22, Width + 20, 12));
        Put(_walk, new Panel { With = [new Row { Gap = 24, Align = new(0, .5f) }], Children = [new TitleBoard(name, 34, 200), new Pill(50, new TimeLabel(time, Palette.Cocoa, 28))] }.At(26, y - 26, 900, 62));
    }

    void AddTask(int place, float y, string icon, string text, int done, int all, int leaves)
    {
        const float wide = 274, high = 230;
        // No leaves left to win means that the reward was taken. A task is ready when it is done
        // but the reward still waits: 3 of 3 with 10 leaves is ready, 40 of 40 with 0 is over.
        bool isOver = leaves == 0, isReady = done >= all && !isOver;
        // Cards are 298 apart. The fifth starts at 1218 and is cut off at the edge of the walk,
        // which is 1306 wide.
        float x = 26 + place * (wide + 24);
        // Two pegs that start 30 above the card, where the wire runs, and end 16 inside it. They
        // come before the card, which hides their lower ends.
        foreach (float peg in (float[])[40, wide - 40])
            Put(_walk, Shape(new BlockShape(Palette.Wood, 5, 3)).At(x + peg - 8, y - 30, 16, 46));
        var card = Put(_walk, Shape(new BlockShape(isOver ? Tone.Off : Palette.Card, 24, 7) { Ring = isReady ? Tone.Leaf.Face : null }).At(x, y, wide, high));
        // Moves to the middle once the task is over, because the points beside it are left out
        // then.
        var picture = Put(card, Icons.Image(icon, 118).Around(leaves > 0 ? 88 : wide / 2, 64));
        if (isOver)
            picture.Color = Color.White.Fade(.55f);
        else
        {
            Put(card, Icons.Image("seasonPoint", 92).Around(196, 56));
            Put(card, Lettering.Outlined($"+{leaves}", 36).Around(196, 88));
        }
        Put(card, Lettering.Plain(text, 25, isOver ? Tone.Off.Ink : null).Centred(1.05f).Around(wide / 2, isOver ? 172 : 152, wide - 20, 58));
        // The cast keeps the fraction: 4 of 12 gives .33, where whole numbers would give 0.
        if (!isOver)
            Put(card, new Bar(Tone.Leaf, 34) { Value = done / (float)all, Text = $"{done}/{all}" }.Around(wide / 2, 200, wide - 40, 34));
        if (isReady || isOver)
            Put(card, Badge.Check(25).Around(wide - 8, 10));
    }

    /// <summary>Nobody has to do them all.</summary>
    void AddHint()
    {
        // Fills the space to the right of today's three cards, the last of which ends at 896.
        Put(_walk, Icons.Image("victoria", 250).At(920, 196));
        Put(_walk, Bubble.Speech("Two a day are plenty.", 116, 28).At(1142, 240));
    }

    /// <param name="stage">At which lamp the next level is. 0: there is none.</param>
    void AddPerk(int place, int color, string icon, string text, string effect, int stage)
    {
        bool isLit = stage == 0;
        // Every second lantern hangs 44 lower. The card and the pill hang on the same x and y and
        // follow it.
        float x = 168 + place * 323.5f, y = 330 + (place % 2 == 0 ? 0 : 44);
        Put(_walk, Shape(new PaperLanternShape(Color.Hex(color), isLit)).Around(x, y, 256, 250));
        var picture = Put(_walk, Icons.Image(icon, 156).Around(x, y));
        // A perk that is still to come loses its colours here, and gets a pill below with the lamp
        // that brings it.
        if (!isLit)
            (picture.Material, picture.Color) = (Grey.Material, Color.White.Fade(.65f));
        var card = Put(_walk, Shape(new BlockShape(Palette.Card, 24, 7)).Around(x, y + 258, 258, 146));
        Put(card, Lettering.Plain(effect, 50, isLit ? Tone.Leaf.Ink : Palette.Mocha).Centred().Around(129, 46, 230, 54));
        Put(card, Lettering.Plain(text, 29, isLit ? Palette.Cocoa : Palette.Mocha).Centred(1.05f).Around(129, 102, 240, 44));
        if (!isLit)
            Put(_walk, new Pill(51, new Amount("riverLantern", $"{stage}", 32)).Around(x, y + 346));
    }

    /// <summary>What the golden row is for: its best award, and the ticket to it.</summary>
    void AddTicket(bool isOwned)
    {
        var card = Put(_window.Content, Shape(new BlockShape(Gold, 28, 8)).At(20, 376, 262, 404));
        Put(card, Lettering.Plain("The Golden Side", 32).Centred(), Anchor.Top, 0, -16, 240, 40);
        Put(card, Icons.Image("shipMoonlight", 224), Anchor.Top, 0, -50);
        Put(card, Icons.Image("seasonTicket", 132), Middle(Anchor.TopLeft), 66, -246).Object.Angles = new(0, 0, 8);
        Put(card, new Pill(48, new Amount("riverLantern", "19", 30)), Anchor.TopRight, -16, -224);
        // The price button gives way to a check mark and a few words once the ticket is bought.
        if (isOwned)
        {
            Put(card, Badge.Check(26), Middle(Anchor.TopLeft), 112, -204);
            Put(card, Lettering.Plain("It's yours!", 38, Tone.Honey.Ink).Centred(), Anchor.Bottom, 0, 42, 230, 50);
        }
        else
            Put(card, new BlockButton(Tone.Honey, "$4.99", 24) { FontSize = 42 }, Anchor.FillBottom, 0, 24, -32, 88);
    }

    void AddStage(int stage, int points, int all, string time)
    {
        // Sits 70 left of the middle to leave room for the pill with the time in the corner.
        var bar = Put(_walk, Shape(new BlockShape(Tone.Milk with { Face = Palette.Paper, Light = Palette.White }, 30, 6)), Anchor.Top, -70, -20, 720, 64);
        Put(bar, Icons.Image("riverLantern", 118), Middle(Anchor.Left), 26, 4);
        Put(bar, Lettering.Outlined($"{stage}", 44), Middle(Anchor.Left), 26, -12);
        Put(bar, new Bar(Tone.Honey, 42) { Value = points / (float)all, Text = $"{points}/{all}" }, Anchor.Left, 92, 3, 560, 42);
        Put(bar, Icons.Image("seasonPoint", 84), Middle(Anchor.Right), -38, 4);
        Put(_walk, new Pill(56, new TimeLabel(time, Palette.Cocoa, 30)), Anchor.TopRight, -24, -22);
    }

    /// <param name="free">State: 0 waits, 1 can be taken, 2 was taken.</param>
    void AddLamp(int stage, float x, Tone trim, bool isLit, (string Icon, string Count, int State) free, (string Icon, string Count, int State) gold)
    {
        // Around wants the centre, so half the height is added to the top: the lamp reaches from
        // 300 to 724 with its centre at 512.
        Put(_walk, Shape(new LampShape(trim, isLit)).Around(x, 300 + (Ground - 300) / 2, 110, Ground - 300));
        Put(_walk, Lettering.Outlined($"{stage}", 42, isLit ? Tone.Honey.Ink : Color.Hex(0x2F3A78)).Around(x, 380));
        // The golden award hangs above the lamp and always gets a lock; the free one lies over the
        // post. Note that free comes before gold in the parameters, although it is drawn below.
        AddAward(x, 200, Gold, gold, isLocked: true);
        AddAward(x, 556, Palette.Card, free, isLocked: false);
    }

    /// <summary>
    /// Shows one award in one of its three states: taken is pale with a check mark, ready has a
    /// button across the lower edge, and waiting has neither.
    /// </summary>
    void AddAward(float x, float y, Tone tone, (string Icon, string Count, int State) award, bool isLocked)
    {
        const float side = 156;
        var card = Put(_walk, Shape(new BlockShape(award.State == 2 ? Tone.Off : tone, 26, 7)).Around(x, y, side, side));
        // Without a count the picture grows from 122 to 158 and sits lower, in the space the
        // number would need.
        var picture = Put(card, Icons.Image(award.Icon, award.Count == "" ? 158 : 122), Anchor.Center, 0, award.Count == "" ? 6 : 14);
        if (award.State == 2)
            picture.Color = Color.White.Fade(.5f);
        if (award.Count != "")
            Put(card, Lettering.Outlined(award.Count, 32), Middle(Anchor.Bottom), 0, 32);
        if (isLocked)
            Put(card, Icons.Image("lock", 62), Middle(Anchor.TopRight), -12, -14);
        if (award.State == 2)
            Put(card, Badge.Check(24), Middle(Anchor.TopRight), -14, -14);
        if (award.State == 1)
            Put(card, new BlockButton(Tone.Leaf, "Take", 22) { FontSize = 32 }, Middle(Anchor.Bottom), 0, -26, 148, 66);
    }

    void AddWires()
    {
        // The positions of the six lamps, and a seventh at 1376. No lamp stands there, but it lets
        // the last wire run out beyond the right edge.
        float[] lamps = [-20, -20 + Step, -20 + 2 * Step, Next + 3 * Step, Next + 4 * Step, Next + 5 * Step, Next + 6 * Step];
        // Seven positions give six wires. Each leaves 54 free beside both lamps, so a common one
        // is 206 - 108 = 98 wide and the one across the wide gap 258. The first two are fully lit
        // and the last three dark. The third is lit to .58, close to the 35 of 60 points on the
        // bar, and should change along with them.
        for (int i = 0; i + 1 < lamps.Length; i++)
            Put(_walk, Shape(new GarlandShape(i < 2 ? 1 : i == 2 ? .58f : 0)).At(lamps[i] + 54, 340, lamps[i + 1] - lamps[i] - 108, i == 2 ? 34 : 20));
    }

    void AddWalker(Sprite victoria)
    {
        // The middle of the wide gap, between the last lit lamp at 392 and the next at 758, which
        // is 575.
        const float between = (-20 + 2 * Step + Next + 3 * Step) / 2;
        Put(_walk, new Figure(victoria, 440) { IsMirrored = true }.OnFoot(between + 14, 768));
        // The 25 are the points still missing on the bar that Awards adds, 60 - 35, and have to be
        // adjusted with it.
        Put(_walk, new Bubble(new Amount("seasonPoint", "25", 38)) { Padding = new(22, 16), TailLength = 24 }.Over(between, 330));
    }
}
