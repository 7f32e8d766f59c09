using Corvane.Network;
using Corvane.Services;

namespace Corvane.Gui.Services;

/// <summary>Asks the player to review the game. The result is true if the player opened the store page.</summary>
/// <remarks>The screen is a guest book. Players who aren't content can turn to its second page, which leads to the support.</remarks>
public sealed partial class RateUsScreen : UIScreen<bool>, IScreenSetup
{
    readonly GuestBook _book;
    readonly Panel _bookContainer;
    readonly Column _defaultView, _badView;

    /// <summary>How the player has closed the screen, for analytics. If other code closes it, this is the value from <see cref="Setup"/>.</summary>
    RateUsCloseType closeType;

    /// <summary>Whether the player has turned to the second page. It becomes visible when the page has turned over.</summary>
    bool showSecondWindow;

    public RateUsScreen()
    {
        fade = BlurredWorld();
        _book = new() { Closing = CloseBook };
        goToStoreButton.Clicked = Rate;
        badButton.Clicked = Complain;
        helpshiftButton.Clicked = AskForHelp;
        laterButton.Clicked = () => Decline(RateUsCloseType.Later);
        _defaultView = CreateInvitation();
        _badView = CreateComplaint();
        _book.Page.Add(_defaultView.In(Anchor.Fill), _badView.In(Anchor.Fill), laterButton);
        // The container adapts the book to the size of the window. The book's own scale is animated when the screen opens and closes.
        _bookContainer = new Panel { Rect = { Anchor = Anchor.Center, Position = new(0, -40) }, Children = [_book] };
        Children = [fade, new ScreenVeil(), _bookContainer];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public RoundButton closeButton => _book.CloseButton;

    public async Task Setup()
    {
        closeType = RateUsCloseType.FirstWindowDefaultClose;
        showSecondWindow = false;
        // The button is hidden if there is no support that would read complaints.
        badButton.Object.Active = HelpshiftSupport.IsAvailable;
        ShowPage();
        RecordQuestion();
        var avatar = GameData.Get<AvatarData>(Status.InstanceReadonly.avatarId);
        await Task.WhenAll(_book.LoadCat(), avatar == null ? Task.CompletedTask : _face.Show(avatar));
    }

    public override void OutsideClick()
    {
        NoteRefusal(showSecondWindow ? RateUsCloseType.SecondWindowOutsideClose : RateUsCloseType.FirstWindowOutsideClose);
        base.OutsideClick();
    }

    protected internal override Task OnClose()
    {
        AnalyticsEvent.CloseRateUs(closeType, StorageData.Data.showIndex).ClientTrack();
        return base.OnClose();
    }

    protected override void Arrange() => _bookContainer.Object.Scale = new(FitWidth(GuestBook.Width + 70));

    void ShowPage()
    {
        _defaultView.Object.Active = !showSecondWindow;
        _badView.Object.Active = showSecondWindow;
        PlaceLaterButton();
    }

    /// <summary>Stores that the player was asked now, which decides when the question returns.</summary>
    static void RecordQuestion()
    {
        GameSceneRateUsObserver.Get()?.Reset();
        var asked = StorageData.Data;
        asked.SetLastShowTime();
        asked.AddShowIndex();
        AnalyticsEvent.ShowRateUs(asked.showIndex).ClientTrack();
    }

    void Rate()
    {
        closeType = RateUsCloseType.FiveStars;
        // From now on, the question only returns when the player reaches a new level.
        StorageData.Data.SetRateUs();
        AppInformation.OpenApplicationPage();
        CloseWithResult(true);
    }

    void Complain()
    {
        showSecondWindow = true;
        // A complaint is an answer, too, so the question doesn't return at the next start.
        StorageData.Data.SetRateUs();
        SoundConfig.C.shopChangeTabEvent.PlayOnceInUI();
        _book.Turn(ShowPage);
    }

    void AskForHelp()
    {
        Decline(RateUsCloseType.TellUs);
        HelpshiftSupport.ShowFAQ().Forget();
    }

    void CloseBook() => Decline(showSecondWindow ? RateUsCloseType.SecondWindowDefaultClose : RateUsCloseType.FirstWindowDefaultClose);

    void Decline(RateUsCloseType how)
    {
        NoteRefusal(how);
        Close();
    }

    /// <summary>Stores how the player has refused. After several refusals, the game stops asking as if the player had answered.</summary>
    void NoteRefusal(RateUsCloseType how)
    {
        closeType = how;
        if (StorageData.Data.showIndex > GlobalConfigs.Instance.NoRateUsMaxCount)
            StorageData.Data.SetRateUs();
    }
}
