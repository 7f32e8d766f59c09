namespace Corvane.Play;

/// <summary>Controls the gallery, which shows parts of the game, with the mouse and the keyboard.</summary>
/// <remarks>The page for input writes to its log what it receives, and where its controls are.</remarks>
public sealed class GalleryTests
{
    [Fact]
    public void ButtonCountsEveryFastClickAndWorksAfterResizing()
    {
        using var window = OpenInputPage();
        var button = window.WaitForPosition("button");
        // Each click is shorter than a frame, and several of them come within a millisecond.
        window.Control("mousemove", $"{button.X}", $"{button.Y}", "click", "--repeat", "20", "--delay", "0", "1");
        window.WaitFor("clicks 20");

        window.Control("search", "--name", "allery", "windowsize", "--sync", "900", "600");
        button = window.WaitForPosition("button");
        Assert.Equal("900 600", window.WaitFor("window "));
        window.Click(button);
        // The page has kept its count, and counted none of the first 20 clicks twice.
        Assert.Equal("21", window.WaitFor("clicks "));
    }

    [Fact]
    public void FieldReceivesDragsAndWheel()
    {
        using var window = OpenInputPage();
        var field = window.WaitForPosition("field");
        // Unlike in PlayedWindow.Drag, the first movement follows the press without a pause.
        window.Control(
            "mousemove", $"{field.X}", $"{field.Y}", "mousedown", "1",
            "mousemove_relative", "30", "10", "sleep", "0.1", "mousemove_relative", "50", "20", "mouseup", "1");
        Assert.Equal("80 30", window.WaitFor("drag ends after "));

        const string WheelUp = "4";
        window.Control("click", WheelUp);
        window.WaitFor("wheel 1");
    }

    [Fact]
    public void TextFieldReceivesLettersOfTwoLanguages()
    {
        using var window = OpenInputPage();
        window.Click(window.WaitForPosition("text"));
        // The text field accepts letters only from the next frame on.
        window.WaitForFrame();
        window.UseKeyboard("us,ru");
        window.Control("type", "Пшеница, bread");
        window.WaitFor("text Пшеница, bread");
        window.Save("gallery-input");
    }

    [Fact]
    public void GalleryPagesCanBeSearchedAndOpened()
    {
        using var window = new PlayedWindow("Gallery");
        string first = window.WaitFor("page ");
        window.PressKey("Down");
        Assert.NotEqual(first, window.WaitFor("page "));
        var searchField = (120, 30);
        window.Click(searchField);
        window.WaitForFrame();
        window.Control("type", "overV");
        window.PressKey("Return");
        // On a slow computer, the arrow key may repeat itself, so that other pages open first.
        window.WaitFor("page Gallery/UI kit/Overview");
        window.Save("gallery");
    }

    static PlayedWindow OpenInputPage() => new("Gallery", "Controls/Input");
}
