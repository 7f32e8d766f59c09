using Corvane.Services;

namespace Corvane.Gui.Network;

/// <summary>Shows a message that the player must read before doing anything else, with buttons to close it and to get help.</summary>
/// <remarks>The game doesn't open it yet: it reports its errors with <see cref="Alert"/>, which works even if the screens don't.</remarks>
public sealed class InfoCriticalPopup : CriticalPopup
{
    static readonly Lkey Support = "Support";

    /// <summary>Whether the buttons can react to clicks. If there is none that closes the popup, the one for help doesn't react either.</summary>
    bool _buttonInteractible;

    /// <summary>Whether the help is open. In the meantime, the popup ignores clicks, so that the help doesn't open twice.</summary>
    bool _isHelpOpen;

    public InfoCriticalPopup() : base(hasCat: false) => AddButtons((secondButton, () => AskForHelp().Forget()), (button, Hide));

    /// <summary>Closes the popup. Hidden if the player can't close it.</summary>
    public BlockButton button { get; } = new(Tone.Leaf);

    /// <summary>Opens the help. Hidden if the game has none.</summary>
    public BlockButton secondButton { get; } = new(Tone.Milk);

    protected override bool IsInteractable => _buttonInteractible && !_isHelpOpen;

    /// <summary>Sets the texts. Call this before each <see cref="CriticalPopup.Show"/>.</summary>
    /// <param name="buttonText">The text of the button that closes the popup, or null for a popup that the player can't close.</param>
    public void Setup(LString header, LString text, LString? buttonText)
    {
        SetTexts(header, text);
        _buttonInteractible = buttonText != null;
        _isHelpOpen = false; // The new message reacts to clicks, even if the help of the previous one is still open.
        button.Object.Active = buttonText != null;
        button.Localized(buttonText);
        secondButton.Object.Active = HelpshiftSupport.IsAvailable;
        secondButton.Localized(Support);
    }

    /// <summary>Also opens the developers' console, if the build has one. The log and the player's IDs can be copied there.</summary>
    protected override Task ShowInternal()
    {
        DebugView.Expand(criticalState: true);
        return base.ShowInternal();
    }

    protected override void HideInternal() => DebugView.Collapse();

    async Task AskForHelp()
    {
        _isHelpOpen = true;
        using var end = new Finally(() => _isHelpOpen = false);
        await HelpshiftSupport.ShowFAQ();
    }
}
