namespace Corvane.Play;

public sealed class GalleryTests
{
    [Fact]
    public void GalleryReceivesClicksDragsWheelAndKeys()
    {
        using var window = new PlayedWindow("Gallery", "Controls/Input");
        var (button, field, text) = (window.WaitForPosition("button"), window.WaitForPosition("field"), window.WaitForPosition("text"));

        // The button must count every click, although each is shorter than a frame and several of them come within a millisecond.
        window.Control("mousemove", $"{button.X}", $"{button.Y}", "click", "--repeat", "20", "--delay", "0", "1");
        window.WaitFor("clicks 20");

        window.Control(
            "mousemove", $"{field.X}", $"{field.Y}", "mousedown", "1",
            "mousemove_relative", "30", "10", "sleep", "0.1", "mousemove_relative", "50", "20", "mouseup", "1");
        Assert.Equal("80 30", window.WaitFor("drag ends after "));
        window.Control("click", "4");
        window.WaitFor("wheel 1");

        window.Click(text);
        // The text field accepts letters only from the next frame on.
        window.WaitForFrame();
        window.UseKeyboard("us,ru");
        window.Control("type", "Пшеница, bread");
        window.WaitFor("text Пшеница, bread");
        window.Save("gallery-input");

        window.Control("search", "--name", "allery", "windowsize", "--sync", "900", "600");
        button = window.WaitForPosition("button");
        Assert.Equal("900 600", window.WaitFor("window "));
        window.Click(button);
        window.WaitFor("clicks 21");
    }

    [Fact]
    public void GalleryPagesCanBeSearchedAndOpened()
    {
        using var window = new PlayedWindow("Gallery");
        string first = window.WaitFor("page ");
        window.Control("key", "Down");
        Assert.NotEqual(first, window.WaitFor("page "));
        // This position is in the search field above the list.
        window.Click((120, 30));
        window.WaitForFrame();
        window.Control("type", "overV");
        window.Control("key", "Return");
        // On a slow computer, the arrow key may repeat itself, so that other pages open first.
        window.WaitFor("page Gallery/UI kit/Overview");
        window.Save("gallery");
    }
}
