using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorial that explains timed actions. It starts when the player first opens a tale that has one, and starts the action's time.</summary>
public sealed class TimedActionTutorialTests : SampleTaleTests
{
    readonly TimepressTaleActionData _action;

    public TimedActionTutorialTests() => _action = Sample.AddTimedAction();

    TaleActionProgress Progress => Tales.InstanceReadonly.GetProgress(_action)!;

    /// <summary>The player opens a new tale so quickly that the first items for it are still flying.</summary>
    [Fact]
    public void TutorialStartsWhileItemsFly()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = SampleTale.Level);
        App.Until(() => Scene.ActiveTale != null && DropSystem.Active);
        ForgetTutorial();
        ClickTaleButton();
        App.Until(() => TutorialSystem.active, 5);
    }

    /// <summary>If the player skips the tutorial, the tale stays open, and the action's time starts at once.</summary>
    [Fact]
    public void SkippedTutorialStartsTheTimeOfTheAction()
    {
        StartTale();
        ForgetTutorial();
        ClickTaleButton();
        App.Until(() => TutorialBehaviour.Instance.SkipButton.Object.IsLive);
        Assert.True(Progress.finishTime.IsNull);
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Until(() => Progress.finishTime.IsActive);
        Assert.NotNull(TaleScreen);
    }

    /// <summary>While the player is praised for an answer, the tale is open only for a moment. The tutorial about timed actions must start later.</summary>
    [Fact]
    public void PraiseForAnAnswerDoesntReplaceTheTutorial()
    {
        StartTale();
        new ForgetTutorial { id = TutorialId.TalesGoodChoice }.Run();
        ForgetTutorial();
        new TutorialPlayer(App).PlayToEnd(TalesGoodChoiceTutorial.Start());
        Assert.False(TutorialSystem.active);
        Assert.True(Tutorial.InstanceReadonly.CanStart(TutorialId.TalesTimepress));
    }

    /// <summary>The player opens the bank while letters are flying. The tutorial must not be lost: it starts at the next visit.</summary>
    [Fact]
    public void TutorialWaitsForTheNextVisit()
    {
        OpenTaleWithFlyingLetters();
        App.Click(TaleScreen!.Object.GetBelow<CashCount>()!.Rect);
        App.Until(() => Top is BankScreen);
        App.Advance(4);
        Assert.False(TutorialSystem.active);

        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        ClickTaleButton();
        App.Until(() => TutorialSystem.active);
        PlayRunningTutorial(TutorialId.TalesTimepress);
        App.Until(() => Progress.Started);
    }

    /// <summary>The player clicks the start button while letters are flying. The action starts when they have arrived, without another click.</summary>
    /// <remarks>The tutorial then comes too late to ask for that click, so it has fewer steps.</remarks>
    [Fact]
    public void ClickWhileLettersFlyStartsTheAction()
    {
        OpenTaleWithFlyingLetters();
        var button = App.Center(TimedActionCard.startButton.Rect);
        App.Click(button);
        App.Click(button);
        Assert.False(TaleScreen!.OpenAnimationsDone.IsCompleted);
        Assert.False(Progress.Started);

        App.Until(() => Progress.Started);
        App.Until(() => TaleScreen != null && TimedActionCard.completeButton.Object.IsLive);
        Assert.Equal(2, Scene.CurrentRewardAmount);
        App.Until(() => TutorialSystem.active);
        PlayRunningTutorial(TutorialId.TalesTimepress, most: 5);
    }

    /// <summary>Opens the tale after its first action, and waits until the letters for that action are flying.</summary>
    void OpenTaleWithFlyingLetters()
    {
        StartTale();
        App.Await(Scene.CompleteAction(Sample.FirstAction));
        ForgetTutorial();
        ClickTaleButton();
        App.Until(() => TaleScreen is { OpenAnimationsDone.IsCompleted: false } && DropSystem.Active);
        App.Advance(.5f);
    }

    static void ForgetTutorial() => new ForgetTutorial { id = TutorialId.TalesTimepress }.Run();
}
