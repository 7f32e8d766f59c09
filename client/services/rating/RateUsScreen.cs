using Corvane.Network;
using Corvane.Services;

namespace Corvane.Gui.Services;

/// <summary>Asks the player to review the game. The result is true if the player opened the store page.</summary>
/// <remarks>The screen is a guest book. Its first page asks for a review, the second leads to the support. RateUsScreen.Pages.cs creates both.</remarks>
public sealed partial class RateUsScreen : UIScreen<bool>, IScreenSetup
{
    readonly GuestBook _book;
    readonly Column _firstPage, _secondPage;

    /// <summary>How the player has closed the screen, for analytics. If other code closes it, this is the value from <see cref="Setup"/>.</summary>
    RateUsCloseType _closeType;

    /// <summary>Whether the player has turned to the second page, which appears when the first has turned over. Analytics call it the second window.</summary>
    bool _showSecondWindow;

    public RateUsScreen()
    {
        fade = BlurredWorld();
        _book = new() { Closing = () => Refuse(_showSecondWindow ? RateUsCloseType.SecondWindowDefaultClose : RateUsCloseType.FirstWindowDefaultClose, Close) };
        goToStoreButton.Clicked = Rate;
        badButton.Clicked = TurnToSecondPage;
        helpshiftButton.Clicked = AskForHelp;
        laterButton.Clicked = () => Refuse(RateUsCloseType.Later, Close);
        _firstPage = CreateFirstPage();
        _secondPage = CreateSecondPage();
        _book.Page.Add(_firstPage.In(Anchor.Fill), _secondPage.In(Anchor.Fill), laterButton);
        Children = [fade, new ScreenVeil(), new Panel { With = [new WindowFit(GuestBook.Width + 70)], Children = [_book] }.On(Anchor.Center, y: -40)];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public RoundButton closeButton => _book.CloseButton;

    public async Task Setup()
    {
        _closeType = RateUsCloseType.FirstWindowDefaultClose;
        _showSecondWindow = false;
        OfferSecondPage(HelpshiftSupport.IsAvailable);
        ShowPage();
        RecordQuestion();
        var avatar = GameData.Get<AvatarData>(Status.InstanceReadonly.avatarId);
        await Task.WhenAll(_book.LoadCat(), avatar == null ? Task.CompletedTask : _playerFace.Show(avatar));
    }

    public override void OutsideClick() =>
        Refuse(_showSecondWindow ? RateUsCloseType.SecondWindowOutsideClose : RateUsCloseType.FirstWindowOutsideClose, base.OutsideClick);

    protected internal override Task OnClose()
    {
        AnalyticsEvent.CloseRateUs(_closeType, StorageData.Data.showIndex).ClientTrack();
        return base.OnClose();
    }

    void ShowPage()
    {
        _firstPage.Object.Active = !_showSecondWindow;
        _secondPage.Object.Active = _showSecondWindow;
    }

    /// <summary>Stores that the player was asked now, which decides when the question returns.</summary>
    static void RecordQuestion()
    {
        GameSceneRateUsObserver.Get()?.Reset(); // marks the question as no longer due, but doesn't reset the stored counter
        var asked = StorageData.Data;
        asked.SetLastShowTime();
        asked.AddShowIndex();
        AnalyticsEvent.ShowRateUs(asked.showIndex).ClientTrack();
    }

    void Rate()
    {
        _closeType = RateUsCloseType.FiveStars;
        PostponeUntilNewLevel();
        AppInformation.OpenApplicationPage();
        CloseWithResult(true);
    }

    void TurnToSecondPage()
    {
        _showSecondWindow = true;
        PostponeUntilNewLevel();
        SoundConfig.C.shopChangeTabEvent.PlayOnceInUI();
        _book.Turn(ShowPage);
    }

    void AskForHelp()
    {
        Refuse(RateUsCloseType.TellUs, Close);
        HelpshiftSupport.ShowFAQ().Forget();
    }

    /// <summary>Closes the screen without a review. If the question was repeated often enough, it returns only after a new level.</summary>
    void Refuse(RateUsCloseType how, Action close)
    {
        _closeType = how;
        bool wasLastRepetition = StorageData.Data.showIndex > GlobalConfigs.Instance.NoRateUsMaxCount; // the first question isn't a repetition
        if (wasLastRepetition)
            PostponeUntilNewLevel();
        close();
    }

    static void PostponeUntilNewLevel() => StorageData.Data.SetRateUs();

    /// <summary>What the device stores about the question. The <see cref="GameSceneRateUsObserver"/> uses it to decide when to ask again.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>Whether the player is asked again only after reaching a new level. True after an answer, or after the last repetition.</summary>
        public bool isRateUs;

        /// <summary>The time when the player was last asked.</summary>
        public Timestamp lastShowTime;

        /// <summary>The number of times that the player was asked for a review since the last <see cref="Reset"/>.</summary>
        public int showIndex;

        /// <summary>Whether the player has postponed the answer, so that the question returns after a later start of the game.</summary>
        public bool IsPostponed => !isRateUs && showIndex > 0;

        public static StorageData Data => Storage.Player();

        /// <summary>Forgets earlier answers. Called after a new level, before the player is asked again.</summary>
        public void Reset() => (isRateUs, showIndex) = (false, 0);

        public void SetRateUs() => isRateUs = true;

        public void AddShowIndex() => showIndex++;

        public void SetLastShowTime() => lastShowTime = Timestamp.Now;

        public void ClearLastShowTime() => lastShowTime = Timestamp.Null;

        sealed class Storage : LocalStorage.LocalStorageData<RateUsScreen, StorageData>;
    }
}
