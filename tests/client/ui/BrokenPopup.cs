namespace Corvane.Client.Tests;

/// <summary>A popup that throws an exception in the step that the test chooses.</summary>
sealed class BrokenPopup : TestScreen
{
    /// <summary>The step that fails: "setup", "open" or "close". Null for none.</summary>
    public static string? FailingStep { get; set; }

    public override Task Setup() => Try("setup");

    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        await Try("open");
    }

    protected internal override async Task OnClose()
    {
        await Try("close");
        await base.OnClose();
    }

    static Task Try(string step) => step == FailingStep ? throw new InvalidOperationException($"broken {step}") : Task.CompletedTask;
}
