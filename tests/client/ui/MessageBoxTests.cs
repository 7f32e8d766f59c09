using Corvane.Kit;
using static Corvane.Gui.MessageBoxPopup;

namespace Corvane.Client.Tests;

/// <summary>Tests which answers message boxes return, and that several of them don't disturb each other.</summary>
public sealed class MessageBoxTests : GameTests
{
    /// <summary>The button that confirms. It is the last one, on the right.</summary>
    static BlockButton MainButton => Top.Object.AllBelow<BlockButton>().ToArray()[^1];

    [Fact]
    public void EachMessageBoxReturnsItsOwnResult()
    {
        var first = ShowYesNo(GlobalKeys.Reward);
        WaitForClicks();
        var second = ShowYesNo(GlobalKeys.Attention);
        WaitForClicks();
        App.Click(MainButton.Rect);
        Assert.Equal(ButtonIds.Ok, App.Await(first, limit: 2));
        WaitForClicks();
        Assert.False(second.IsCompleted);
        App.Press(Key.Escape);
        Assert.Equal(ButtonIds.Cancel, App.Await(second, limit: 2));
    }

    [Fact]
    public void MessageDuringTheClosingOfAnotherLeavesTheMainScreenOpen()
    {
        var first = ShowOk(GlobalKeys.Reward);
        WaitForClicks();
        App.Click(MainButton.Rect);
        App.Advance(.05f);
        var second = ShowOk(GlobalKeys.Attention);
        App.Await(first, limit: 2);
        WaitForClicks();
        App.Click(MainButton.Rect);
        App.Await(second, limit: 2);
        App.Advance(.6f);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void OnlyTheMainButtonAnswersYes()
    {
        var besideTheMessage = new Vector2(20, 20);
        AssertYesNo(ButtonIds.Ok, () => App.Click(MainButton.Rect));
        AssertYesNo(ButtonIds.Cancel, () => App.Press(Key.Escape));
        AssertYesNo(ButtonIds.Cancel, () => App.Click(besideTheMessage));
        AssertYesNo(ButtonIds.Cancel, () => ScreenController.Instance.CloseAllScreens());
        // If there is only one button, Escape has the same result as a click on it.
        AssertOk(ButtonIds.Ok, () => App.Press(Key.Escape));
        AssertOk(ButtonIds.Cancel, () => App.Click(besideTheMessage));

        void AssertYesNo(ButtonIds expected, Action close) => AssertAnswer(expected, ShowYesNo(GlobalKeys.Reward, outsideClick: true), close);
        void AssertOk(ButtonIds expected, Action close) => AssertAnswer(expected, ShowOk(GlobalKeys.Reward), close);
    }

    void AssertAnswer(ButtonIds expected, Task<ButtonIds> answer, Action close)
    {
        WaitForClicks();
        close();
        Assert.Equal(expected, App.Await(answer, limit: 2));
        App.Advance(.3f);
    }

    /// <summary>Waits until a new message box accepts clicks. It ignores them for a moment, in case of a double click.</summary>
    void WaitForClicks() => App.Advance(.6f);
}
