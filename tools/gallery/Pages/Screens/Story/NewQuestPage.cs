/*
 * Shows the town in play with a note about a new quest on top. The constructor furnishes the land
 * with fields, animals and people, and Fill adds the usual counters, menu and three wishes before
 * AddNote lays the note over them. There is no veil, as the town stays in use while the note is
 * there.
 */
namespace Corvane.Gallery;

/// <summary>Something new to do drops in over the town, and goes by itself.</summary>
public sealed class NewQuestPage : StoryPage
{
    NewQuestPage() : base(5.5f, 3, 11,
        ("wheatField3", 2, 6, 0, ""), ("cornField3", 4, 6, 0, ""), ("carrotField3", 6, 6, 0, ""), ("strawberryField3", 2, 8, 0, ""), ("pumpkinField3", 4, 8, 0, ""), ("cabbageField2", 6, 8, 0, ""),
        ("sunflowerField3", 9, 6, 0, ""), ("lavenderField3", 11, 6, 0, ""), ("cow", 6.6f, 3.2f, 0, ""), ("cow", 7.7f, 3.3f, 0, ""), ("lisa", 4.6f, 4.5f, -40, "idle"), ("ted", -.6f, 4.6f, -20, "walk"), ("meylin", 7.6f, -1.4f, 0, "idle"),
        ("miniCar2", 10, -.1f, 0, ""), ("milkCans", 9.4f, 3.4f, 0, ""))
    {
    }

    /// <summary>
    /// Open needs no names here, since Fill asks for no large Person.
    /// </summary>
    [Template("Gallery/Screens: Story/New quest")]
    public static Task<NewQuestPage> Build() => Open(new NewQuestPage());

    protected override void Fill()
    {
        AddCounters();
        AddMenu();
        AddWish(0, "jeff", 0xF6C15E, isDone: true);
        AddWish(1, "william", 0xC9A3E4);
        AddWish(2, "lisa", 0x9FD3C9);
        AddNote();
    }

    /// <summary>A note on a pin, like the orders on their board.</summary>
    void AddNote()
    {
        var note = Put(Shape(new BlockShape(Palette.Card, 28, 8)), Anchor.Top, 20, -146, 720, 158);
        // Tilts the note and all that is put on it. The soup and the flag get angles of their own
        // on top of that: the soup's 6 comes out as 4.8, the flag's 3 as 1.8.
        note.Object.Angles = new(0, 0, -1.2f);
        Put(note, Face("lily", 0xF9C7D4, 78), Middle(Anchor.Left), 26, 2);
        Put(note, Lettering.Plain("Cook 10 pumpkin soups", 36), Anchor.TopLeft, 128, -26);
        Put(note, new Panel { With = [new Row { Gap = 24, Align = new(0, .5f) }], Children = [new Amount("storyPoints", "3"), new Amount("money", "2,200")] }, Anchor.BottomLeft, 126, 26, 360, 50);
        var soup = Put(note, Icons.Image("pumpkinSoup", 148), Anchor.Right, -16, 4);
        soup.Object.Angles = new(0, 0, 6);
        // The row fits itself to the word plus its padding, so the flag needs no size and grows
        // with a longer word. Its pivot is at half height and 6 above the note's upper edge, so it
        // straddles that edge.
        var flag = Put(note, new Panel { With = [new ShapeImage { Shape = new BlockShape(Tone.Berry, 16, 5) }, new Row { Padding = new(20, 6, 20, 10), FitsWidth = true, FitsHeight = true }], Children = [Lettering.Outlined("New!", 28, Tone.Berry.Ink)] }, Anchor.TopLeft with { Pivot = new(0, .5f) }, 122, 6);
        flag.Object.Angles = new(0, 0, 3);
    }
}
