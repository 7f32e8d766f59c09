using Corvane.Gui.Spending;

namespace Corvane.Gui.Story;

/// <summary>Asks whether to end the tale although a timed action can still bring letters of its inscription. The result is true if the player agrees.</summary>
public sealed class TaleEndScreen : ConfirmCompleteScreen, IScreenSetup
{
    static readonly Lkey Header = "End the tale now?";
    static readonly Lkey Desc = "An urgent task is still open. Its letters would stay hidden.";
    static readonly Lkey Complete = "End it";
    static readonly Lkey Cancel = "Not yet";

    readonly Question _question;

    public TaleEndScreen()
    {
        _question = new(cancelButton.Localized(Cancel), completeButton.Localized(Complete));
        _question.Popup.Board.Localized(Header);
        _question.Popup.Closing = Close;
        _question.Text.Localized(Desc);
        Children = [_question.Popup];
    }

    public Task Setup()
    {
        _question.Fit();
        return Task.CompletedTask;
    }
}
