namespace Corvane.Client.Tests;

/// <summary>Tests the phrases that people say on the loading screen.</summary>
public sealed class LoadingPhraseTests
{
    [Fact]
    public void EveryPhraseIsTranslated()
    {
        // The game isn't needed, but this app can load its content.
        using var app = StreetApp.Start();
        app.Await(Task.WhenAll(ScriptableSingleton.LoadAllAsync(), Initialization.LoadConfigs()));
        var missing =
            from phrase in BubblesPhrases.instance!.Keys
            from locale in GlobalConfigs.Instance.locales
            where string.IsNullOrEmpty(locale.SlowLocalize(phrase.key!))
            select $"{locale.isoCode}: {phrase.key}";
        Assert.Empty(missing);
    }

    /// <summary>The first five phrases all differ. Later, the two visible ones can't be chosen again, so three successive phrases always differ.</summary>
    [Fact]
    public void LoadingPhrasesDontRepeatSoon()
    {
        const int Visible = 2;
        using var stage = new Stage();
        BubblesController.Bubble[] people =
        [
            stage.Show(new BubblesController.Bubble("lisa", 0)),
            stage.Show(new BubblesController.Bubble("ted", 0)),
            stage.Show(new BubblesController.Bubble("sam", 0))
        ];
        var phrases = new BubblesPhrases
        {
            // Without a pause, each step of the routine shows the next phrase.
            ShowNextTime = new(-1, -1),
            MaxActiveBubbles = Visible,
            Keys = [.. "abcde".Select(letter => new Lkey($"{letter}", null))]
        };
        var routine = new BubblesController(people).ShowingBubble(phrases);

        string[] told = [.. Enumerable.Range(1, 200).Select(number => ShowNext(visible: Math.Min(number, Visible)))];
        Assert.Equal(5, told[..5].Distinct().Count());
        for (int i = 0; i + 2 < told.Length; i++)
            Assert.Equal(3, told[i..(i + 3)].Distinct().Count());

        // Returns the key of the new phrase, and checks how many are visible now.
        string ShowNext(int visible)
        {
            var before = GetTexts();
            routine.MoveNext();
            var now = GetTexts();
            Assert.Equal(visible, now.Length);
            return ((Lkey)now.Except(before).Single()!).key!;
        }

        LString?[] GetTexts() => [.. people.Where(person => person.Message != null).Select(person => person.TextArea.text)];
    }
}
