using Corvane.Kit;
using Corvane.Services;

namespace Corvane.Gui.Network;

/// <summary>Any message, with a way to the support and perhaps one back into the game.</summary>
public sealed class InfoCriticalPopup : CriticalPopup
{
    static readonly Lkey Support = "Support";

    readonly BlockButton _button, _secondButton;
    bool _buttonInteractible;

    public InfoCriticalPopup() : this(new BlockButton(Tone.Leaf), new BlockButton(Tone.Milk))
    {
    }

    InfoCriticalPopup(BlockButton button, BlockButton secondButton) : base(pers: null, secondButton, button) =>
        (_button, _secondButton) = (button, secondButton);

    protected override bool IsInteractable => _buttonInteractible;

    /// <summary>Without a text for the button the player can only read.</summary>
    public void Setup(LString header, LString text, LString? buttonText)
    {
        SetTexts(header, text);
        _buttonInteractible = buttonText != null;
        _button.Object.Active = _buttonInteractible;
        _button.Localized(buttonText);
        _secondButton.Localized(Support);
    }

    protected override Task ShowInternal()
    {
        App.Debug.IsOpen = true;
        return Task.CompletedTask;
    }

    protected override void HideInternal() => App.Debug.IsOpen = false;

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterInteraction(_button.Rect, () =>
        {
            _buttonInteractible = false;
            Hide();
        });
        RegisterInteraction(_secondButton.Rect, () =>
        {
            _buttonInteractible = false;
            AskForHelp().Forget();
        });
    }

    /// <summary>Afterwards the player can still try to go on.</summary>
    async Task AskForHelp()
    {
        bool couldGoOn = _button.Object.Active;
        await HelpshiftSupport.ShowFAQ();
        _buttonInteractible = couldGoOn;
    }
}
