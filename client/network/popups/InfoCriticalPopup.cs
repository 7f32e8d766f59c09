using Corvane.Services;

namespace Corvane.Gui.Network;

/// <summary>Shows any message, with a button for the support and optionally a button that returns to the game.</summary>
public sealed class InfoCriticalPopup : CriticalPopup
{
    static readonly Lkey Support = "Support";

    bool _buttonInteractible;

    public InfoCriticalPopup() : base(hasCat: false) => AddButtons((secondButton, OnSupport), (button, OnClose));

    /// <summary>Closes the popup.</summary>
    public BlockButton button { get; } = new(Tone.Leaf);

    /// <summary>Opens the help page.</summary>
    public BlockButton secondButton { get; } = new(Tone.Milk);

    protected override bool IsInteractable => _buttonInteractible;

    /// <summary>Sets the texts. Without <paramref name="buttonText"/> the popup can't be closed and ignores all clicks.</summary>
    public void Setup(LString header, LString text, LString? buttonText)
    {
        SetTexts(header, text);
        _buttonInteractible = buttonText != null;
        button.Object.Active = _buttonInteractible;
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

    void OnClose()
    {
        _buttonInteractible = false;
        Hide();
    }

    void OnSupport()
    {
        _buttonInteractible = false;
        AskForHelp().Forget();
    }

    async Task AskForHelp()
    {
        bool couldGoOn = button.Object.Active;
        await HelpshiftSupport.ShowFAQ();
        _buttonInteractible = couldGoOn;
    }
}
