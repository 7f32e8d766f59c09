using Corvane.Services;

namespace Corvane.Gui.Network;

/// <summary>Shows a message that the player must read before doing anything else, with buttons to close it and to get help. Not needed yet.</summary>
public sealed class InfoCriticalPopup : CriticalPopup
{
    static readonly Lkey Support = "Support";

    /// <summary>Whether the buttons react to clicks. Without the one that closes the popup, the one for help doesn't react either.</summary>
    bool _buttonInteractible;

    public InfoCriticalPopup() : base(hasCat: false) => AddButtons((secondButton, () => AskForHelp().Forget()), (button, Hide));

    /// <summary>Closes the popup. Hidden if the player can't close it.</summary>
    public BlockButton button { get; } = new(Tone.Leaf);

    /// <summary>Opens the help. Hidden if the game has none.</summary>
    public BlockButton secondButton { get; } = new(Tone.Milk);

    protected override bool IsInteractable => _buttonInteractible;

    /// <summary>Sets the texts. Call this before each <see cref="CriticalPopup.Show"/>.</summary>
    /// <param name="buttonText">The text of the button that closes the popup, or null for a popup that the player can't close.</param>
    public void Setup(LString header, LString text, LString? buttonText)
    {
        SetTexts(header, text);
        _buttonInteractible = buttonText != null;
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
        // A second click mustn't open the help again.
        _buttonInteractible = false;
        using var end = new Finally(() => _buttonInteractible = button.Object.Active);
        await HelpshiftSupport.ShowFAQ();
    }
}
