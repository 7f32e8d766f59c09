using Corvane.Kit;

namespace Corvane.Gui.Spending;

/// <summary>Asks whether something shall be ended now. Who derives from it puts both buttons into its tree.</summary>
public abstract class ConfirmCompleteScreen : UIScreen<bool>
{
    protected ConfirmCompleteScreen()
    {
        cancelButton.Clicked = Close;
        completeButton.Clicked = () => CloseWithResult(true);
    }

    protected BlockButton cancelButton { get; } = new(Tone.Milk, radius: 30) { FontSize = 38 };

    protected BlockButton completeButton { get; } = new(Tone.Leaf, radius: 30) { FontSize = 44 };
}
