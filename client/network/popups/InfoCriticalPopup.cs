using Corvane.Services;

namespace Corvane.Gui.Network;

/// <summary>Shows any message, with a button for the support and optionally a button that returns to the game.</summary>
/// <remarks>Meanwhile, the developers' console is open if the build has one, so that they can copy the log and the player's IDs.</remarks>
public sealed class InfoCriticalPopup : CriticalPopup
{
    static readonly Lkey Support = "Support";

    /// <summary>Whether the popup reacts to clicks. False if it can't be closed, and while the help page is open.</summary>
    bool _buttonInteractible;

    public InfoCriticalPopup() : base(hasCat: false) => AddButtons((secondButton, () => AskForHelp().Forget()), (button, Hide));

    /// <summary>Closes the popup.</summary>
    public BlockButton button { get; } = new(Tone.Leaf);

    /// <summary>Opens the help page.</summary>
    public BlockButton secondButton { get; } = new(Tone.Milk);

    protected override bool IsInteractable => _buttonInteractible;

    /// <summary>Sets the texts. Call this before each <see cref="CriticalPopup.Show"/>.</summary>
    /// <param name="buttonText">The closing button's text. Null keeps the popup open, and even the help button doesn't work. No caller needs that yet.</param>
    public void Setup(LString header, LString text, LString? buttonText)
    {
        SetTexts(header, text);
        _buttonInteractible = buttonText != null;
        button.Object.Active = buttonText != null;
        button.Localized(buttonText);
        secondButton.Object.Active = HelpshiftSupport.IsAvailable;
        secondButton.Localized(Support);
    }

    protected override Task ShowInternal()
    {
        DebugView.Expand(criticalState: true);
        return base.ShowInternal();
    }

    protected override void HideInternal() => DebugView.Collapse();

    async Task AskForHelp()
    {
        _buttonInteractible = false;
        using var end = new Finally(() => _buttonInteractible = true);
        await HelpshiftSupport.ShowFAQ();
    }
}
