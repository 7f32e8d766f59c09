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

    /// <summary>The number of clicks after which the test fails. Without this limit, it would never end if a button's text changed with each click.</summary>
    const int MaxClicks = 1000;

    /// <summary>The buttons below the items of a window. "Build" appears only in one category of items, and "Remove" only after a click on "Add".</summary>
    static readonly string[] ItemButtons = ["Drop", "Build", "Remove"];

    readonly HashSet<(string Text, int SameBefore)> _clicked = [];

    /// <summary>Shows the panel, and clicks each button once.</summary>
    /// <param name="prepare">A callback that runs before each click.</param>
    /// <param name="cleanUp">A callback that runs after each click, to close everything that has opened.</param>
    public void ClickAll(Action prepare, Action cleanUp)
    {
        using var panel = Engine.App.Debug.Add(name, draw, screen => new(new(0, 0, screen.X, screen.Y)));
        for (int clicks = 0; clicks < MaxClicks; clicks++)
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
        Assert.Fail($"{name} still has new buttons after {MaxClicks} clicks.");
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

    /// <summary>Clicks a button of the panel. If it is the title of a group of cheats, the click closes the group, and a second one opens it again.</summary>
    /// <param name="button">The index of the button.</param>
    /// <param name="before">The texts of all buttons before the click.</param>
    void Click(int button, IReadOnlyList<string> before)
    {
        app.ClickPanel(button);
        // Only the first button can be the title of a group. The group then contains all others, so they disappear with it.
        const int countWithClosedGroup = FirstButton + 1;
        bool hasClosedGroup = button == FirstButton && before.Count > countWithClosedGroup && app.PanelButtons.Count == countWithClosedGroup;
        if (hasClosedGroup)
            app.ClickPanel(button);
    }

    /// <summary>If a window has opened, clicks each of its buttons, and after each of them also the <see cref="ItemButtons"/> that are there.</summary>
    /// <param name="before">The texts of the buttons that were there before the window opened.</param>
    void ClickWindow(IReadOnlyList<string> before)
    {
        app.Frames(3);
        if (!app.PanelButtons.Contains("Close"))
            return;
        foreach (string text in app.PanelButtons.Except([.. before, "Close"]).ToList())
        {
            ClickIfThere(text);
            foreach (string button in ItemButtons)
                ClickIfThere(button);
        }
    }

    void ClickIfThere(string button)
    {
        if (!app.PanelButtons.Contains(button))
            return;
        app.ClickPanel(button);
        app.Advance(.5f);
    }
}
