/*
 * Opens message boxes through MobileNative in a running app and compares the answers they give.
 * Note builds a callback that adds a question and its button code to _answers, so this list shows
 * which boxes answered and in what order. Buttons collects the buttons in the persistent scene
 * anew at each access, and the tests wait for its count to see that a box is open before they
 * click or press a key.
 */
using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class MobileNativeTests : IDisposable
{
    readonly TestApp _app = TestApp.Start();
    readonly List<(string question, MobileNative.ButtonCode code)> _answers = [];

    [Theory]
    [InlineData("Internet connection", "The connection to the server has been lost.\nPlease check your internet connection and restart the game.", "Try again", "HELP & SUPPORT")]
    [InlineData("Подключение к интернету", "Соединение с сервером потеряно.\nПроверьте подключение к интернету и перезапустите игру.", "Попробовать снова", "ПОМОЩЬ И ПОДДЕРЖКА")]
    public void TheSecondButtonMeansNo(string title, string message, string yes, string no)
    {
        MobileNative.Confirm(title, message, yes, no, Note(title));
        _app.Until(() => Buttons.Count == 2);
        _app.Advance(1);
        Assert.True(MobileNative.IsAsking);
        _app.Save(_app.Screenshot(), $"confirm {yes}");
        _app.Click(Buttons.Single(button => button.Text == no).Rect);
        Assert.Equal([(title, MobileNative.ButtonCode.No)], _answers);
        Assert.False(MobileNative.IsAsking);
        Assert.Empty(Buttons);
    }

    [Fact]
    public void NewMessageBoxReplacesTheOpenOne()
    {
        // This box gets no answer at all: the next call replaces it, and "first" is missing from
        // the expected list.
        MobileNative.Alert("First", "Gone before it was read", "Ok", Note("first"));
        MobileNative.Dialog("Second", "A farm has many questions. Which one comes next?", "This one", "That one", "None", code =>
        {
            // Recorded before the third box opens, so the list keeps the order in which the
            // questions were answered.
            Note("second")(code);
            MobileNative.Confirm("Third", "Asked by the answer before", "Yes", "No", Note("third"));
        });
        _app.Until(() => Buttons.Count == 3);
        _app.Advance(1);
        _app.Save(_app.Screenshot(), "dialog");
        _app.Click(Buttons.Single(button => button.Text == "None").Rect);
        _app.Until(() => Buttons.Count == 2);
        // Closes the box without a button, which its callback still hears about, as the code
        // Dismiss.
        MobileNative.Dismiss();
        _app.Frames();
        Assert.Empty(Buttons);
        Assert.Equal([("second", MobileNative.ButtonCode.Decline), ("third", MobileNative.ButtonCode.Dismiss)], _answers);
    }

    [Theory]
    [InlineData(Key.Escape), InlineData(Key.Enter)]
    public void KeysCloseOnlyMessageBoxesWithOneButton(Key key)
    {
        MobileNative.Confirm("Two buttons", "", "Yes", "No", Note("two"));
        _app.Until(() => Buttons.Count == 2);
        _app.Press(key);
        _app.Frames(2);
        // Neither key chose an answer. The box is still open here, and the alert below replaces
        // it, again without an answer for "two".
        Assert.Empty(_answers);
        MobileNative.Alert("One button", "", "Ok", Note("one"));
        _app.Until(() => Buttons.Count == 1);
        _app.Press(key);
        _app.Frames(2);
        Assert.Equal([("one", MobileNative.ButtonCode.Ok)], _answers);
    }

    [Fact]
    public void ScriptAnswersMessageBoxes()
    {
        // With a script, the boxes are answered from their titles and no button has to be clicked.
        // The callback gets Yes for "Again?", and the awaited alert returns No for the other
        // title.
        MobileNative.Script = (title, _) => title == "Again?" ? MobileNative.ButtonCode.Yes : MobileNative.ButtonCode.No;
        MobileNative.Confirm("Again?", "", "Yes", "No", Note("again"));
        Assert.Equal(MobileNative.ButtonCode.No, _app.Await(MobileNative.Alert("Something else", "", "Ok")));
        Assert.Equal([("again", MobileNative.ButtonCode.Yes)], _answers);
    }

    public void Dispose()
    {
        // Script is static, so it would go on answering the boxes of later tests.
        MobileNative.Script = null;
        _app.Dispose();
    }

    static List<BlockButton> Buttons => [.. App.Scenes.Persistent.Roots.SelectMany(root => root.AllBelow<BlockButton>().ToArray())];

    Action<MobileNative.ButtonCode> Note(string question) => code => _answers.Add((question, code));
}
