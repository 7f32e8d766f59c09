using Corvane.Gui.Story;

namespace Corvane.Client.Tests;

/// <summary>Tests that tutorials about tales aren't stopped by open screens, and clean up after themselves.</summary>
public sealed class TaleTutorialTests : SampleTaleTests
{
    /// <summary>The player has clicked something just before the first tutorial about tales begins, and its screen opens only now.</summary>
    [Fact]
    public void FirstTutorialClosesAScreenThatOpensLate()
    {
        StartTale();
        new ForgetTutorial { id = TutorialId.TalesOpenTutorial }.Run();
        ClickTaleButton();
        App.Until(() => TutorialSystem.active);
        App.Await(ScreenController.Screen<StoryScreen>().Show());
        PlayRunningTutorial(TutorialId.TalesOpenTutorial);
    }

    /// <summary>The player has opened the journal before the objects that follow the first action have appeared and the tutorial begins.</summary>
    [Fact]
    public void TutorialAboutLettersClosesTheJournal()
    {
        StartTale();
        new ForgetTutorial { id = TutorialId.TalesTipTutorial }.Run();
        App.Await(ScreenController.Screen<StoryScreen>().Show());
        App.Await(Scene.CompleteAction(Sample.FirstAction));
        Assert.True(TutorialSystem.active);
        PlayRunningTutorial(TutorialId.TalesTipTutorial);
    }

    /// <summary>The tutorial shows sample numbers on the progress bar. The player skips it before its end.</summary>
    [Fact]
    public void SkippedTutorialRestoresTheProgressBar()
    {
        Sample.AddTimedAction();
        var chest = Tale.LastReward!;
        Tale.rewards = [new() { amount = 2, reward = chest }, new() { amount = 4, reward = chest }, .. Tale.rewards];
        StartTale();
        new ForgetTutorial { id = TutorialId.TalesGoodChoice }.Run();
        TalesGoodChoiceTutorial.Start().Forget();
        App.Until(() => CountRewardTooltips() == Tale.rewards.Length);
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Until(() => !TutorialSystem.active);
        App.Advance(1);
        Assert.Equal(0, CountRewardTooltips());
        Assert.Contains(TaleScreen!.progressView.Object.AllBelow<Label>().ToArray(), label => label.Text == "0/5");

        int? CountRewardTooltips() => TaleScreen?.progressView.Object.AllBelow<TaleRewardTooltip>().ToArray().Length;
    }
}
