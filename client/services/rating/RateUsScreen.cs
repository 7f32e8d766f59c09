using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Services;

namespace Corvane.Gui.Services;

/// <summary>Asks the player to review the game. The result is true if the player opened the store page.</summary>
public sealed partial class RateUsScreen : UIScreen<bool>, IScreenSetup
{
    const float Left = 64, Width = 650;

    static readonly Lkey Desc = "One line is still free. It's yours, whenever you like.";
    static readonly Lkey GoToStore = "Write something";
    static readonly Lkey Bad = "Something's bothering me";
    static readonly Lkey Later = "Another time";
    static readonly Lkey BadDesc = "What's bothering you? Sit down and tell us.";
    static readonly Lkey Reader = "A real person reads it.";
    static readonly Lkey TellUs = "Tell us";

    readonly AvatarFace _face = new(46);
    readonly GuestBook _book;
    readonly Panel _bookContainer, _defaultView, _badView;
    RateUsCloseType closeType;
    bool showSecondWindow;

    public RateUsScreen()
    {
        fade = BlurredWorld();
        _book = new()
        {
            Closing = () => Decline(showSecondWindow ? RateUsCloseType.SecondWindowDefaultClose : RateUsCloseType.FirstWindowDefaultClose),
            Rect = { Anchor = Anchor.Center }
        };
        goToStoreButton.Clicked = Rate;
        badButton.Clicked = Complain;
        helpshiftButton.Clicked = AskForHelp;
        laterButton.Clicked = () => Decline(RateUsCloseType.Later);
        _defaultView = CreateInvitation().At(0, 0, GuestBook.Fold, GuestBook.Height);
        _badView = CreateComplaint().At(0, 0, GuestBook.Fold, GuestBook.Height);
        _book.Page.Add(_defaultView, _badView, laterButton);
        _bookContainer = new Panel { Rect = { Anchor = Anchor.Center, Position = new(0, -40) }, Children = [_book] };
        Children = [fade, new ScreenVeil(), _bookContainer];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public BlockButton goToStoreButton { get; } = new BlockButton(Tone.Leaf, radius: 28) { FontSize = 46 }.Localized(GoToStore);

    public BlockButton badButton { get; } = new BlockButton(Tone.Milk, radius: 26) { FontSize = 36 }.Localized(Bad);

    public BlockButton helpshiftButton { get; } =
        new BlockButton(Tone.Leaf, radius: 28) { Glyph = "chat", FontSize = 46, IgnoresDoubleClicks = true }.Localized(TellUs);

    public BlockButton laterButton { get; } = new BlockButton(Tone.Milk, radius: 26) { FontSize = 36 }.Localized(Later);

    public RoundButton closeButton => _book.CloseButton;

    public async Task Setup()
    {
        (closeType, showSecondWindow) = (RateUsCloseType.FirstWindowDefaultClose, false);
        // The button is hidden if there is no support that would read complaints.
        badButton.Object.Active = HelpshiftSupport.IsAvailable;
        ShowPage();
        GameSceneRateUsObserver.Get()?.Reset();
        var asked = StorageData.Data;
        asked.SetLastShowTime();
        asked.AddShowIndex();
        AnalyticsEvent.ShowRateUs(asked.showIndex).ClientTrack();
        await Task.WhenAll(_book.LoadCat(), GameData.Get<AvatarData>(Status.InstanceReadonly.avatarId) is { } avatar ? _face.Show(avatar) : Task.CompletedTask);
    }

    public override void OutsideClick()
    {
        Note(showSecondWindow ? RateUsCloseType.SecondWindowOutsideClose : RateUsCloseType.FirstWindowOutsideClose);
        base.OutsideClick();
    }

    protected internal override Task OnClose()
    {
        AnalyticsEvent.CloseRateUs(closeType, StorageData.Data.showIndex).ClientTrack();
        return base.OnClose();
    }

    protected override void Arrange() => _bookContainer.Object.Scale = new(FitWidth(GuestBook.Width + 70));

    Panel CreateInvitation()
    {
        var line = new Panel
        {
            With =
            [
                new ShapeImage { Shape = new PlateShape(Palette.Butter.Fade(.6f), 30) { Line = (Palette.Crust, 5), IsDashed = true }, TakesPointers = false }
            ],
            Children = [_face.Around(72, 66)]
        };
        for (int i = 0; i < 5; i++)
        {
            // The stars are pale, because the player hasn't rated the game yet.
            var star = Icons.Image("exp", 92);
            star.Color = Color.White.Fade(.4f);
            line.Add(star.Around(188 + i * 90, 64));
        }
        return new()
        {
            Children =
            [
                Lettering.Sentence("", 42).Localized(Desc).Centred(1.3f).At(Left, 92, Width, 150),
                line.At(Left, 280, Width, 132),
                goToStoreButton.At(Left, 460, Width, 116),
                badButton.At(Left, 600, Width, 92)
            ]
        };
    }

    Panel CreateComplaint() => new()
    {
        Children =
        [
            Lettering.Sentence("", 42).Localized(BadDesc).Centred(1.3f).At(Left, 92, Width, 130),
            Icons.Image("letter", 250).Around(Left + Width / 2, 360), Icons.Image("teapot", 170).Around(Left + Width / 2 + 190, 400),
            Lettering.Sentence("", 36, Palette.Mocha).Localized(Reader).Centred().At(Left, 486, Width, 60),
            helpshiftButton.At(Left, 572, Width, 116),
        ],
    };

    void ShowPage()
    {
        _defaultView.Object.Active = !showSecondWindow;
        _badView.Object.Active = showSecondWindow;
        laterButton.At(Left, showSecondWindow || badButton.Object.Active ? 708 : 600, Width, showSecondWindow || badButton.Object.Active ? 84 : 92);
    }

    void Rate()
    {
        closeType = RateUsCloseType.FiveStars;
        StorageData.Data.SetRateUs();
        AppInformation.OpenApplicationPage();
        CloseWithResult(true);
    }

    void Complain()
    {
        showSecondWindow = true;
        StorageData.Data.SetRateUs();
        SoundConfig.C.shopChangeTabEvent.PlayOnceInUI();
        _book.Turn(ShowPage);
    }

    void AskForHelp()
    {
        Decline(RateUsCloseType.TellUs);
        HelpshiftSupport.ShowFAQ().Forget();
    }

    void Decline(RateUsCloseType how)
    {
        Note(how);
        Close();
    }

    /// <summary>Stores how the player has refused. After several refusals, the question only returns when the player reaches a new level.</summary>
    void Note(RateUsCloseType how)
    {
        closeType = how;
        if (StorageData.Data.showIndex > GlobalConfigs.Instance.NoRateUsMaxCount)
            StorageData.Data.SetRateUs();
    }
}
