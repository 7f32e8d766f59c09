/*
 * Shows the day's quest with three of five orders done. Build opens the page with the figure it
 * needs, and Fill veils the town, puts up the popup and has AddBasket and AddPrize fill it from
 * above and from below. The person is added last and stands in front of the popup's left side.
 */
namespace Corvane.Gallery;

/// <summary>The quest of the day: with every order that goes out, one more thing lies in the basket.</summary>
public sealed class DailyQuestPage : StoryPage
{
    /// <summary>To the right of the one who gives it.</summary>
    const float Center = 92;

    DailyQuestPage() : base(3, 3, 13)
    {
    }

    /// <summary>
    /// The name given to Open is the one Fill asks Person for; change both together.
    /// </summary>
    [Template("Gallery/Screens: Story/Daily quest")]
    public static Task<DailyQuestPage> Build() => Open(new DailyQuestPage(), "jeff");

    protected override void Fill()
    {
        Veil();
        var popup = new Popup("Today's Basket", 1180, 800) { Closing = () => { } };
        Put(popup, Anchor.Center, 150, -16);
        AddBasket(popup.Content);
        AddPrize(popup.Content);
        Screen.Add(Person("jeff", 960, isMirrored: true).OnFoot(420, 1120));
    }

    static void AddBasket(Panel paper)
    {
        Put(paper, Lettering.Plain("Complete 5 orders", 36), Anchor.Top, Center, -62);
        const float width = 800, step = 150;
        // An empty name stands for an order still to come and gets a dashed plate with its number.
        // The \"3/5\" on the basket and the 5 in the heading are written out, so they have to
        // follow this list by hand.
        string[] goods = ["bread", "milk", "strawberryJam", "", ""];
        var shelf = Put(paper, new Panel(), Anchor.Top, Center, -120, width, 330);
        for (int i = 0; i < goods.Length; i++)
        {
            var at = Middle(Anchor.TopLeft);
            // Counts from the middle one, i = 2, at 400: the five land on 100, 250, 400, 550 and
            // 700 of the 800.
            float x = width / 2 + (i - 2) * step;
            if (goods[i] != "")
            {
                Put(shelf, Icons.Image(goods[i], 182), at, x, -84);
                Put(shelf, Badge.Check(21), at, x + 56, -26);
                continue;
            }
            var free = Put(shelf, Shape(new PlateShape(Palette.Butter, 58) { Line = (Palette.Crust, 4), IsDashed = true }), at, x, -84, 118, 118);
            Put(free, Lettering.Plain($"{i + 1}", 46, Palette.Crust), Anchor.Center, 0, 12);
        }
        // Comes after the goods so as to cover their feet: the basket begins 330 - 188 = 142 down,
        // while a picture of 182 around 84 reaches to 175.
        var basket = Put(shelf, new ShapeImage { Shape = new BasketShape(Tone.Berry.Face) }, Anchor.Bottom, 0, 0, width, 188);
        Put(basket, new TitleBoard("3/5", 46, 210), Anchor.Center, 0, -32);
    }

    static void AddPrize(Panel paper)
    {
        var prize = Put(paper, Shape(WellShape.Butter with { Radius = 28 }), Anchor.Bottom, Center, 166, 800, 124);
        Put(prize, new Panel { With = [new Row { Gap = 64, Align = new(.5f) }], Children = [new Amount("exp", "498", 44), new Amount("money", "120", 44), new Amount("cash", "1", 44)] }, Anchor.Center, 0, 0, 780, 100);
        // Can't be pressed, since two orders are still missing. Its top is at 30 + 112 = 142,
        // which leaves 24 to the prize above it.
        Put(paper, new BlockButton(Tone.Leaf, "Collect", 30) { FontSize = 42, Interactable = false }, Anchor.Bottom, Center, 30, 440, 112);
    }
}
