using Corvane.Kit;

namespace Corvane.Client.Tests;

public sealed class TextTests : IDisposable
{
    static readonly Lkey Ok = new("UI.Ok", "Ok");

    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void CountdownRunsWhileItIsVisible()
    {
        var text = Show(new LTimeLeft(Timestamp.Now + new Duration(90)));
        Assert.Equal("01:30", text.label.Text);
        _stage.Pass(3);
        Assert.Equal("01:27", text.label.Text);

        text.Object.Active = false;
        _stage.Pass(1);
        Assert.Equal("01:27", text.label.Text);
        text.Object.Active = true;
        Assert.Equal("01:26", text.label.Text);

        // The old countdown must not change the text any more.
        text.text = 5;
        _stage.Pass(1);
        Assert.Equal("5", text.label.Text);
        text.text = new LTimeLeft(Timestamp.Now - new Duration(5));
        Assert.Equal("00:00", text.label.Text);
    }

    [Fact]
    public void TextsChangeWithTheLanguage()
    {
        var text = Show(Ok);
        var loud = new LText(Lettering.Plain("", 30)) { toUpperCase = true, text = Ok };
        _stage.Show(loud);
        var button = _stage.Show(new BlockButton(Tone.Leaf).Localized(Ok));
        var name = new UserInputText(Lettering.Plain("", 30));
        _stage.Show(name);
        name.text = "Ada";
        Locale.SetLocale(GlobalConfigs.Instance.locales.First(locale => locale.isoCode == "Rus"));
        Assert.Equal(("Хорошо", "ХОРОШО", "Хорошо", "Ada"), (text.label.Text, loud.label.Text, button.Text, name.text));
    }

    /// <summary>The content must contain each text that the client declares, in every language.</summary>
    [Fact]
    public void EveryTextIsTranslated()
    {
        var missing =
            from key in LocalizationChangeListener.allStaticKeys
            from locale in GlobalConfigs.Instance.locales
            where string.IsNullOrEmpty(locale.SlowLocalize(key.key!))
            select $"{locale.isoCode}: {key.key}";
        Assert.Empty(missing);
    }

    [Fact]
    public void TextWithoutAKeyIsMarked()
    {
        Assert.Equal("!Title!", _stage.Show(new LText(Lettering.Plain("Title", 30))).label.Text);
        Assert.Equal("OK", _stage.Show(new LText(Lettering.Plain("Fine", 30)) { key = "UI.Ok" }).label.Text);
        Assert.Equal("Ada", _stage.Show(new UserInputText(Lettering.Plain("Ada", 30)) { unlocalizeText = true }).label.Text);
    }

    [Fact]
    public void TypewriterShowsLettersOneByOne()
    {
        int ended = 0;
        var text = new LText(Lettering.Plain("", 30)) { typewriter = true, OnTypeEffectComplete = () => ended++, text = (LString)new string('a', 50) };
        _stage.Show(text);
        _stage.App.Advance(.2f);
        Assert.InRange(text.label.Typed!.Value, 10, 40);

        text.text = (LString)new string('b', 50);
        Assert.Equal(0, text.label.Typed);
        _stage.App.Advance(.4f);
        Assert.Equal(0, ended);
        _stage.App.Advance(.2f);
        Assert.Equal((1, 50), (ended, text.label.Typed));
    }

    [Fact]
    public void AsianTextsAreSmaller()
    {
        var before = Locale.current!;
        var text = Show(Ok);
        _stage.Show(new LTextAsianScaler(text));
        Locale.SetLocale(new() { isoCode = "Jpn", isAsian = true, locale = [new() { key = "UI.Ok", value = "はい" }] });
        Assert.Equal(24, text.label.FontSize);
        Locale.SetLocale(before);
        Assert.Equal(30, text.label.FontSize);
    }

    [Fact]
    public void EastAsianFontFollowsTheLanguage()
    {
        var before = Locale.current!;
        string[] fonts = [.. new[] { before, new() { isoCode2Chars = "ja" }, before }.Select(locale =>
        {
            Locale.SetLocale(locale);
            return Fonts.Text.Fallbacks[0].Name.Split('_')[0];
        })];
        Assert.Equal(["NotoSansSC", "MPLUSRounded1c", "NotoSansSC"], fonts);
    }

    [Fact]
    public void TextsThatDontFitAreMarked()
    {
        TextOverlap.IsHighlighted = true;
        try
        {
            var text = Show((LString)"fits");
            text.label.Wraps = true;
            text.Rect.Size = new(200, 50);
            _stage.App.Frames();
            var detector = text.Object.GetBelow<LTextOverlapDetector>()!;
            Assert.Null(detector.Object.GetBelow<Image>());
            text.text = (LString)"is much too long for its small place";
            _stage.App.Frames();
            Assert.NotNull(detector.Object.GetBelow<Image>());
        }
        finally
        {
            TextOverlap.IsHighlighted = false;
        }
    }

    [Fact]
    public void UnchangedTextsAllocateNothing()
    {
        for (int i = 0; i < 50; i++)
            Show(i % 2 == 0 ? Ok : new LTimeLeft(Timestamp.Now + new Duration(i)));
        _stage.App.Frames(50);
        long most = 0;
        for (int i = 0; i < 20; i++)
        {
            _stage.App.Frames();
            most = Math.Max(most, _stage.App.LastFrame.AllocatedBytes);
        }
        Assert.Equal(0, most);
    }

    LText Show(LString text) => _stage.Show(new LText(Lettering.Plain("", 30)) { text = text });
}
