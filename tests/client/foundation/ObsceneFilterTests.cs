/*
 * Runs typed texts through ObsceneFilter and compares the masked results. The constructor prepares
 * the process, starts an app that doesn't draw, and then loads the bundles and the singletons, in
 * this order, before a test calls the filter.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class ObsceneFilterTests : IDisposable
{
    readonly TestApp _app;

    public ObsceneFilterTests()
    {
        GameProcess.Prepare();
        _app = TestApp.Start(new() { Draws = false, TemplateAssemblies = [typeof(ObsceneWords).Assembly] });
        _app.Await(Bundler.Initialize());
        _app.Await(ScriptableSingleton.LoadAllAsync());
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// With the phrase check, words can be masked across spaces and punctuation, which stay in
    /// place: "s h.i t" becomes "s *.* t".
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("Ada Lovelace", "Ada Lovelace")]
    [InlineData("Scunthorpe", "Scunthorpe")]
    [InlineData("-Shiiit-", "-******-")]
    [InlineData("holy shit, Ada", "h*** ****, **a")]
    [InlineData("s h.i t", "s *.* t")]
    [InlineData("Рубля Корабля", "Рубля Корабля")]
    [InlineData("Мудак", "М***к")]
    public void OnlyObsceneWordsAreMasked(string typed, string shown)
    {
        Assert.Equal(shown, ObsceneFilter.Filter(typed, checkWithoutSpaces: true));
    }

    [Fact]
    public void WithoutThePhraseCheckEachWordIsMaskedSeparately()
    {
        // Without the phrase check, "holy" and "Ada" stay as typed, and only the inner letters of
        // the one bad word are masked.
        var filter = ObsceneFilter.FilterText("holy shit, Ada", checkWithoutSpaces: false);
        Assert.Equal(("holy s**t, Ada", false), (filter.result, filter.isBadPhrase));
        Assert.Equal(["shit"], filter.badWords);
    }
}
