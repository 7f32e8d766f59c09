using Engine.Testing;

namespace Corvane.Gallery.Tests;

public sealed class KitButtonTests : IDisposable
{
    readonly TestApp _app = KitApp.Start();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void PressedButtonMovesDownAndComesBack()
    {
        // How far a pressed button moves down, in units of the layout.
        const float depth = 6;
        int clicks = 0;
        var button = new BlockButton(Tone.Leaf, "Go") { Clicked = () => clicks++ };
        button.Rect.Size = new(200, 80);
        KitApp.Show(button);
        _app.Frames();
        float Height() => button.Object.GetBelow<Label>()!.Object.WorldPosition.Y;

        float rest = Height();
        _app.Press(_app.Center(button.Rect));
        _app.Advance(.1f);
        Assert.Equal(rest - depth, Height(), 1);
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
        Assert.InRange(lowest, rest - depth, rest - depth + 2);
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
        KitApp.Show(button);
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
        KitApp.Show(button);
        _app.Frames(2);
        Assert.InRange(button.Object.GetBelow<Label>()!.FontSize, 24, 30);
        Assert.Equal(hasGlyph, button.Object.GetBelow<Glyph>() != null);
    }

    /// <summary>The second click of a double click would pay again, or answer the question that the first one has opened.</summary>
    [Fact]
    public void PricesAndCrossesIgnoreDoubleClicks()
    {
        int bought = 0, closed = 0;
        BlockButton price = new(Tone.Leaf) { Price = "5", Clicked = () => bought++, Rect = { Size = new(200, 80) } };
        var cross = RoundButton.Close(() => closed++);
        cross.Rect.Position = new(200, 0);
        KitApp.Show(price, cross);
        foreach (var button in (UIComponent[])[price, cross])
            for (int i = 0; i < 2; i++)
                _app.Click(button.Rect);
        Assert.Equal((1, 1), (bought, closed));
    }
}
