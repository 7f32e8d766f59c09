using Corvane.Kit;

namespace Corvane.Gui.Story;

/// <summary>Shows the end of a tale: its picture, the letters that the player has found, the main reward, and when the next tale starts.</summary>
public sealed class TaleCompleteScreen : UIScreen, IScreenSetup<(TaleData Completed, TaleData? Next, int Letters)>
{
    static readonly Lkey NextTale = "Next tale";
    static readonly Lkey NextTaleWait = "The next tale hasn't happened yet.";
    static readonly Lkey<int> NextTaleLocked = "The next tale begins at level [0]";
    static readonly Lkey<LString> NextTaleUnlocked = "Ready to begin: '[0]'";

    const float PictureShift = 190;

    readonly Image _taleImage = new() { TakesPointers = false, Rect = { Anchor = Anchor.Center } };
    readonly Inscription _words = new(1380) { Rect = { Anchor = Anchor.Top } };
    readonly BottomPanel _page = new() { Rect = { Size = new(1716, 306) } };
    readonly Label _descText = Lettering.Sentence("", 32),
        _awardText = Lettering.Plain("", 34),
        _nextCaption = Lettering.Outlined("", 28, Tone.Sky.Ink),
        _nextTaleText = Lettering.Plain("", 22, Palette.White);
    readonly Panel _awardPanel = new() { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8), TakesPointers = false }] };
    readonly Image _awardImage = new() { KeepsAspect = true, TakesPointers = false }, _levelBadge = Icons.Image("exp", 92);
    readonly Label _levelText = Lettering.Outlined("", 34);
    readonly UIComponent _newBadge = new Badge("!", Tone.Honey, 32);

    public TaleCompleteScreen()
    {
        // Hide the close button: the screen closes only with DoneButton.
        _page.Object.GetBelow<RoundButton>()!.Object.Active = false;
        (_awardText.Wraps, _awardText.Align, _awardText.LineSpacing, _awardText.MinFontSize) = (true, new(0, .5f), 1.15f, 24);
        (_nextTaleText.Wraps, _nextTaleText.Align, _nextTaleText.LineSpacing, _nextTaleText.MinFontSize) = (true, new(.5f), 1.05f, 18);
        _awardPanel.Add(_awardImage.Around(118, 84, 230, 230), _awardText.At(236, 24, 290, 140));
        _levelBadge.Add(_levelText.Around(46, 48));
        var bookmark = new Panel { With = [new ShapeImage { Shape = new BookmarkShape(Tone.Sky), TakesPointers = false }] };
        bookmark.Add(_nextCaption.Around(125, 32), _nextTaleText.At(24, 48, 202, 70), _levelBadge.Around(125, 164), _newBadge.Around(125, 164));
        DoneButton = new BlockButton(Tone.Leaf, radius: 26) { FontSize = 42, Clicked = Close }.Localized(GlobalKeys.Complete);
        _page.Content.Add(
            _descText.At(42, 64, 560, 190),
            _awardPanel.At(636, 52, 550, 190),
            bookmark.At(1214, -14, 250, 256),
            DoneButton.At(1482, 140, 186, 100));
        Children = [new Image { Color = Color.Hex(0x2B3350), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _taleImage, _words, _page];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public BlockButton DoneButton { get; }

    public async Task Setup((TaleData Completed, TaleData? Next, int Letters) data)
    {
        var (tale, next, letters) = data;
        _page.Board.Localized(tale.caption);
        _descText.Localized(tale.completeDesc);
        _awardText.Localized(tale.completeAwardDesc);
        bool isLocked = next?.GetRequirement() != null;
        _levelBadge.Object.Active = isLocked;
        _newBadge.Object.Active = next != null && !isLocked;
        // The title names a locked tale. One that can start is named in the text below the title.
        var caption = isLocked ? next!.caption : NextTale;
        _nextCaption.Localized(caption);
        _nextCaption.FontSize = Placing.Fitting(caption.ToString(), 28, 206);
        _nextTaleText.Localized(next == null ? NextTaleWait : isLocked ? NextTaleLocked[next.level] : NextTaleUnlocked[next.caption]);
        // If there is no next tale, the text has more space, since no level is shown below it.
        _nextTaleText.FontSize = next == null ? 28 : 22;
        _nextTaleText.Rect.Size = new(202, next == null ? 150 : 70);
        _levelText.Text = $"{next?.level}";
        _words.SetTale(tale, isCompleted: true);
        _words.Show(Math.Min(letters, tale.TotalRewardAmount));
        _awardPanel.Object.Active = !tale.completeAwardImage.IsNull() && letters >= tale.TotalRewardAmount;
        if (!tale.completeAwardImage.IsNull())
            _awardImage.Show(await App.Assets.LoadAsync<Sprite>(tale.completeAwardImage.guid));
        _taleImage.Show(await App.Assets.LoadAsync<Sprite>(tale.completeImage.guid));
        Arrange();
    }

    /// <summary>Does nothing: a click beside the page doesn't close the screen.</summary>
    public override void OutsideClick() { }

    /// <summary>Scales the picture so that it fills the window.</summary>
    protected override void Arrange()
    {
        float scale = FitWidth(1760);
        _page.Object.Scale = _words.Object.Scale = new(scale);
        _words.Rect.Position = new(0, -36);
        if (_taleImage.Sprite is not { } picture)
            return;
        var size = new Vector2(picture.Pixels.Width, picture.Pixels.Height);
        // The picture is moved up, because the page covers its lower part.
        _taleImage.Rect.Position = new(0, PictureShift);
        _taleImage.Rect.Size = size * MathF.Max(ScreenWidth / size.X, (1080 + 2 * PictureShift) / size.Y);
    }
}
