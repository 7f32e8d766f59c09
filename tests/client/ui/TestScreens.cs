namespace Corvane.Client.Tests;

// The kinds of screens differ in how they affect what is behind them, and in what closes them.

/// <summary>The lowest screen. Its button is in the corner, where popups don't cover it.</summary>
sealed class Hud : TestScreen
{
    public Hud()
    {
        Middle.Rect.Anchor = Anchor.BottomLeft;
        Middle.Rect.Size = new(100);
        clickDelay.Enabled = false;
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;
    public override bool Releasable => false;
}

/// <summary>A usual popup: everything behind it is darkened, and a click there closes it.</summary>
sealed class BluePopup : TestScreen;

/// <summary>A popup that opens unexpectedly, while the player may be clicking something else.</summary>
sealed class SuddenPopup : TestScreen
{
    public SuddenPopup() => clickDelay.ExtendsWithClicks = true;
}

/// <summary>A popup without a dark background. A click outside closes it, too.</summary>
sealed class RedPopup : TestScreen
{
    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;
}

/// <summary>A popup that shows a reward, so that only the player may close it.</summary>
sealed class Present : TestScreen, IRewardScreen;

/// <summary>A screen that covers the whole window.</summary>
sealed class WholeScreen : TestScreen
{
    public WholeScreen() => With = [new TouchArea()];

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;
}

/// <summary>A panel that leaves everything behind it usable.</summary>
sealed class OpenPanel : TestScreen
{
    public override ScreenControlMode screenControlMode => ScreenControlMode.None;
}

/// <summary>A screen that asks a question. The caller that has opened it gets the answer. The screen has no visible window.</summary>
sealed class Question : UIScreen<bool>, IScreenSetup
{
    public Task Setup() => Task.CompletedTask;

    protected override void OnPlaySound(SoundEvent sound) { }
}
