using Corvane.Network;
using Corvane.Services;

namespace Corvane.Gui.Services;

/// <summary>Asks the player to review the game. The result is true if the player opened the store page.</summary>
public sealed partial class RateUsScreen : UIScreen<bool>, IScreenSetup
{
    /// <summary>The distance between the content of the book's right page and its edges, in UI units.</summary>
    const float PageMargin = 66;

    static readonly Lkey Desc = "One line is still free. It's yours, whenever you like.";
    static readonly Lkey GoToStore = "Write something";
    static readonly Lkey Bad = "Something's bothering me";
    static readonly Lkey Later = "Another time";
    static readonly Lkey BadDesc = "What's bothering you? Sit down and tell us.";
    static readonly Lkey Reader = "A real person reads it.";
    static readonly Lkey TellUs = "Tell us";

    readonly AvatarFace _face = new(46);
    readonly GuestBook _book;
    readonly Panel _bookContainer;
    readonly Column _defaultView, _badView;

    /// <summary>How the player has closed the screen, for analytics.</summary>
    RateUsCloseType closeType;

    /// <summary>Whether the book shows its second page, on which the player can complain.</summary>
    bool showSecondWindow;

    public RateUsScreen()
    {
        fade = BlurredWorld();
        _book = new() { Closing = () => Decline(showSecondWindow ? RateUsCloseType.SecondWindowDefaultClose : RateUsCloseType.FirstWindowDefaultClose) };
        goToStoreButton.Clicked = Rate;
        badButton.Clicked = Complain;
        helpshiftButton.Clicked = AskForHelp;
        laterButton.Clicked = () => Decline(RateUsCloseType.Later);
        _defaultView = CreateInvitation();
        _badView = CreateComplaint();
        _book.Page.Add(_defaultView.In(Anchor.Fill), _badView.In(Anchor.Fill), laterButton);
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
        closeType = RateUsCloseType.FirstWindowDefaultClose;
        showSecondWindow = false;
        // The button is hidden if there is no support that would read complaints.
        badButton.Object.Active = HelpshiftSupport.IsAvailable;
        ShowPage();
        GameSceneRateUsObserver.Get()?.Reset();
        var asked = StorageData.Data;
        asked.SetLastShowTime();
        asked.AddShowIndex();
        AnalyticsEvent.ShowRateUs(asked.showIndex).ClientTrack();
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

    Column CreateInvitation() => Page(
        Lettering.Sentence("", 42).Localized(Desc).Centred(1.3f).Sized(height: 156),
        CreateFreeLine().Sized(height: 132),
        new Column { Gap = 24, Stretches = true, Children = [goToStoreButton.Sized(height: 116), badButton.Sized(height: 92)] });

    Column CreateComplaint() => Page(
        Lettering.Sentence("", 42).Localized(BadDesc).Centred(1.3f).Sized(height: 130),
        new Panel { Children = [Icons.Image("letter", 250).On(Anchor.Center), Icons.Image("teapot", 170).On(Anchor.Center, 190, -40)] }.Sized(height: 184),
        Lettering.Sentence("", 36, Palette.Mocha).Localized(Reader).Centred().Sized(height: 60),
        helpshiftButton.Sized(height: 116));

    /// <summary>Creates the content of the book's right page.</summary>
    static Column Page(params ReadOnlySpan<UIComponent> content)
    {
        var page = new Column { Gap = 36, Stretches = true, Padding = new(PageMargin, 92, PageMargin, 0) };
        page.Add(content);
        return page;
    }

    /// <summary>Creates the line of the guest book that is reserved for the player, with five stars.</summary>
    Row CreateFreeLine()
    {
        var stars = new Row { Gap = -2 };
        for (int i = 0; i < 5; i++)
        {
            // The stars are pale, because the player hasn't rated the game yet.
            var star = Icons.Image("exp", 92);
            star.Color = Color.White.Fade(.4f);
            stars.Add(star);
        }
        return new()
        {
            Gap = 24,
            Align = new(0, .5f),
            Padding = new(26, 0),
            With = [new PlateShape(Palette.Butter.Fade(.6f), 30) { Line = (Palette.Crust, 5), IsDashed = true }.Drawn()],
            Children = [_face, stars]
        };
    }

    void ShowPage()
    {
        _defaultView.Object.Active = !showSecondWindow;
        _badView.Object.Active = showSecondWindow;
        // This button is at the lower end of both pages. Without the button for complaints above it, it takes the place of that button.
        bool isLast = showSecondWindow || badButton.Object.Active;
        laterButton.Sized(height: isLast ? 84 : 92).In(Anchor.FillTop, new(PageMargin, isLast ? 708 : 600, PageMargin, 0));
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
