using Corvane.Services;

namespace Corvane.Gui.Network;

/// <summary>Shows a message that the player must read before doing anything else, with buttons to close it and to get help.</summary>
/// <remarks>Open it with <see cref="CriticalPopupExtension.ShowInfoCriticalPopup"/>. The game doesn't need it yet.</remarks>
public sealed class InfoCriticalPopup : CriticalPopup
{
    static readonly Lkey Support = "Support";

    /// <summary>Whether the help is open. Until the player closes it, the popup ignores clicks.</summary>
    bool _isHelpOpen;

    public InfoCriticalPopup() : base(hasCat: false) => AddButtons((secondButton, () => AskForHelp().Forget()), (button, Hide));

    /// <summary>Closes the popup. Hidden if the player can't close it.</summary>
    public BlockButton button { get; } = new(Tone.Leaf);

    /// <summary>Opens the help. Hidden if the game has none.</summary>
    public BlockButton secondButton { get; } = new(Tone.Milk);

    /// <summary>Whether the buttons react to clicks. A popup that the player can't close is only a notice: even its button for help doesn't react.</summary>
    protected override bool IsInteractable => button.Object.Active && !_isHelpOpen;

    /// <summary>Sets the texts. Call this before each <see cref="CriticalPopup.Show"/>.</summary>
    /// <param name="buttonText">The text of the button that closes the popup, or null for a popup that the player can't close.</param>
    public void Setup(LString header, LString text, LString? buttonText)
    {
        SetTexts(header, text);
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
