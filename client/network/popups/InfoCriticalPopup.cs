using Corvane.Services;

namespace Corvane.Gui.Network;

/// <summary>Shows any message, with a button for the support and optionally a button that returns to the game.</summary>
public sealed class InfoCriticalPopup : CriticalPopup
{
    static readonly Lkey Support = "Support";

    bool _buttonInteractible;

    public InfoCriticalPopup() : base(hasCat: false) => AddButtons((SupportButton, OnSupport), (CloseButton, OnClose));

    public BlockButton CloseButton { get; } = new(Tone.Leaf);

    public BlockButton SupportButton { get; } = new(Tone.Milk);

    protected override bool IsInteractable => _buttonInteractible;

    /// <summary>Sets the texts. Without <paramref name="buttonText"/> the popup can't be closed and ignores all clicks.</summary>
    public void Setup(LString header, LString text, LString? buttonText)
    {
        SetTexts(header, text);
        _buttonInteractible = buttonText != null;
        CloseButton.Object.Active = _buttonInteractible;
        CloseButton.Localized(buttonText);
        SupportButton.Object.Active = HelpshiftSupport.IsAvailable;
        SupportButton.Localized(Support);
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
        bool couldGoOn = CloseButton.Object.Active;
        await HelpshiftSupport.ShowFAQ();
        _buttonInteractible = couldGoOn;
    }
}
