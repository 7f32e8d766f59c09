namespace Corvane.Gui.Story;

/// <summary>Shows the end of a tale: its picture, the letters that the player has found, the main reward, and when the next tale starts.</summary>
public sealed class TaleCompleteScreen : UIScreen, IScreenSetup<(TaleData Completed, TaleData? Next, int Letters)>
{
    // The texts of NextTaleBookmark. They stay here, because their keys contain the name of this class.
    internal static readonly Lkey NextTale = "Next tale";
    internal static readonly Lkey NextTaleWait = "The next tale hasn't happened yet.";
    internal static readonly Lkey<int> NextTaleLocked = "The next tale begins at level [0]";
    internal static readonly Lkey<LString> NextTaleUnlocked = "Ready to begin: '[0]'";

    /// <summary>How far the picture is moved up, because the page covers its lower part, in UI units.</summary>
    const float PictureShift = 190;

    const float ScreenHeight = 1080;

    readonly Image _taleImage = new() { TakesPointers = false, Rect = { Anchor = Anchor.Center, Position = new(0, PictureShift) } };
    readonly Inscription _words = new(1380) { Rect = { Anchor = Anchor.Top, Position = new(0, -36) } };
    readonly BottomPanel _page = new(canClose: false) { Rect = { Size = new(1716, 306) } };
    readonly Label _descText = Lettering.Sentence("", 32), _awardText = Lettering.Plain("", 34).LeftAligned(24, 1.15f);
    readonly ShapeImage _awardPanel = new BlockShape(Palette.Card, 28, 8).Drawn();
    readonly Image _awardImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly NextTaleBookmark _nextTale = new();

    public TaleCompleteScreen()
    {
        _awardPanel.Add(_awardImage.Sized(230, 230).On(Anchor.Left, 118, 11), _awardText.In(Anchor.Fill, new(236, 24, 24, 26)));
        DoneButton = new BlockButton(Tone.Leaf, radius: 26) { FontSize = 42, Clicked = Close }.Localized(GlobalKeys.Complete);
        const float ButtonWidth = 186, BookmarkWidth = 250;
        // The distances from the right edge. The bookmark is between the award and the button.
        const float ToButton = 20, ToBookmark = ToButton + ButtonWidth + 18, ToAward = ToBookmark + BookmarkWidth + 28;
        _page.Content.Add(
            _descText.Sized(560, 190).In(Anchor.TopLeft, new(42, 64, 0, 0)),
            _awardPanel.Sized(550, 190).In(Anchor.TopRight, new(0, 52, ToAward, 0)),
            // The bookmark begins above the page.
            _nextTale.Sized(BookmarkWidth, 256).In(Anchor.TopRight, new(0, -14, ToBookmark, 0)),
            DoneButton.Sized(ButtonWidth, 100).In(Anchor.TopRight, new(0, 140, ToButton, 0)));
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
        if (hasMainReward)
            _awardImage.Show(await App.Assets.LoadAsync<Sprite>(tale.completeAwardImage.guid));
        _taleImage.Show(await App.Assets.LoadAsync<Sprite>(tale.completeImage.guid));
        Arrange();
    }

    public override void OutsideClick() { }

    /// <summary>Scales the page and the inscription down in narrow windows, and the picture so that it fills the window.</summary>
    protected override void Arrange()
    {
        float scale = FitWidth(1760);
        _page.Object.Scale = new(scale);
        _words.Object.Scale = new(scale);
        if (_taleImage.Sprite is not { } picture)
            return;
        var size = new Vector2(picture.Pixels.Width, picture.Pixels.Height);
        _taleImage.Rect.Size = size * MathF.Max(ScreenWidth / size.X, (ScreenHeight + 2 * PictureShift) / size.Y);
    }
}
