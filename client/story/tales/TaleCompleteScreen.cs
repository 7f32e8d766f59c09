namespace Corvane.Gui.Story;

/// <summary>Shows the end of a tale: its picture, the letters that the player has found, the main reward, and when the next tale starts.</summary>
public sealed class TaleCompleteScreen : UIScreen, IScreenSetup<(TaleData Completed, TaleData? Next, int Letters)>
{
    // The texts of NextTaleBookmark. They stay here, because their keys contain the name of this class.
    internal static readonly Lkey NextTale = "Next tale";
    internal static readonly Lkey NextTaleWait = "The next tale hasn't happened yet.";
    internal static readonly Lkey<int> NextTaleLocked = "The next tale begins at level [0]";
    internal static readonly Lkey<LString> NextTaleUnlocked = "Ready to begin: '[0]'";

    /// <summary>The height for which the screen is designed, and how far the picture is moved up, because the page covers its lower part.</summary>
    const float ScreenHeight = 1080, PictureShift = 190;

    /// <summary>The width of the inscription's beam and of the page below it, in UI units.</summary>
    const float BeamWidth = 1380, PageWidth = 1716;

    readonly Image _taleImage = new() { TakesPointers = false, Rect = { Anchor = Anchor.Center, Position = new(0, PictureShift) } };
    readonly Inscription _words = new(BeamWidth) { Rect = { Anchor = Anchor.Top, Position = new(0, -36) } };
    readonly BottomPanel _page = new(canClose: false) { Rect = { Size = new(PageWidth, 306) } };
    readonly Label _descText = Lettering.Sentence("", 32), _awardText = Lettering.Plain("", 34).LeftAligned(24, 1.15f);

    /// <summary>The main reward. Only visible if the player has found all letters.</summary>
    readonly ShapeImage _awardPanel = new BlockShape(Palette.Card, 28, 8).Drawn();

    readonly Image _awardImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly NextTaleBookmark _nextTale = new();

    public TaleCompleteScreen()
    {
        // The picture of the reward is higher than its panel.
        _awardPanel.Add(_awardImage.Sized(230, 230).On(Anchor.Left, 118, 11), _awardText.In(Anchor.Fill, new(236, 24, 24, 26)));
        DoneButton = new BlockButton(Tone.Leaf, radius: 26) { FontSize = 42, Clicked = Close }.Localized(GlobalKeys.Complete);
        FillPage();
        Children = [new Image { Color = Color.Hex(0x2B3350) }.In(Anchor.Fill), _taleImage, _words, _page];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public BlockButton DoneButton { get; }

    public async Task Setup((TaleData Completed, TaleData? Next, int Letters) data)
    {
        var (tale, next, letters) = data;
        _page.Board.Localized(tale.caption);
        _descText.Localized(tale.completeDesc);
        _awardText.Localized(tale.completeAwardDesc);
        _nextTale.Show(next);
        _words.SetTale(tale, isCompleted: true);
        _words.Show(Math.Min(letters, tale.TotalRewardAmount));
        bool hasMainReward = letters >= tale.TotalRewardAmount && !tale.completeAwardImage.IsNull();
        _awardPanel.Object.Active = hasMainReward;
        var loadingPicture = App.Assets.LoadAsync<Sprite>(tale.completeImage.guid);
        if (hasMainReward)
            _awardImage.Show(await App.Assets.LoadAsync<Sprite>(tale.completeAwardImage.guid));
        _taleImage.Show(await loadingPicture);
        Arrange();
    }

    /// <summary>Does nothing, so that only the button closes the screen.</summary>
    public override void OutsideClick() { }

    /// <summary>Scales the page and the inscription down in narrow windows, and the picture so that it fills the window.</summary>
    protected override void Arrange()
    {
        float scale = FitWidth(PageWidth + 44);
        _page.Object.Scale = new(scale);
        _words.Object.Scale = new(scale);
        if (_taleImage.Sprite is not { } picture)
            return;
        var size = new Vector2(picture.Pixels.Width, picture.Pixels.Height);
        // Although the picture is moved up, it reaches the lower edge.
        _taleImage.Rect.Size = size * MathF.Max(ScreenWidth / size.X, (ScreenHeight + 2 * PictureShift) / size.Y);
    }

    /// <summary>Fills the page, from left to right: how the tale has ended, the main reward, the bookmark and the button.</summary>
    void FillPage()
    {
        const float ButtonWidth = 186, BookmarkWidth = 250;
        // The distances from the right edge of the page.
        const float ToButton = 20, ToBookmark = ToButton + ButtonWidth + 18, ToAward = ToBookmark + BookmarkWidth + 28;
        _page.Content.Add(
            _descText.Sized(560, 190).In(Anchor.TopLeft, new(42, 64, 0, 0)),
            _awardPanel.Sized(550, 190).In(Anchor.TopRight, new(0, 52, ToAward, 0)),
            // The bookmark begins above the page.
            _nextTale.Sized(BookmarkWidth, 256).In(Anchor.TopRight, new(0, -14, ToBookmark, 0)),
            DoneButton.Sized(ButtonWidth, 100).In(Anchor.TopRight, new(0, 140, ToButton, 0)));
    }
}
