/*
 * Shows texts on a Stage, changes the language with Locale.SetLocale, and checks that labels
 * already on screen and the fallback font follow. The language is static state, so every check
 * depends on the last locale that was set. One test shows nothing and instead looks up all
 * declared keys in the content of each language.
 */
using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests that texts and their fonts follow the language. At the end of each test, the stage restores the language.</summary>
public sealed class TranslationTests : IDisposable
{
    const float FontSize = 30;

    static readonly Lkey Ok = new("UI.Ok", "Ok");

    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void TextsChangeWithTheLanguage()
    {
        var text = _stage.Show(new LText(Lettering.Plain("", FontSize)) { text = Ok });
        var upperCase = _stage.Show(new LText(Lettering.Plain("", FontSize)) { toUpperCase = true, text = Ok });
        var button = _stage.Show(new BlockButton(Tone.Leaf).Localized(Ok));
        var playerName = _stage.Show(new UserInputText(Lettering.Plain("", FontSize)));
        // Typed text rather than a key, so the change of language below must leave it alone.
        playerName.text = "Ada";
        Locale.SetLocale(GlobalConfigs.Instance.locales.First(locale => locale.isoCode == "Rus"));
        Assert.Equal("Хорошо", text.label.Text);
        Assert.Equal("ХОРОШО", upperCase.label.Text);
        Assert.Equal("Хорошо", button.Text);
        Assert.Equal("Ada", playerName.text);
    }

    /// <summary>The content must contain each text that the client declares, in every language.</summary>
    [Fact]
    public void EveryTextIsTranslated()
    {
        // Pairs each key with each language. A failure thus lists all gaps at once, in the form
        // "Rus: UI.Ok".
        var missing =
            from key in LocalizationChangeListener.allStaticKeys
            from locale in GlobalConfigs.Instance.locales
            where string.IsNullOrEmpty(locale.SlowLocalize(key.key!))
            select $"{locale.isoCode}: {key.key}";
        Assert.Empty(missing);
    }

    [Fact]
    public void AsianTextsAreSmaller()
    {
        // Remembered before SetLocale replaces it, to check that the size returns as well.
        var english = Locale.current!;
        var text = _stage.Show(new LText(Lettering.Plain("", FontSize)) { text = Ok });
        _stage.Show(new LTextAsianScaler(text));
        // A small locale made for this test, with just the one key that the text needs.
        Locale.SetLocale(new() { isoCode = "Jpn", isAsian = true, locale = [new() { key = "UI.Ok", value = "はい" }] });
        // 30 * .8 gives 24. The scaler changes a text that was shown before the language was.
        Assert.Equal(FontSize * .8f, text.label.FontSize);
        Locale.SetLocale(english);
        Assert.Equal(FontSize, text.label.FontSize);
    }

    /// <summary>Chinese and Japanese share many characters, but write some of them differently.</summary>
    [Fact]
    public void EastAsianFontFollowsTheLanguage()
    {
        var english = Locale.current!;
        Assert.Equal("NotoSansSC", GetFont(english));
        Assert.Equal("MPLUSRounded1c", GetFont(new() { isoCode2Chars = "ja" }));
        // Asked a second time because the font must also change back after Japanese, not only away
        // from the default.
        Assert.Equal("NotoSansSC", GetFont(english));

        static string GetFont(Locale locale)
        {
            Locale.SetLocale(locale);
            // The first fallback decides which shapes the shared characters get. Only the part of
            // its name before the first underscore is compared.
            return Fonts.Text.Fallbacks[0].Name.Split('_')[0];
        }
    }
}
