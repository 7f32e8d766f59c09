/*
 * Builds the backpack screen: a bag with eight pockets in two rows, a tooltip for one of them, and
 * a traveller beside it. The constructor fills the bag before adding it to the Screen, then adds
 * the tooltip over it. Create awaits the camp behind and adds the figure last. Pockets are placed
 * within the bag, but the tooltip is placed on the Screen, so moving the bag leaves the tooltip
 * behind.
 */
namespace Corvane.Gallery;

/// <summary>What a traveller carries: it looks out of the pockets of the backpack.</summary>
public sealed class BackpackPage : UpriverPage
{
    const float Width = 1180, Height = 790, Pocket = 244, Column = 268, Row = 350;

    BackpackPage()
    {
        Veil();
        AddExpeditionHud(hasButtons: false, hasTime: false);
        var bag = Shape(new BackpackShape(Tone.Berry, BackpackShape.Layer.Bag));
        (string Icon, string Count)[] things = [("driftwood", "21"), ("slate", "14"), ("resin", "9"), ("rope", "5"), ("butterLamp", "3"), ("riverGlass", "6"), ("lens", "2"), ("lostThing", "1")];
        for (int i = 0; i < things.Length; i++)
            AddPocket(bag, 66 + i % 4 * Column, 66 + i / 4 * Row, things[i].Icon, things[i].Count);
        Screen.Add(bag.At(96, 206, Width, Height), new TitleBoard("Backpack", 52, 400).Around(96 + Width / 2, 210), RoundButton.Close(() => { }).At(96 + Width - 60, 190));
        AddTooltip();
    }

    [Template("Gallery/Screens: Travels/Backpack")]
    public static async Task<BackpackPage> Create()
    {
        var page = new BackpackPage();
        await page.AddCamp();
        page.Screen.Add(new Figure(await LoadFigure("jeff"), 620).OnFoot(1640, 1060));
        return page;
    }

    static void AddPocket(Panel bag, float x, float y, string icon, string count)
    {
        // It is dark behind the hem.
        bag.Add(Shape(new PlateShape(Tone.Berry.Lip.Fade(.55f), 60)).At(x + 12, y + 30, Pocket - 24, 170), Icons.Image(icon, 214).Around(x + Pocket / 2, y + 96));
        // Has to come after the picture: it begins at y + 138 while the picture reaches to about y
        // + 203, so the thing's lower part is hidden and it seems to sit inside. The count comes
        // last, to lie on the pocket.
        bag.Add(Shape(new BackpackShape(Tone.Berry, BackpackShape.Layer.Pocket)).At(x, y + 138, Pocket, 172));
        bag.Add(new Pill(58, Lettering.Plain(count, 38)).Around(x + Pocket / 2, y + 232));
    }

    /// <summary>The rope was clicked.</summary>
    void AddTooltip()
    {
        var words = Lettering.Sentence("It used to hold fish. Now it holds bridges.", 32);
        // Limits the sentence to 380 before the bubble is made around it.
        words.FitWidth(380);
        // Points at the rope, the fourth pocket, whose right edge is at 96 + 66 + 804 + 244 =
        // 1210: the bubble begins at 1262 and its tail of 46 reaches left to 1216.
        Screen.Add(new Bubble(Lettering.Plain("Rope", 40), words) { TailFrom = new(0, .5f), TailLength = 46, Padding = new(34, 24) }.At(1262, 246));
    }
}
