using Corvane.Kit;
using Corvane.Services;

namespace Corvane.Gui.Network;

/// <summary>Any message, with a way to the support and perhaps one back into the game.</summary>
public sealed class InfoCriticalPopup : CriticalPopup
{
    static readonly Lkey Support = "Support";

    bool _buttonInteractible;

    public InfoCriticalPopup() : this(new BlockButton(Tone.Leaf), new BlockButton(Tone.Milk))
    {
    }

    InfoCriticalPopup(BlockButton button, BlockButton secondButton) : base(pers: null, secondButton, button) =>
        (CloseButton, SupportButton) = (button, secondButton);

    /// <summary>Leads back into the game.</summary>
    public BlockButton CloseButton { get; }

    public BlockButton SupportButton { get; }

    protected override bool IsInteractable => _buttonInteractible;

    /// <summary>Without a text for the button the player can only read.</summary>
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
        return Task.CompletedTask;
    }

    protected override void HideInternal() => DebugView.Collapse();

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterInteraction(CloseButton.Rect, () =>
        {
            _buttonInteractible = false;
            Hide();
        });
        RegisterInteraction(SupportButton.Rect, () =>
        {
            _buttonInteractible = false;
            AskForHelp().Forget();
        });
    }

    /// <summary>Afterwards the player can still try to go on.</summary>
    async Task AskForHelp()
    {
        bool couldGoOn = CloseButton.Object.Active;
        await HelpshiftSupport.ShowFAQ();
        _buttonInteractible = couldGoOn;
    }
}
