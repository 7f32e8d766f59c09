/*
 * Shows one quest in a popup, with the neighbour who asks standing at its left. Fill veils the
 * town, opens the popup and lets three methods fill the same paper: AddWish places the speech and
 * the picture, AddSteps the list below the speech, AddPrize the reward and the button at the foot.
 * They share no state but the column given by Left, Wide and Right, so a change of height in one
 * can run into the next.
 */
namespace Corvane.Gallery;

/// <summary>A neighbour asks for something: who, what, which steps, and what it brings.</summary>
public sealed class QuestPage : StoryPage
{
    /// <summary>
    /// Left keeps the column clear of the figure in front of the popup. Right is a distance from
    /// the right edge and therefore goes in with a minus.
    /// </summary>
    const float Left = 238, Wide = 520, Right = 30;

    QuestPage() : base(-13, .5f, 13)
    {
    }

    [Template("Gallery/Screens: Story/Quest")]
    public static Task<QuestPage> Build() => Open(new QuestPage(), "lisa");

    protected override void Fill()
    {
        Veil();
        var popup = new Popup("Paw Prints by the Porch", 1260, 760) { Closing = () => { } };
        Put(popup, Anchor.Center, 128, -18);
        AddWish(popup.Content);
        AddSteps(popup.Content);
        AddPrize(popup.Content);
        Screen.Add(Person("lisa", 1010).OnFoot(376, 1144));
    }

    /// <summary>What she says, and what it is all about, as large as it deserves.</summary>
    static void AddWish(Panel paper)
    {
        // The text is 72 narrower than the bubble, which is twice the side padding of 36 set
        // below.
        var words = Bubble.Speech("He can't sleep in my slippers for ever, dear. Let's build!", Wide - 72, 33);
        (words.Color, words.TailLength, words.Radius, words.Padding) = (Palette.Butter, 46, 34, new(36, 28));
        Put(paper, words, Anchor.TopLeft, Left, -72, Wide, 156);

        var stage = Put(paper, Shape(new WellShape(Color.Hex(0xE2F0CC), Color.Hex(0xC3DBA2), 34)), Anchor.TopRight, -Right, -72, 408, 462);
        var light = Icons.Image("fx-glow", 460);
        light.Color = Palette.White.Fade(.9f);
        Put(stage, light, Anchor.Center, 0, 0);
        Put(stage, Icons.Image("doghouse", 384), Anchor.Center, 10, 44);
        Put(stage, Icons.Image("dog", 196), Anchor.BottomLeft, 10, 14);
    }

    static void AddSteps(Panel paper)
    {
        (string Icon, string Text, int Have, int Need)[] steps = [("milk", "Collect 10 jugs of milk", 10, 10), ("hammer", "Build the doghouse", 0, 1)];
        // The speech ends at 72 + 156 = 228 and the steps begin at 250, each 88 high with a gap of
        // 10. There is room for two: a third would reach down to 534, while the prize begins 256
        // above the foot of a popup 760 high.
        for (int i = 0; i < steps.Length; i++)
        {
            var (icon, text, have, need) = steps[i];
            // More than needed counts as done too. 10 of 10 gives the green card with a check, 0
            // of 1 the plain card with \"0/1\".
            bool isDone = have >= need;
            var ink = isDone ? Tone.Leaf.Ink : Palette.Cocoa;
            var step = Put(paper, Shape(new BlockShape(isDone ? Palette.Card with { Face = Color.Hex(0xEAF3CF), Lip = Color.Hex(0xB9CF86) } : Palette.Card, 26, 6)), Anchor.TopLeft, Left, -250 - i * 98, Wide, 88);
            Put(step, Icons.Image(icon, 84), Anchor.Left, 12, 2);
            Put(step, Lettering.Plain(text, 29, ink), Anchor.Left, 108, 3);
            if (isDone)
                Put(step, Badge.Check(22), Anchor.Right, -18, 3);
            else
                Put(step, Lettering.Plain($"{have}/{need}", 30, Palette.Mocha), Anchor.Right, -22, 3);
        }
    }

    static void AddPrize(Panel paper)
    {
        var prize = Put(paper, Shape(WellShape.Butter with { Radius = 30 }), Anchor.BottomLeft, Left, 34, Wide, 222);
        Put(prize, Lettering.Plain("You get", 28, Palette.Mocha), Anchor.Top, 0, -18);
        (string Icon, string Amount)[] goods = [("money", "200"), ("storyPoints", "2")];
        for (int i = 0; i < goods.Length; i++)
        {
            // i * 2 - 1 gives -1 and 1, so the two goods stand 104 to either side of the middle.
            // This holds for exactly two: a third would be at 312, outside the half width of 260.
            Put(prize, Icons.Image(goods[i].Icon, 118), Anchor.Bottom, (i * 2 - 1) * 104, 54);
            Put(prize, Lettering.Plain(goods[i].Amount, 38), Anchor.Bottom, (i * 2 - 1) * 104, 10);
        }
        // As wide as the picture's stage and with the same distance from the right, so the two
        // line up.
        Put(paper, new BlockButton(Tone.Sky, "Show me", 32) { FontSize = 44 }, Anchor.BottomRight, -Right, 34, 408, 128);
    }
}
