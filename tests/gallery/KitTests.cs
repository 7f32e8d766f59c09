/*
 * Checks what parts of the UI kit display and how they react to mouse and keyboard. xUnit creates
 * a new instance of the class for each test, so each test starts an app of its own and disposes of
 * it at the end. The display tests pass tables of parts to AssertContents, which shows them and
 * turns the graphics below each part into a line of text. The other tests show a part, send input
 * through the app and then compare texts, recorded calls or drawn shapes.
 */
using System.Text.RegularExpressions;
using Engine.Testing;

namespace Corvane.Gallery.Tests;

public sealed class KitTests : IDisposable
{
    readonly TestApp _app = KitApp.Start();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void NeedsAndCratesShowWhatIsMissing() => AssertContents(
        ("need without enough items", With(new Need("bread"), need => need.Show(4, 5)), "bread [4]/5"),
        ("need with just enough items", With(new Need("bread"), need => need.Show(5, 5)), "bread 5/5 check"),
        ("need that lacks two items", With(new Need("bread"), need => need.ShowMissing(2)), "bread [2]"),
        ("need that lacks nothing", With(new Need("bread"), need => need.ShowMissing(0)), "bread check"),
        ("crate with goods", With(new Crate("bread"), crate => crate.ShowAmount(2)), "bread 2"),
        ("crate that needs goods", With(new Crate("bread"), crate => crate.ShowNeed(2, 3)), "bread [2]/3"),
        ("empty crate", With(new Crate("bread"), crate => crate.ShowAmount(0)), ""),
        ("closed crate", With(new Crate("bread"), crate => crate.Close()), "bread check"));

    [Fact]
    public void TilesCountersAndPinsShowTheirState() => AssertContents(
        ("tile of an item", new ItemTile("bread") { Time = "5m", Count = "3" }, "bread clock 5m 3"),
        ("tile of an item that has run out", new ItemTile("bread") { Count = "0", HasPlus = true }, "bread add"),
        ("tile of a locked item", new ItemTile("bread") { Time = "5m", Count = "0", HasPlus = true, Lock = "Level 9" }, "bread lock Level 9"),
        ("counter", new Counter("cash") { Text = "12" }, "12 cash"),
        ("counter of a full storage", new Counter("bread") { Text = "50", Limit = "/50", Level = 1, HasPlus = true }, "[50] /50 bread ! add"),
        ("counter that should be full", new Counter("bread") { Text = "50", IsBestFull = true, Level = 1 }, "50 bread"),
        ("pin that can be clicked", new Pin("bread"), "bread check"),
        ("pin that waits", With(new Pin("bread"), pin => pin.SetReady(false)), "bread"));

    [Fact]
    public void ButtonsAndPopupsShowPricesTitlesAndCrosses() => AssertContents(
        ("button with a price", new BlockButton(Tone.Leaf, "Buy") { Icon = "cash", Price = "5" }, "Buy cash 5"),
        ("button with a price that is too high", new BlockButton(Tone.Leaf) { Icon = "cash", Price = "5", IsTooExpensive = true }, "cash [5]"),
        ("popup", new Popup("Barn", 400, 300), "Barn"),
        ("popup that can be closed", new Popup("Barn", 400, 300) { Closing = () => { } }, "Barn close"));

    /// <summary>Checks which pictures, symbols and texts parts of the UI kit consist of.</summary>
    /// <param name="rows">The name of each part for the error message, the part, and its contents, separated by spaces. Red numbers are in brackets.</param>
    void AssertContents(params (string Name, UIComponent Part, string Contents)[] rows)
    {
        // Each part gets a canvas of its own.
        foreach (var row in rows)
            KitApp.Show(row.Part);
        _app.Frames();
        // Goes through all rows even if one fails, so that a single run reports each wrong part.
        Assert.All(rows, row =>
        {
            // Graphics without a name or text become empty strings and are dropped, which is why
            // an empty crate has the contents "".
            var contents = row.Part.Object.AllBelow<Graphic>().ToArray().Select(Describe).Where(text => text != "");
            Assert.Equal($"{row.Name}: {row.Contents}", $"{row.Name}: {string.Join(' ', contents)}");
        });

        // The first case must stay above the general one for labels. It puts a label that is red
        // as a whole in brackets, such as "[50]". In other labels only the coloured part gets
        // them: "<color=#FF0000>4</color>/5" becomes "[4]/5".
        static string Describe(Graphic graphic) => graphic switch
        {
            Label label when label.Color == Tone.Berry.Lip => $"[{label.Text}]",
            Label label => Regex.Replace(label.Text, "<color=.*?>(.*?)</color>", "[$1]"),
            Glyph glyph => glyph.Name,
            Image { Sprite: { } sprite } => sprite.Name,
            _ => "",
        };
    }

    /// <summary>Returns a part after a change.</summary>
    static T With<T>(T part, Action<T> change)
    {
        // Runs while the table of rows is built, so the part gets its state before it is in a
        // scene.
        change(part);
        return part;
    }

    /// <summary>The text field is on a page that scrolls. A drag that begins in the text must select text and not scroll the page.</summary>
    [Fact]
    public void MouseMovesTheCaretAndSelectsText()
    {
        var field = new TextField("Name") { Text = "Riverside" };
        // The view scrolls in both directions, so the horizontal drag below could move the page if
        // the field didn't take it.
        var scroll = new ScrollView { Vertical = true, Horizontal = true, Content = field.Rect, Rect = { Size = new(400, 200) }, With = [new TouchArea()] };
        KitApp.Show(scroll);
        _app.Frames(2);
        Vector2 left = field.Rect.ScreenAt(.06f, .5f), right = field.Rect.ScreenAt(.9f, .5f);
        _app.Click(left);
        _app.Type("New ");
        Assert.Equal("New Riverside", field.Text);
        // Dragging back from behind the last letter to the first one selects everything, so the
        // typed word replaces the text instead of being inserted.
        _app.Drag(4, right, left);
        _app.Type("Lake");
        Assert.Equal("Lake", field.Text);
        // A double click selects the whole text.
        _app.Advance(1);
        _app.Click(left);
        _app.Click(left);
        _app.Type("Hill");
        // Without a selection the word would be inserted at the caret, and the text would be
        // "HillLake".
        Assert.Equal("Hill", field.Text);
    }

    [Fact]
    public void SwitchReportsEachClick()
    {
        var told = new List<bool>();
        var view = new Switch { Changed = told.Add };
        KitApp.Show(view);
        _app.Click(view.Rect);
        _app.Click(view.Rect);
        // The switch starts off, and each call passes on the state after the click.
        Assert.Equal([true, false], told);
    }

    /// <summary>Screens set their switches before they open. Such a switch must look like one that the player has clicked.</summary>
    [Fact]
    public void SwitchThatIsOnBeforeItAppearsLooksOn()
    {
        // The second switch is moved aside so that the click hits only the first one.
        Switch clicked = new(), isOn = new() { IsOn = true, Rect = { Position = new(200, 0) } };
        KitApp.Show(clicked, isOn);
        // The looks must differ at first, or their equality at the end would prove nothing.
        Assert.NotEqual(Look(clicked), Look(isOn));
        _app.Click(clicked.Rect);
        _app.Advance(1);
        Assert.Equal(Look(clicked), Look(isOn));

        // Compares the shape and shift of each part in order, so both the drawing and the place of
        // the parts count.
        static IEnumerable<(DrawnShape?, Vector2)> Look(Switch view) =>
            view.Object.AllBelow<ShapeImage>().ToArray().Select(part => (part.Shape, part.Rect.Shift));
    }

    /// <summary>Without an action of its own, the plus button does the same as the counter.</summary>
    [Fact]
    public void CounterAndItsPlusButtonCanBeClicked()
    {
        var calls = new List<string>();
        var counter = new Counter("cash") { HasPlus = true, Clicked = () => calls.Add("counter") };
        KitApp.Show(counter);
        var plus = counter.Object.GetBelow<RoundButton>()!;
        _app.Click(plus.Rect);
        // Set only after the counter has been shown and clicked, so an action that is assigned
        // late must work too.
        counter.PlusClicked = () => calls.Add("plus");
        _app.Click(plus.Rect);
        _app.Click(counter.Rect);
        // The second click adds only "plus": an action of the button's own replaces that of the
        // counter.
        Assert.Equal(["counter", "plus", "counter"], calls);
    }
}
