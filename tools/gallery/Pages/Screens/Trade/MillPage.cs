/*
 * Builds the feed mill's panel from fixed sample values. The constructor adds the counters and a
 * bottom panel, then passes the panel's content to three static methods that fill it from left to
 * right: crops, sack, shelf. Create puts the page over the land and then marks the mill as chosen.
 * The chosen crop and the grains in the sack are set in two places and have to agree.
 */
namespace Corvane.Gallery;

/// <summary>The panel of a mill: crops go in at the left, a sack fills in the middle, and the full ones wait on the shelf.</summary>
public sealed class MillPage : ScreenPage
{
    MillPage()
    {
        AddCounters();
        var panel = new BottomPanel("Feed Mill") { Rect = { Size = new(1700, 424) } };
        Screen.Add(panel);
        AddCrops(panel.Content);
        AddSack(panel.Content);
        AddShelf(panel.Content);
    }

    [Template("Gallery/Screens: Trade/Feed mill")]
    public static async Task<MillPage> Create()
    {
        var page = await Over(LandPage.Look(14.4f, 5.9f, 11), new MillPage());
        // Comes after Over, once the page is joined to the land it was given.
        page.Choose("feedMill");
        return page;
    }

    static void AddCrops(Panel paper)
    {
        (string Good, string Count, int Points)[] crops = [("wheat", "24", 2), ("corn", "11", 3), ("grass", "6", 6)];
        for (int i = 0; i < crops.Length; i++)
        {
            // Corn is the chosen one. Its 3 points are the three outlined grains in AddSack, so
            // choosing another crop means changing soon there as well.
            var tile = new ItemTile(crops[i].Good, 168, 200) { Count = crops[i].Count, IsChosen = i == 1 };
            tile.Picture.Rect.Size = new(128);
            tile.Picture.Rect.Position = new(0, 26);
            // The points go beside the picture, into its parent, and not into the tile itself. The
            // tile must therefore have put its picture into a parent by now, or this fails on
            // null.
            tile.Picture.Object.Parent!.AddChild(Points(crops[i].Points).Around(84, 168));
            paper.Add(tile.At(26 + i * 184, 42, 168, 200));
        }
        // 294 is the middle of the three tiles, which reach from 26 to 26 + 2 * 184 + 168 = 562.
        paper.Add(new MultiplierSelector(1, 2, 3) { Rect = { Size = new(232, 56) } }.Around(294, 306, 232, 56));
    }

    /// <summary>How much of a sack one load is.</summary>
    static Panel Points(int count)
    {
        var dots = new Panel { With = [new Row { Gap = 5, Align = new(.5f) }] };
        for (int i = 0; i < count; i++)
            dots.Add(new Panel { With = [new ShapeImage { Shape = new PlateShape(Tone.Honey.Face, 8) { Line = (Tone.Honey.Lip, 2) } }], Rect = { Size = new(17) } });
        return dots;
    }

    /// <summary>Each crop brings as many grains as its card shows; twelve of them are a sack.</summary>
    static void AddSack(Panel paper)
    {
        // Grains 0 to 7 are in the sack, 8 to 10 are what the chosen corn would add (8 + 3 = 11),
        // and 11 stays empty. The "8/12" below is written out and doesn't follow these numbers.
        const int capacity = 12, columns = 4, full = 8, soon = 11;
        const float grain = 54, gap = 10;
        var well = Shape(WellShape.Butter with { Radius = 30 }).At(598, 26, 470, 342);
        var tray = Shape(new BlockShape(Palette.Wood, 24, 8)).At(20, 20, columns * (grain + gap) + gap + 10, 3 * (grain + gap) + gap + 16);
        for (int i = 0; i < capacity; i++)
        {
            var shape = i < full ? new PlateShape(Tone.Honey.Face, grain / 2) { Line = (Tone.Honey.Lip, 4), HasShadow = true }
                : i < soon ? new PlateShape(Color.Hex(0xFFE9AE), grain / 2) { Line = (Tone.Leaf.Face, 6) }
                : new PlateShape(Palette.Wood.Lip, grain / 2);
            // The row is turned over so that the sack fills from the bottom: grain 0 lies in row 2
            // at the lower left, grain 8 in row 0 at the top, and grain 11 at the upper right.
            tray.Add(new ShapeImage { Shape = shape }.At(gap + 5 + i % columns * (grain + gap), gap + 4 + (2 - i / columns) * (grain + gap), grain, grain));
        }
        well.Add(tray, new Glyph("next", 44) { Color = Palette.Crust }.Around(320, 128), Icons.Image("feed", 136).Around(402, 116), Lettering.Plain("8/12", 30, Palette.Mocha).Around(402, 202));
        well.Add(new BlockButton(Tone.Leaf, "Pour in") { FontSize = 38 }.At(20, 246, 430, 82));
        paper.Add(well);
    }

    static void AddShelf(Panel paper)
    {
        const float width = 546, place = width / 4;
        var shelf = Shape(new WellShape(Color.Hex(0xF4DDB2), Palette.Biscuit, 30)).At(1096, 26, width, 342);
        shelf.Add(Lettering.Plain("For cows and hens", 30, Palette.Mocha).Around(width / 2, 44));
        shelf.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 10, 9) }.At(-8, 262, width + 16, 36));
        for (int i = 0; i < 4; i++)
        {
            // The middle of one of four equal places of 136.5: 68.25, 204.75, 341.25 and 477.75.
            float middle = (i + .5f) * place;
            // The last two places are free and get only a flat mark where a sack would stand.
            if (i > 1)
            {
                shelf.Add(new ShapeImage { Shape = new PlateShape(Palette.Crust.Fade(.45f), 8) }.Around(middle, 254, 90, 16));
                continue;
            }
            shelf.Add(Icons.Image("feed", 156).Around(middle, 190), new Badge("4", Tone.Leaf, 24).Around(middle + 46, 122));
        }
        paper.Add(shelf);
    }
}
