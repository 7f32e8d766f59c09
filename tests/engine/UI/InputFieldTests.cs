/*
 * Types, presses keys and clicks into one input field and compares its stored text with what its
 * label shows. The constructor puts the field on a canvas, runs a frame and clicks it, so each
 * test starts with a focused, empty field. Ordinary input goes through the TestApp. Shortcuts with
 * Control and unfinished composed text go through a PlayerInput on the same window, each followed
 * by a frame.
 */
using Engine.Testing;

namespace Engine.Tests.UI;

public sealed class InputFieldTests : IClassFixture<GameFonts>, IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });
    /// <summary>
    /// Field initializers run from top to bottom, so the app has started before this line reads
    /// App.Window.
    /// </summary>
    readonly PlayerInput _player = new(App.Window);
    readonly InputField _field = new()
    {
        With = [new TouchArea()],
        Label = new Label { Align = new(0, .5f), Rect = { Anchor = Anchor.Fill, Margins = 0 } },
        Hint = new Label { Text = "Name" },
        Rect = { Size = new(200, 40) },
    };

    public InputFieldTests()
    {
        _field.Object.AddChild(_field.Label!);
        _field.Object.AddChild(_field.Hint!);
        _app.Add(new Canvas { Children = [_field] });
        _app.Frames();
        _app.Click(_field.Rect);
    }

    public void Dispose()
    {
        _app.Dispose();
        _player.Dispose();
    }

    [Fact]
    public void InputFieldAcceptsTextInAllScripts()
    {
        string? submitted = null, changed = null;
        _field.Submitted = text => submitted = text;
        _field.Changed = text => changed = text;
        _app.Type("Пшеница ");
        Assert.False(_field.Hint!.Object.Active);
        // The caret stands behind the third character. Unfinished text appears only in the label,
        // while Text keeps what was there before.
        Compose("しょう", 3);
        Assert.Equal(("Пшеница ", "Пшеница しょう"), (_field.Text, _field.Label!.Text));
        // Enter only confirms the unfinished text.
        _app.Press(Key.Enter);
        Assert.Null(submitted);
        // The composed しょう is missing from the final text. What counts is what is typed after it,
        // here in two pieces.
        _app.Type("小");
        _app.Type("麦 밀");
        Assert.Equal(("Пшеница 小麦 밀", "Пшеница 小麦 밀", "Пшеница 小麦 밀"), (_field.Text, _field.Label.Text, changed));
        _app.Press(Key.Enter);
        Assert.Equal(_field.Text, submitted);
    }

    [Fact]
    public void FocusedInputFieldKeepsItsKeysFromTheGame()
    {
        // The handler is set after the constructor's click, so the list misses the gain of focus
        // and holds only its loss.
        var focused = new List<bool>();
        _field.FocusChanged = focused.Add;
        _app.Press(Key.W);
        Assert.False(App.Input.Pressed(Key.W));
        _app.Press(Key.F5);
        Assert.True(App.Input.Pressed(Key.F5));
        _app.Press(Key.Escape);
        Assert.False(_field.IsFocused || App.Input.Pressed(Key.Escape));
        Assert.Equal([false], focused);
        _app.Press(Key.W);
        Assert.True(App.Input.Pressed(Key.W));
        _app.Type("w");
        Assert.Equal("", _field.Text);
    }

    [Fact]
    public void InputFieldAppliesItsFilterAndMaximumLength()
    {
        _field.MaxLength = 4;
        // Null drops a character, any other result replaces it. Dropped digits don't count towards
        // the maximum: a1b2c3d gives ABCD, and efg no longer fits.
        _field.Filter = (_, _, character) => char.IsDigit(character) ? null : char.ToUpperInvariant(character);
        _app.Type("a1b2c3defg");
        Assert.Equal("ABCD", _field.Text);
    }

    [Fact]
    public void InputFieldEditsItsTextAtTheCaret()
    {
        // The thumb with its skin tone is four UTF-16 units, which one Backspace has to remove
        // together.
        _app.Type("one two 👍🏽!");
        _app.Press(Key.Left);
        _app.Press(Key.Backspace);
        Assert.Equal("one two !", _field.Text);
        _app.Press(Key.Home);
        _app.Press(Key.Delete);
        _app.Type("O");
        Assert.Equal("One two !", _field.Text);
        // A click moves the caret to the start of the text.
        _app.Click(_field.Label!.Rect.ScreenAt(0, .5f) + new Vector2(1, 0));
        _app.Type(">");
        Assert.Equal(">One two !", _field.Text);
    }

    [Fact]
    public void CopyingKeepsTheTextAndCuttingRemovesIt()
    {
        _app.Type("wheat");
        PressWithControl(Key.C);
        PressWithControl(Key.A);
        PressWithControl(Key.C);
        Assert.Equal(("wheat", "wheat"), (_field.Text, App.Platform.Clipboard));
        PressWithControl(Key.X);
        Assert.Equal("", _field.Text);
        PressWithControl(Key.V);
        PressWithControl(Key.V);
        Assert.Equal("wheatwheat", _field.Text);
        PressWithControl(Key.A);
        _app.Type("corn");
        Assert.Equal("corn", _field.Text);
    }

    /// <summary>While the player types a long text, its end stays visible.</summary>
    [Fact]
    public void InputFieldScrollsWithALongText()
    {
        _app.Type("a text that is longer than its field");
        // The shift is added to the caret's place in the label. The upper bound of 100 is half the
        // field's width.
        Assert.InRange(_field.Label!.CaretAt(_field.Text.Length).X + _field.Label.Rect.Shift.X, 60, 100);
        _app.Press(Key.Home);
        Assert.Equal(0, _field.Label.Rect.Shift.X, 1);
    }

    /// <summary>
    /// Sends only the key down and no release, so pasting twice relies on the second key down
    /// counting too.
    /// </summary>
    void PressWithControl(Key key)
    {
        _player.Key(key, down: true, control: true);
        _app.Frames();
    }

    void Compose(string text, int caret)
    {
        _player.Compose(text, caret);
        _app.Frames();
    }
}
