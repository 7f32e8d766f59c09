/*
 * Shows an LText on a Stage and reads what arrives in its label. The helper Show starts from an
 * empty design, so the visible letters come only from the text that is passed in. Tests of
 * countdowns move the clock with Pass, while those of animations use Advance on the app. Disposing
 * the stage ends each test.
 */
using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests how texts of the UI are shown: countdowns, letters that appear one by one, and marks for developers.</summary>
public sealed class TextTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void CountdownRunsWhileItIsVisible()
    {
        var text = Show(new LTimeLeft(Timestamp.Now + new Duration(90)));
        Assert.Equal("01:30", text.label.Text);
        _stage.Pass(3);
        Assert.Equal("01:27", text.label.Text);

        // A hidden countdown keeps its old label while time goes on. When it is shown again, it is
        // right at once, without another frame: 90 seconds less 4 are 01:26.
        text.Object.Active = false;
        _stage.Pass(1);
        Assert.Equal("01:27", text.label.Text);
        text.Object.Active = true;
        Assert.Equal("01:26", text.label.Text);

        // The old countdown must not change the text any more.
        text.text = 5;
        _stage.Pass(1);
        Assert.Equal("5", text.label.Text);
        // A time in the past counts as zero and gives no negative countdown.
        text.text = new LTimeLeft(Timestamp.Now - new Duration(5));
        Assert.Equal("00:00", text.label.Text);
    }

    [Fact]
    public void TextWithoutAKeyIsMarked() => Assert.Equal("!Title!", _stage.Show(new LText(Lettering.Plain("Title", 30))).label.Text);

    [Fact]
    public void KeyReplacesTheTextOfTheDesign() =>
        Assert.Equal("OK", _stage.Show(new LText(Lettering.Plain("Fine", 30)) { key = "UI.Ok" }).label.Text);

    /// <summary>
    /// The text has no key either, but unlocalizeText keeps the exclamation marks away.
    /// </summary>
    [Fact]
    public void NameOfAPlayerNeedsNoKey() =>
        Assert.Equal("Ada", _stage.Show(new UserInputText(Lettering.Plain("Ada", 30)) { unlocalizeText = true }).label.Text);

    [Fact]
    public void TypewriterShowsLettersOneByOne()
    {
        // The 50 letters of each text appear within half a second.
        LString first = (LString)new string('a', 50), second = (LString)new string('b', 50);
        int ended = 0;
        var text = _stage.Show(new LText(Lettering.Plain("", 30)) { typewriter = true, OnTypeEffectComplete = () => ended++, text = first });
        _stage.App.Advance(.2f);
        // About 20 letters are expected after .2 seconds. The wide range allows for the length of
        // the frames.
        Assert.InRange(text.label.Typed!.Value, 10, 40);

        text.text = second;
        // A new text starts again from zero letters at once.
        Assert.Equal(0, text.label.Typed);
        _stage.App.Advance(.4f);
        // By now .6 seconds have passed since the first text, but only .4 since the second. The
        // replaced text must not report its end, so the callback runs once in total.
        Assert.Equal(0, ended);
        _stage.App.Advance(.2f);
        Assert.Equal(1, ended);
        Assert.Equal(50, text.label.Typed);
    }

    [Fact]
    public void TextsThatDontFitAreMarked()
    {
        // The switch is static. It is turned off even if a check below fails, so other tests don't
        // see the marks.
        using var end = new Finally(() => TextOverlap.IsHighlighted = false);
        TextOverlap.IsHighlighted = true;
        var text = Show((LString)"fits");
        text.label.Wraps = true;
        text.Rect.Size = new(200, 50);
        _stage.App.Frames();
        var detector = text.Object.GetBelow<LTextOverlapDetector>()!;
        // The mark is an Image below the detector, which is there only while the text doesn't fit.
        Assert.Null(detector.Object.GetBelow<Image>());
        text.text = (LString)"is much too long for its small place";
        _stage.App.Frames();
        Assert.NotNull(detector.Object.GetBelow<Image>());
    }

    [Fact]
    public void UnchangedTextsAllocateNothing()
    {
        for (int seconds = 1; seconds <= 25; seconds++)
        {
            Show(GlobalKeys.Ok);
            Show(new LTimeLeft(Timestamp.Now + new Duration(seconds)));
        }
        // Lets the new texts settle first, since showing them allocates memory. Each of the 20
        // frames after that must allocate nothing.
        _stage.App.Frames(50);
        for (int i = 0; i < 20; i++)
        {
            _stage.App.Frames();
            Assert.Equal(0, _stage.App.LastFrame.AllocatedBytes);
        }
    }

    LText Show(LString text) => _stage.Show(new LText(Lettering.Plain("", 30)) { text = text });
}
