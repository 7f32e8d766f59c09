namespace Corvane.Client.Tests;

/// <summary>The steps in which a <see cref="BrokenPopup"/> can fail.</summary>
public enum PopupStep
{
    /// <summary>The screen receives its data.</summary>
    Setup,

    /// <summary>The screen has just become visible.</summary>
    Open,

    /// <summary>The screen is about to disappear.</summary>
    Close,
}

/// <summary>A popup that throws an exception in the step that the test chooses.</summary>
sealed class BrokenPopup : TestScreen
{
    /// <summary>The step that fails, or null. <see cref="ScreenTests"/> resets it after each test.</summary>
    public static PopupStep? FailingStep { get; set; }

    public override Task Setup() => Try(PopupStep.Setup);

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        await Try(PopupStep.Open);
    }

    protected internal override async Task OnClose()
    {
        await Try(PopupStep.Close);
        await base.OnClose();
    }

    static Task Try(PopupStep step) => step == FailingStep ? throw new InvalidOperationException($"broken {step}") : Task.CompletedTask;
}
