namespace Corvane.Client.Tests;

/// <summary>Tests which clicks screens accept, and which clicks close them.</summary>
public sealed class ScreenClickTests : ScreenTests
{
    readonly List<bool> _closedByOutsideClick = [];

    public ScreenClickTests() => EventManager.Instance.AddHandler<ScreenController.ScreenClose>(data => _closedByOutsideClick.Add(data.outsideClick));

    [Fact]
    public void ButtonClosesAScreenWithAResult()
    {
        var answer = ScreenController.Screen<Question>().Show().WaitForResult<Question, bool>();
        Settle();
        Screens.GetTopScreen<Question>()!.CloseWithResult(true);
        Assert.True(App.Await(answer));
        Assert.Equal([false], _closedByOutsideClick);
    }

    [Fact]
    public void ClickOutsideAPopupClosesItWithoutAResult()
    {
        App.Click(Outside);
        var answer = ScreenController.Screen<Question>().Show().WaitForResult<Question, bool>();
        Settle();
        // The screen has just opened. This click may be the second one of a double click, so it doesn't close the screen.
        App.Click(Outside);
        App.Advance(.5f);
        Assert.False(answer.IsCompleted);
        App.Click(Outside);
        Assert.False(App.Await(answer));
        Assert.Equal([true], _closedByOutsideClick);
    }

    /// <summary>The game calls CloseForOutsideClick when the player clicks the world.</summary>
    [Fact]
    public void ClickOnTheWorldCountsAsAClickOutsideAPanel()
    {
        Assert.True(App.Await(Show<OpenPanel>().CloseForOutsideClick()));
        Assert.Equal([true], _closedByOutsideClick);
    }

    [Theory]
    [InlineData(typeof(BluePopup), true)]
    [InlineData(typeof(RedPopup), true)]
    [InlineData(typeof(OpenPanel), false)]
    [InlineData(typeof(WholeScreen), false)]
    public void EscapeClosesTheScreensThatAClickOutsideCloses(Type screen, bool closes)
    {
        ScreenController.OpenScreen(screen);
        Settle();
        Assert.Equal(closes, Screens.TryHandleBack());
        Settle();
        Assert.Equal(closes, Screens.IsScreen<Hud>());
    }

    [Fact]
    public void LockedScreenAlsoBlocksClicksBehindIt()
    {
        var panel = Show<OpenPanel>();
        App.Advance(.5f);
        var behind = App.Center(Hud.Middle.Rect);
        App.Click(behind);
        Assert.Equal(1, Hud.Clicks);
        using (panel.Lock())
        using (panel.Lock())
        {
            App.Click(behind);
            App.Click(App.Center(panel.Middle.Rect));
        }
        Assert.Equal(1, Hud.Clicks);
        Assert.Equal(0, panel.Clicks);
        App.Click(panel.Middle.Rect);
        Assert.Equal(1, panel.Clicks);
    }

    [Fact]
    public void HudAcceptsClicksWhileAScreenWithoutAWindowFades()
    {
        var question = Show<Question>();
        App.Advance(.5f);
        question.Close();
        App.Frames(4);
        Assert.True(ScreenController.LastView.Object.Active);
        App.Click(Hud.Middle.Rect);
        Assert.Equal(1, Hud.Clicks);
        Settle();
        Assert.False(ScreenController.LastView.Object.Active);
    }

    /// <summary>When one screen replaces another, the HUD is visible for a moment in between, but must ignore clicks.</summary>
    /// <param name="hasNextScreen">Whether another screen opens after the first one. Otherwise the player only returns to the HUD.</param>
    /// <param name="failingStep">The step in which the next screen fails, or null if it doesn't fail.</param>
    [Theory]
    [InlineData(true, null)]
    [InlineData(true, PopupStep.Setup)]
    [InlineData(true, PopupStep.Open)]
    [InlineData(false, null)]
    public void TransitionToAnotherScreenIgnoresClicksAndAlwaysEnds(bool hasNextScreen, PopupStep? failingStep)
    {
        BrokenPopup.FailingStep = failingStep;
        var hudButton = App.Center(Hud.Middle.Rect);
        Show<WholeScreen>();
        var transition = ScreenController.LeaveFor(async () =>
        {
            await .5f;
            if (hasNextScreen)
                await ScreenController.Screen<BrokenPopup>().Show().WaitForClose();
        });
        AllowError(() =>
        {
            while (!transition.IsCompleted && !Screens.HasInStack<BrokenPopup>())
                App.Stall(() => App.Click(hudButton));
        });
        Assert.Equal(0, Hud.Clicks);

        AllowError(Settle);
        CheckStates();
        App.Await(Screens.PopScreenTo<Hud>());
        App.Advance(.5f);
        App.Click(hudButton);
        Assert.Equal(1, Hud.Clicks);
        Assert.True(transition.IsCompleted);
    }
}
