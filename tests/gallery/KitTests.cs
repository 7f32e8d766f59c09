using System.Text.RegularExpressions;
using Engine.Testing;

namespace Corvane.Gallery.Tests;

public sealed class KitTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(640, 360), TemplateAssemblies = [typeof(Page).Assembly] });

    public KitTests() => _app.Await(Content.LoadAsync());

    public void Dispose() => _app.Dispose();

    [Fact]
    public void PressedButtonMovesDownAndComesBack()
    {
        int clicks = 0;
        var button = new BlockButton(Tone.Leaf, "Go") { Clicked = () => clicks++ };
        button.Rect.Size = new(200, 80);
        App.Scenes.Create("Test").Add(new Canvas { Children = [button] });
        _app.Frames();
        float Height() => button.Object.GetBelow<Label>()!.Object.WorldPosition.Y;

        float rest = Height();
        _app.Press(_app.Center(button.Rect));
        _app.Advance(.1f);
        Assert.Equal(rest - 6, Height(), 1);
        _app.Release();
        _app.Advance(.3f);
        Assert.Equal((rest, 1), (Height(), clicks));

        // Even a click that lasts only one frame visibly presses the button down.
        _app.Click(button.Rect);
        float lowest = rest;
        for (int i = 0; i < 10; i++)
        {
            _app.Frames();
            lowest = MathF.Min(lowest, Height());
        }
        Assert.InRange(lowest, rest - 6, rest - 4);
    }

    /// <summary>The text field is on a page that scrolls. A drag that begins in the text must select text and not scroll the page.</summary>
    [Fact]
    public void MouseMovesTheCaretAndSelectsText()
    {
        var field = new TextField("Name") { Text = "Riverside" };
        var scroll = new ScrollView { Vertical = true, Horizontal = true, Content = field.Rect, Rect = { Size = new(400, 200) }, With = [new TouchArea()] };
        App.Scenes.Create("Test").Add(new Canvas { Children = [scroll] });
        _app.Frames(2);
        Vector2 left = field.Rect.ScreenAt(.06f, .5f), right = field.Rect.ScreenAt(.9f, .5f);
        _app.Click(left);
        _app.Type("New ");
        Assert.Equal("New Riverside", field.Text);
        _app.Drag(4, right, left);
        _app.Type("Lake");
        Assert.Equal("Lake", field.Text);
        // A double click selects the whole text.
        _app.Advance(1);
        _app.Click(left);
        _app.Click(left);
        _app.Type("Hill");
        Assert.Equal("Hill", field.Text);
    }

    /// <summary>A button fits long texts with smaller letters, without its glyph, or in two lines. Only single words get smaller than size 24.</summary>
    /// <param name="text">The text of the button.</param>
    /// <param name="shrinks">Whether the letters are smaller than usual.</param>
    /// <param name="hasGlyph">Whether the button still shows its glyph.</param>
    /// <param name="lines">The number of lines.</param>
    [Theory]
    [InlineData("Remove", false, true, 1)]
    [InlineData("Entfernen lassen", true, true, 1)]
    [InlineData("Wirklich entfernen", true, false, 1)]
    [InlineData("Unwiderruflich entfernen", true, false, 2)]
    [InlineData("Anwenderverwaltungen", true, false, 1)]
    public void LongTextsFitTheirButton(string text, bool shrinks, bool hasGlyph, int lines)
    {
        var button = new BlockButton(Tone.Berry, text) { Glyph = "delete" };
        button.Rect.Size = new(300, 90);
        App.Scenes.Create("Test").Add(new Canvas { Children = [button] });
        _app.Frames(2);
        var label = button.Object.GetBelow<Label>()!;
        Assert.InRange(label.FontSize, text.Contains(' ') ? 24 : 20, 34);
        Assert.Equal((shrinks, hasGlyph, lines), (label.FontSize < 34, button.Object.GetBelow<Glyph>() != null, label.LineCount));
    }

    /// <summary>The button that ends a factory's production immediately is small. In tutorials it is free, and the Russian word for that is long.</summary>
    [Theory]
    [InlineData("Free", true), InlineData("Бесплатно", false)]
    public void WordInsteadOfAPriceStaysLegible(string price, bool hasGlyph)
    {
        var button = new BlockButton(Tone.Plum) { Glyph = "speedUp", FontSize = 30, Price = price };
        button.Rect.Size = new(174, 64);
        App.Scenes.Create("Test").Add(new Canvas { Children = [button] });
        _app.Frames(2);
        Assert.InRange(button.Object.GetBelow<Label>()!.FontSize, 24, 30);
        Assert.Equal(hasGlyph, button.Object.GetBelow<Glyph>() != null);
    }

    /// <summary>The last column lists the pictures, symbols and labels of each part. Red numbers are in brackets.</summary>
    [Fact]
    public void PartsShowTheirPicturesSymbolsAndTexts()
    {
        (string Name, UIComponent Part, string Shown)[] parts =
        [
            ("need without enough items", Show(new Need("bread"), need => need.Show(4, 5)), "bread [4]/5"),
            ("need with just enough items", Show(new Need("bread"), need => need.Show(5, 5)), "bread 5/5 check"),
            ("need that lacks two items", Show(new Need("bread"), need => need.ShowMissing(2)), "bread [2]"),
            ("need that lacks nothing", Show(new Need("bread"), need => need.ShowMissing(0)), "bread check"),
            ("crate with goods", Show(new Crate("bread"), crate => crate.ShowAmount(2)), "bread 2"),
            ("crate that needs goods", Show(new Crate("bread"), crate => crate.ShowNeed(2, 3)), "bread [2]/3"),
            ("empty crate", Show(new Crate("bread"), crate => crate.ShowAmount(0)), ""),
            ("closed crate", Show(new Crate("bread"), crate => crate.Close()), "bread check"),
            ("tile of an item", new ItemTile("bread") { Time = "5m", Count = "3" }, "bread clock 5m 3"),
            ("tile of an item that has run out", new ItemTile("bread") { Count = "0", HasPlus = true }, "bread add"),
            ("tile of a locked item", new ItemTile("bread") { Time = "5m", Count = "0", HasPlus = true, Lock = "Level 9" }, "bread lock Level 9"),
            ("counter", new Counter("cash") { Text = "12" }, "12 cash"),
            ("counter of a full storage", new Counter("bread") { Text = "50", Limit = "/50", Level = 1, HasPlus = true }, "[50] /50 bread ! add"),
            ("counter that should be full", new Counter("bread") { Text = "50", IsBestFull = true, Level = 1 }, "50 bread"),
            ("pin that can be clicked", new Pin("bread"), "bread check"),
            ("pin that waits", Show(new Pin("bread"), pin => pin.SetReady(false)), "bread"),
            ("button with a price", new BlockButton(Tone.Leaf, "Buy") { Icon = "cash", Price = "5" }, "Buy cash 5"),
            ("button with a price that is too high", new BlockButton(Tone.Leaf) { Icon = "cash", Price = "5", IsTooExpensive = true }, "cash [5]"),
            ("popup", new Popup("Barn", 400, 300), "Barn"),
            ("popup that can be closed", new Popup("Barn", 400, 300) { Closing = () => { } }, "Barn close"),
        ];
        var scene = App.Scenes.Create("Test");
        foreach (var (_, part, _) in parts)
            scene.Add(new Canvas { Children = [part] });
        _app.Frames();
        Assert.All(parts, row => Assert.Equal(
            $"{row.Name}: {row.Shown}",
            $"{row.Name}: {string.Join(' ', row.Part.Object.AllBelow<Graphic>().ToArray().Select(Describe).Where(text => text != ""))}"));

        static string Describe(Graphic graphic) => graphic switch
        {
            Label label when label.Color == Tone.Berry.Lip => $"[{label.Text}]",
            Label label => Regex.Replace(label.Text, "<color=.*?>(.*?)</color>", "[$1]"),
            Glyph glyph => glyph.Name,
            Image { Sprite: { } sprite } => sprite.Name,
            _ => "",
        };
    }

    static T Show<T>(T part, Action<T> show)
    {
        show(part);
        return part;
    }

    /// <summary>The second click of a double click would pay again, or answer the question that the first one has opened.</summary>
    [Fact]
    public void PricesAndCrossesIgnoreDoubleClicks()
    {
        int bought = 0, closed = 0;
        BlockButton price = new(Tone.Leaf) { Price = "5", Clicked = () => bought++, Rect = { Size = new(200, 80) } };
        var cross = RoundButton.Close(() => closed++);
        cross.Rect.Position = new(200, 0);
        App.Scenes.Create("Test").Add(new Canvas { Children = [price, cross] });
        foreach (var button in (UIComponent[])[price, cross])
            for (int i = 0; i < 2; i++)
                _app.Click(button.Rect);
        Assert.Equal((1, 1), (bought, closed));
    }

    [Fact]
    public void SwitchReportsEachClick()
    {
        var told = new List<bool>();
        var view = new Switch { Changed = told.Add };
        App.Scenes.Create("Test").Add(new Canvas { Children = [view] });
        _app.Click(view.Rect);
        _app.Click(view.Rect);
        Assert.Equal([true, false], told);
    }

    /// <summary>Screens set their switches before they open. Such a switch must look like one that the player has clicked.</summary>
    [Fact]
    public void SwitchThatIsOnBeforeItAppearsLooksOn()
    {
        Switch clicked = new(), isOn = new() { IsOn = true, Rect = { Position = new(200, 0) } };
        App.Scenes.Create("Test").Add(new Canvas { Children = [clicked, isOn] });
        Assert.NotEqual(Look(clicked), Look(isOn));
        _app.Click(clicked.Rect);
        _app.Advance(1);
        Assert.Equal(Look(clicked), Look(isOn));

        static IEnumerable<(DrawnShape?, Vector2)> Look(Switch view) =>
            view.Object.AllBelow<ShapeImage>().ToArray().Select(part => (part.Shape, part.Rect.Shift));
    }

    /// <summary>Without an action of its own, the plus button does the same as the counter.</summary>
    [Fact]
    public void CounterAndItsPlusButtonCanBeClicked()
    {
        var calls = new List<string>();
        var counter = new Counter("cash") { HasPlus = true, Clicked = () => calls.Add("counter") };
        App.Scenes.Create("Test").Add(new Canvas { Children = [counter] });
        var plus = counter.Object.GetBelow<RoundButton>()!;
        _app.Click(plus.Rect);
        counter.PlusClicked = () => calls.Add("plus");
        _app.Click(plus.Rect);
        _app.Click(counter.Rect);
        Assert.Equal(["counter", "plus", "counter"], calls);
    }

    [Fact]
    public void GalleryPageWorksInWindowsOfAnySize()
    {
        _app.Await(App.Scenes.LoadAsync("Gallery/UI kit/Overview"));
        foreach (var (width, height) in new[] { (300, 200), (1920, 600), (320, 700) })
        {
            _app.Resize(width, height);
            _app.Frames(2);
        }
        _app.Minimise();
        _app.Frames(2);
        _app.Restore();
        _app.Frames(2);
    }

    /// <summary>A click on a price opens the popup above the shop, and the popup's cross closes it.</summary>
    [Fact]
    public void PopupOpensOnAPriceAndClosesWithItsCross()
    {
        var page = _app.Await(App.Scenes.LoadAsync("Gallery/UI kit/Windows")).Get<WindowPage>()!;
        var popup = page.Object.GetBelow<Popup>(inactive: true)!;
        _app.Frames();
        Assert.False(popup.Object.IsLive);
        _app.Click(page.Object.GetBelow<StallWindow>()!.Content.Object.GetBelow<BlockButton>()!.Rect);
        _app.Advance(.5f);
        Assert.True(popup.Object.IsLive);
        _app.Save(_app.Screenshot(), "popup");
        _app.Click(popup.Object.GetBelow<RoundButton>()!.Rect);
        _app.Advance(.5f);
        Assert.False(popup.Object.IsLive);
    }

    /// <summary>Checks a page of about 300 objects, on which nothing changes.</summary>
    [Fact]
    public void UnchangedPageNeedsNoMemoryAndNoLayout()
    {
        _app.Resize(1280, 720);
        _app.Await(App.Scenes.LoadAsync("Gallery/UI kit/Overview"));
        _app.Frames(60);
        Assert.Equal((0, 0), (_app.LastFrame.AllocatedBytes, _app.LastFrame.LayoutPasses));
        Assert.InRange(_app.LastFrame.Draws, 1, 250);
    }
}
