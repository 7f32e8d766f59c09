namespace Corvane.Gui.Story;

/// <summary>Shows the end of a tale: its picture, the letters that the player has found, the main reward, and when the next tale starts.</summary>
public sealed class TaleCompleteScreen : UIScreen, IScreenSetup<(TaleData Completed, TaleData? Next, int Letters)>
{
    // The texts of NextTaleBookmark. They stay here, because their keys contain the name of this class.
    internal static readonly Lkey NextTale = "Next tale";
    internal static readonly Lkey NextTaleWait = "The next tale hasn't happened yet.";
    internal static readonly Lkey<int> NextTaleLocked = "The next tale begins at level [0]";
    internal static readonly Lkey<LString> NextTaleUnlocked = "Ready to begin: '[0]'";

    /// <summary>The width of the page at the lower edge of the screen, and the width that must fit into the window, in UI units.</summary>
    const float PageWidth = 1716, NeededWidth = PageWidth + 44;

    /// <summary>The distance of the picture's centre from that of the screen. The picture is higher, because the page covers its lower part.</summary>
    const float PictureShift = 190;

    readonly Image _taleImage = new() { TakesPointers = false };
    readonly Inscription _words = new(width: 1380) { With = [new WindowFit(NeededWidth)] };
    readonly BottomPanel _page = new(canClose: false) { With = [new WindowFit(NeededWidth)] };
    readonly Label _descText = Lettering.Sentence("", 32);

    /// <summary>The main reward. Only visible if the player has found all letters.</summary>
    readonly ShapeImage _awardPanel = new BlockShape(Palette.Card, 28, 8).Drawn();

    readonly Image _awardImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _awardText = Lettering.Plain("", 34).LeftAligned(24, 1.15f);
    readonly NextTaleBookmark _nextTale = new();

    public TaleCompleteScreen()
    {
        const float buttonWidth = 186;
        DoneButton = new BlockButton(Tone.Leaf, radius: 26) { FontSize = 42, Clicked = Close }.Localized(GlobalKeys.Complete);
        // The picture of the reward is higher than its panel.
        _awardPanel.Add(_awardImage.Sized(230, 230).On(Anchor.Left, 118, 11), _awardText.In(Anchor.Fill, new(236, 24, 24, 26)));
        // The bookmark begins above the page.
        var awardAndBookmark = new Row { Gap = 28, Align = new(1, 0), Children = [_awardPanel.Sized(550, 190), _nextTale.Sized(250, 256)] };
        _page.Content.Add(
            _descText.Sized(560, 190).In(Anchor.TopLeft, new(42, 64, 0, 0)),
            awardAndBookmark.Sized(height: 256).In(Anchor.FillTop, new(0, -14, 20 + buttonWidth + 18, 0)),
            DoneButton.Sized(buttonWidth, 100).In(Anchor.TopRight, new(0, 140, 20, 0)));
        var background = new Image { Color = Color.Hex(0x2B3350) }.In(Anchor.Fill);
        Children = [background, _taleImage.On(Anchor.Center, y: PictureShift), _words.In(Anchor.Top, new(0, 36, 0, 0)), _page.Sized(PageWidth, 306)];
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

    /// <summary>Enlarges the picture until it fills the screen, although its centre is higher.</summary>
    protected override void Arrange()
    {
        const float screenHeight = 1080;
        if (_taleImage.Sprite is not { } picture)
            return;
        var size = picture.Pixels.Size;
        _taleImage.Rect.Size = size * MathF.Max(ScreenWidth / size.X, (screenHeight + 2 * PictureShift) / size.Y);
    }
}
