using Corvane.Network;
using Corvane.Services;

namespace Corvane.Gui.Services;

/// <summary>Asks the player to review the game. The result is true if the player opened the store page.</summary>
/// <remarks>
/// The screen is a guest book. Its first page asks for the review. Players who aren't content can turn to the second one, which leads to the support.
/// RateUsScreen.Pages.cs creates both pages and their buttons, and RateUsScreen.Storage.cs saves when the player was asked.
/// </remarks>
public sealed partial class RateUsScreen : UIScreen<bool>, IScreenSetup
{
    readonly GuestBook _book;
    readonly Column _firstPage, _secondPage;

    /// <summary>How the player has closed the screen, for analytics. If other code closes it, this is the value from <see cref="Setup"/>.</summary>
    RateUsCloseType closeType;

    /// <summary>Whether the player has turned to the second page. It becomes visible when the page has turned over.</summary>
    bool showSecondWindow;

    public RateUsScreen()
    {
        fade = BlurredWorld();
        _book = new() { Closing = () => Decline(showSecondWindow ? RateUsCloseType.SecondWindowDefaultClose : RateUsCloseType.FirstWindowDefaultClose) };
        goToStoreButton.Clicked = Rate;
        badButton.Clicked = TurnToSecondPage;
        helpshiftButton.Clicked = AskForHelp;
        laterButton.Clicked = () => Decline(RateUsCloseType.Later);
        _firstPage = CreateFirstPage();
        _secondPage = CreateSecondPage();
        _book.Page.Add(_firstPage.In(Anchor.Fill), _secondPage.In(Anchor.Fill), laterButton);
        Children = [fade, new ScreenVeil(), new Panel { With = [new WindowFit(GuestBook.Width + 70)], Children = [_book] }.On(Anchor.Center, y: -40)];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public RoundButton closeButton => _book.CloseButton;

    public async Task Setup()
    {
        closeType = RateUsCloseType.FirstWindowDefaultClose;
        showSecondWindow = false;
        OfferSecondPage(HelpshiftSupport.IsAvailable);
        ShowPage();
        RecordQuestion();
        var avatar = GameData.Get<AvatarData>(Status.InstanceReadonly.avatarId);
        await Task.WhenAll(_book.LoadCat(), avatar == null ? Task.CompletedTask : _playerFace.Show(avatar));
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

    void ShowPage()
    {
        _firstPage.Object.Active = !showSecondWindow;
        _secondPage.Object.Active = showSecondWindow;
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
        StopAsking();
        AppInformation.OpenApplicationPage();
        CloseWithResult(true);
    }

    void TurnToSecondPage()
    {
        showSecondWindow = true;
        StopAsking();
        SoundConfig.C.shopChangeTabEvent.PlayOnceInUI();
        _book.Turn(ShowPage);
    }

    void AskForHelp()
    {
        Decline(RateUsCloseType.TellUs);
        HelpshiftSupport.ShowFAQ().Forget();
    }

    /// <summary>Closes the screen without a review.</summary>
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
            StopAsking();
    }

    /// <summary>Stores that the question needn't return at the next start of the game, but only after a new level.</summary>
    static void StopAsking() => StorageData.Data.SetRateUs();
}
