namespace Corvane.Client.Tests;

public sealed class LoadingScreenTests
{
    static readonly LabeledLog Unheard = new("Test", threshold: 1000);

    [Theory]
    [InlineData(.5f, .21f)]
    [InlineData(1, .32f)]
    [InlineData(7, .32f)]
    [InlineData(float.NaN, .1f)]
    public void ProgressOfAStepIsScaledToItsShare(float share, float shown)
    {
        var progress = new LoadingProgress(Unheard, .1f);
        progress.SetProgress(.32f, "B", new LoadingProgress(Unheard, share));
        Assert.Equal(shown, progress.progress, 5);
        progress.SetProgress(.46f, "CA", child: null);
        Assert.Equal((.46f, "CA"), (progress.progress, progress.tag));
    }

    [Fact]
    public void NestedStepHasTheNamesOfBoth()
    {
        var progress = new LoadingProgress(Unheard, 0);
        progress.SetProgress(.5f, "L", out var nested);
        Assert.Equal("L", progress.tag);
        nested.SetProgress(.5f, "S", child: null);
        Assert.Equal((.25f, "L.S"), (progress.progress, progress.tag));
    }

    [Fact]
    public void LoadingBarNeverGoesBackAndOneLockHidesTheScreen()
    {
        using var stage = new Stage();
        var progress = new LoadingProgress(Unheard, .6f);
        var first = LoadingScreen.Show(progress, useDefaultLoader: true, out var screen);
        stage.App.Advance(2);
        float shown = screen.Shown;
        Assert.InRange(shown, .59f, .6f);
        var second = LoadingScreen.Show(new LoadingProgress(Unheard, 1), useDefaultLoader: false, out _);
        progress.SetProgress(.2f);
        stage.App.Advance(1);
        Assert.Equal(shown, screen.Shown);

        progress.SetProgress(1);
        stage.App.Await(screen.WaitProgress(), limit: .1f);
        Assert.Equal(1, screen.Shown);
        second.Dispose();
        stage.App.Advance(1);
        Assert.False(screen.Object.Active);

        // Disposing the result of an earlier call must not hide the screen that a later call has shown.
        using var next = LoadingScreen.Show(progress, useDefaultLoader: true, out _);
        first.Dispose();
        stage.App.Advance(1);
        Assert.True(screen.Object.Active);
    }

    [Fact]
    public void EveryPhraseIsTranslated()
    {
        using var app = StreetApp.Start();
        app.Await(Task.WhenAll(ScriptableSingleton.LoadAllAsync(), Initialization.LoadConfigs()));
        var missing =
            from phrase in BubblesPhrases.instance!.Keys
            from locale in GlobalConfigs.Instance.locales
            where string.IsNullOrEmpty(locale.SlowLocalize(phrase.key!))
            select $"{locale.isoCode}: {phrase.key}";
        Assert.Empty(missing);
    }

    [Fact]
    public void LoadingPhrasesDontRepeatSoon()
    {
        using var stage = new Stage();
        BubblesController.Bubble[] people =
        [
            stage.Show(new BubblesController.Bubble("lisa", 0)),
            stage.Show(new BubblesController.Bubble("ted", 0)),
            stage.Show(new BubblesController.Bubble("sam", 0))
        ];
        var phrases = new BubblesPhrases
        {
            ShowNextTime = new(-1, -1),
            MaxActiveBubbles = 2,
            Keys = [.. "abcde".Select(letter => new Lkey($"{letter}", null))]
        };
        var showing = new BubblesController(people).ShowingBubble(phrases);
        var told = new List<string>();
        for (int i = 0; i < 200; i++)
        {
            var before = people.Where(person => person.Message != null).Select(person => person.TextArea.text).ToArray();
            showing.MoveNext();
            var now = people.Where(person => person.Message != null).ToArray();
            Assert.Equal(Math.Min(i + 1, 2), now.Length);
            told.Add(((Lkey)now.Select(person => person.TextArea.text).Except(before).Single()!).key!);
        }
        // Two of the five phrases are visible, and each new one is chosen from the other three. So three successive phrases are always different.
        for (int i = 0; i + 2 < told.Count; i++)
            Assert.Equal(3, told[i..(i + 3)].Distinct().Count());
        Assert.Equal(5, told[..5].Distinct().Count());
    }
}
