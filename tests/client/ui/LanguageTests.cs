/*
 * Opens four screens one after another and checks that no label keeps an English word after the
 * switch to Russian. The language is global state, so the test goes back to English after each
 * screen and, if a check fails, in the finally block.
 */
using System.Text.RegularExpressions;

namespace Corvane.Client.Tests;

public sealed partial class LanguageTests
{
    /// <summary>Each screen is created once and then kept, so all its texts must change with the language.</summary>
    [Fact]
    public void OpenScreensChangeWithTheLanguage()
    {
        using var game = new StartedGame();
        Locale english = Locale.current!, russian = GlobalConfigs.Instance.locales.First(locale => locale.isoCode == "Rus");
        Func<Task>[] screens = [Show<SettingsScreen>, Show<InventoryScreen>, Show<OrderBoardScreen>, Show<ShopScreen>];
        try
        {
            foreach (var show in screens)
            {
                game.App.Await(show());
                // Proves that the search finds labels at all. Otherwise the check for no English
                // texts could pass on an empty screen.
                Assert.NotEmpty(EnglishTexts());
                Locale.SetLocale(russian);
                game.App.Frames(2);
                Assert.Empty(EnglishTexts());
                Locale.SetLocale(english);
            }
        }
        finally
        {
            Locale.SetLocale(english);
        }
    }

    static Task Show<T>() where T : UIScreen, IScreenSetup => ScreenController.Screen<T>().Show();

    /// <summary>
    /// The query runs anew at each call, and covers the persistent scene besides the loaded ones.
    /// </summary>
    static IEnumerable<string> EnglishTexts() =>
        from scene in App.Scenes.Loaded.ToArray().Append(App.Scenes.Persistent)
        from label in scene.All<Label>().ToArray()
        where Words().IsMatch(label.Text)
        select label.Text;

    /// <summary>Finds English words, but not the letters in numbers and versions.</summary>
    [GeneratedRegex(@"(?<![-\d])\b[a-zA-Z]{3,}\b(?![-\d])")]
    private static partial Regex Words();
}
