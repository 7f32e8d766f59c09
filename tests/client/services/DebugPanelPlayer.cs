using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Clicks all buttons of a debug panel, including those that appear only after other clicks.</summary>
/// <param name="app">The running app.</param>
/// <param name="name">The title of the panel.</param>
/// <param name="draw">Draws the panel.</param>
sealed class DebugPanelPlayer(TestApp app, string name, Action<DebugGui> draw)
{
    /// <summary>The index of the panel's first button. The button before it opens the console, and is always there.</summary>
    const int FirstButton = 1;

    readonly HashSet<(string Text, int SameBefore)> _clicked = [];

    /// <summary>Shows the panel, and clicks each button once.</summary>
    /// <param name="prepare">A callback that runs before each click.</param>
    /// <param name="cleanUp">A callback that runs after each click, to close everything that has opened.</param>
    public void ClickAll(Action prepare, Action cleanUp)
    {
        using var panel = Engine.App.Debug.Add(name, draw, screen => new(new(0, 0, screen.X, screen.Y)));
        while (true)
        {
            prepare();
            app.Frames(3);
            var texts = app.PanelButtons;
            if (FindNewButton(texts) is not { } button)
                return;
            _clicked.Add(Identify(texts, button));
            try
            {
                Click(button, texts);
                ClickWindow(texts);
                cleanUp();
            }
            catch (Exception failure)
            {
                string screen = ScreenController.Instance.Peek()!.GetType().Name;
                throw new InvalidOperationException($"{name}, {texts[button]}, before {screen}: {failure.Message}", failure);
            }
        }
    }

    /// <summary>Returns the index of the first button that hasn't been clicked yet, or null if all have.</summary>
    int? FindNewButton(IReadOnlyList<string> texts)
    {
        Assert.NotEmpty(texts);
        for (int i = FirstButton; i < texts.Count; i++)
            if (!_clicked.Contains(Identify(texts, i)))
                return i;
        return null;
    }

    /// <summary>Tells buttons with the same text apart by their order. Their indices change when others appear.</summary>
    static (string Text, int SameBefore) Identify(IReadOnlyList<string> texts, int button) =>
        (texts[button], texts.Take(button).Count(text => text == texts[button]));

    /// <summary>Clicks a button of the panel. If that closes a group of cheats, clicks again to open the group.</summary>
    void Click(int button, IReadOnlyList<string> before)
    {
        app.ClickPanel(button);
        // The first button can be the title of a group, which contains all others.
        bool hasClosedGroup = button == FirstButton && app.PanelButtons.Count == FirstButton + 1 && before.Count > FirstButton + 1;
        if (hasClosedGroup)
            app.ClickPanel(button);
    }

    /// <summary>If a window has opened, clicks each of its buttons. If that reveals a button "Drop", "Build" or "Remove", clicks it, too.</summary>
    /// <param name="before">The texts of the buttons that were there before the window opened.</param>
    void ClickWindow(IReadOnlyList<string> before)
    {
        app.Frames(3);
        if (!app.PanelButtons.Contains("Close"))
            return;
        foreach (string text in app.PanelButtons.Except([.. before, "Close"]).ToList())
            foreach (string button in (string[])[text, "Drop", "Build", "Remove"])
                if (app.PanelButtons.Contains(button))
                {
                    app.ClickPanel(button);
                    app.Advance(.5f);
                }
    }
}
