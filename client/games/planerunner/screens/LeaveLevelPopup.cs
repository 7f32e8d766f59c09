namespace Corvane.Gui.Games;

/// <summary>Asks the player whether to leave the race.</summary>
public sealed class LeaveLevelPopup : UIScreen<LevelPopupButtonIds?>, IScreenSetup<LeaveLevelPopup.Data>, IBackButtonCustomHandler, IModalScreen
{
    static readonly Lkey titleLocale = "Leave the race?",
        healthInfoLocale = "This costs a can of fuel.",
        continueButtonLocale = "I'll stay",
        leaveButtonLocale = "Leave";

    readonly RacePopupFrame _frame = new(titleLocale, healthInfoLocale, width: 720, height: 886);
    readonly PointsBubbleView _alertBubble = new(new(.5f, 0));

    /// <summary>Whether the player would lose points by leaving. The bubble then warns of it first.</summary>
    bool _hasPoints;

    public LeaveLevelPopup()
    {
        LeaveButton = new BlockButton(Tone.Milk, radius: 28)
        {
            FontSize = 38,
            Clicked = OnLeaveButtonClick,
            IgnoresDoubleClicks = true
        }.Localized(leaveButtonLocale);
        ContinueButton = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 42, Clicked = OnContinueButtonClick }.Localized(continueButtonLocale);
        _frame.AddButtons(LeaveButton.Sized(250), ContinueButton);
        // The bubble points at the plane, which pulls the flags that would be lost.
        _frame.Window.Content.Add(_alertBubble.In(Anchor.Top, new(0, 24, 0, 0)));
        Children = [_frame];
    }

    public BlockButton LeaveButton { get; }
    public BlockButton ContinueButton { get; }

    /// <param name="progress">The share of the track that the plane has passed, from 0 to 1.</param>
    /// <param name="photo">The picture of the flying plane. The popup disposes it.</param>
    public readonly record struct Data(float progress, int points, bool doublePoints, RenderTarget photo);

    public Task Setup(Data data)
    {
        _frame.Setup(data.progress, data.photo, closing: OnContinueButtonClick);
        _hasPoints = data.points > 0;
        _alertBubble.Setup(data.points, data.doublePoints);
        _alertBubble.Object.Active = false;
        return Task.CompletedTask;
    }

    public bool HandleBackClick()
    {
        OnContinueButtonClick();
        return true;
    }

    void OnContinueButtonClick() => CloseWithResult(LevelPopupButtonIds.Continue);

    /// <summary>Leaves the race. If the player would lose points, the first click only shows them.</summary>
    void OnLeaveButtonClick()
    {
        if (_alertBubble.Object.Active || !_hasPoints)
            CloseWithResult(LevelPopupButtonIds.Leave);
        else
            _alertBubble.Object.Active = true;
    }
}
