namespace Corvane.Gui.Story;

/// <summary>The left page of the journal: a chapter of the story, the player's story points, and the chest for completing the chapter.</summary>
public sealed class ChapterPage : UIComponent
{
    /// <summary>The size of the chest in the lower right corner, and its distance from the right edge of the page, in UI units.</summary>
    const float ChestSize = 190, ChestMargin = 2;

    /// <summary>The height of the strip with the chest's contents, its distance from the lower edge, and how far the chest overlaps it.</summary>
    const float StripHeight = 54, StripMargin = 20, Overlap = 90;

    /// <summary>The margins of the progress bar. With a chest, it is above the strip and ends at the chest. Otherwise, it is wider and lower.</summary>
    static readonly Edges BarWithChest = new(92, 0, ChestMargin + ChestSize, StripMargin + StripHeight + 12), BarAlone = new(92, 0, 58, 56);

    readonly Label _caption = Lettering.Plain("", 26, Palette.Mocha).Centred(), _title = Lettering.Plain("", 44).Centred(1);
    readonly Bar _bar = new(Tone.Honey, 46);
    readonly ProgressBar _progressBar;
    readonly Image _chest = Icons.Image("chapter1Chest", ChestSize);

    /// <summary>The contents of the chest. They are centred in the part of the strip that the chest doesn't cover.</summary>
    readonly ItemStackList _rewards = new(() => new ItemStackView(44))
    {
        container = new Row { With = [new PlateShape(Palette.Butter, StripHeight / 2).Drawn()], Gap = 20, Align = new(.5f), Padding = new(6, 0, Overlap, 0) }
    };

    readonly Panel _chestAndStrip = new();

    public ChapterPage()
    {
        _progressBar = new(_bar);
        _bar.Add(PointsIcon.On(Anchor.Left, -14, 4));
        _chest.TakesPointers = true;
        _chest.Object.Add(ChestButton);
        _chestAndStrip.Add(
            _rewards.container.Sized(height: StripHeight).In(Anchor.FillBottom, new(28, 0, ChestMargin + ChestSize - Overlap, StripMargin)),
            _chest.In(Anchor.BottomRight, new(0, 0, ChestMargin, 8)));
        // The lines overlap a little, because there is free space above and below their letters.
        var heading = new Column { Gap = -4, Stretches = true, Children = [_caption.Sized(height: 32), _title.Sized(height: 62)] };
        With = [new BlockShape(Palette.Card, 28, 7).Drawn()];
        Children = [heading.In(Anchor.FillTop, new(20, 14, 20, 0)), Picture.In(Anchor.Top, new(0, 112, 0, 0)), _bar, _chestAndStrip.In(Anchor.Fill)];
    }

    public ChapterPicture Picture { get; } = new();

    /// <summary>The icon at the progress bar, to which new story points fly.</summary>
    public UIComponent PointsIcon { get; } = Icons.Image("storyPoints", 104);

    public Button ChestButton { get; } = new();

    /// <param name="caption">The line above the chapter's title, such as "Chapter 3".</param>
    /// <param name="reward">The contents of the chest, or null to show no chest.</param>
    public void SetChapter(StoryChapterData chapter, LString caption, DropTable? reward)
    {
        _caption.Localized(caption);
        _title.Localized(chapter.opening?.caption);
        Picture.SetChapter(chapter);
        _chestAndStrip.Object.Active = reward != null;
        _bar.In(Anchor.FillBottom, reward == null ? BarAlone : BarWithChest);
        if (reward == null)
            return;
        _rewards.SetData(reward.PossibleReward);
        _chest.Sprite = App.Assets.Get<Sprite>(ItemStack.Chest(reward, 1).GetIcon());
    }

    /// <summary>Shows the player's story points on the progress bar. The bar changes gradually while the page is visible.</summary>
    public void SetPoints(int current, int goal, ProgressBarFormat format)
    {
        _progressBar.format = format;
        _progressBar.SetProgress(current, goal, useEasing: Object.IsLive);
    }
}
