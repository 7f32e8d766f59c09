namespace Corvane.Gui.Spending;

/// <summary>The base class of screens that ask whether to end something early, such as a tale. Derived classes position the two buttons.</summary>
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
