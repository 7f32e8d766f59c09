namespace Corvane.Gui.Story;

/// <summary>The left page of the journal: a chapter of the story, the player's story points, and the chest for completing the chapter.</summary>
public sealed class ChapterPage : UIComponent
{
    const float RewardHeight = 54;

    readonly Label _caption = Lettering.Plain("", 26, Palette.Mocha).Centred(), _title = Lettering.Plain("", 44).Centred(1);
    readonly Bar _bar = new(Tone.Honey, 46);
    readonly ProgressBar _progressBar;
    readonly ItemStackList _rewardList = new(() => new ItemStackView(44))
    {
        container = new Row
        {
            Gap = 20,
            Align = new(.5f),
            // The chest covers the right end of the row.
            Padding = new(6, 0, 90, 0),
            With = [new PlateShape(Palette.Butter, RewardHeight / 2).Drawn()]
        }
    };
    readonly Image _chest = Icons.Image("chapter1Chest", 190);
    readonly Panel _rewards = new();

    public ChapterPage()
    {
        _progressBar = new(_bar);
        _bar.Add(PointsIcon.On(Anchor.Left, -14, 4));
        _chest.TakesPointers = true;
        _chest.Object.Add(ChestButton);
        _rewards.Add(
            _rewardList.container.Sized(480, RewardHeight).In(Anchor.BottomLeft, new(28, 0, 0, 20)),
            _chest.In(Anchor.BottomRight, new(0, 0, 2, 8)));
        With = [new BlockShape(Palette.Card, 28, 7).Drawn()];
        Children =
        [
            new Column
            {
                Gap = -4,
                Stretches = true,
                Children = [_caption.Sized(height: 32), _title.Sized(height: 62)]
            }.In(Anchor.FillTop, new(20, 14, 20, 0)),
            Picture.In(Anchor.Top, new(0, 112, 0, 0)),
            _bar,
            _rewards.In(Anchor.Fill)
        ];
    }

    public ChapterPicture Picture { get; } = new();

    /// <summary>The icon at the progress bar, to which new story points fly.</summary>
    public UIComponent PointsIcon { get; } = Icons.Image("storyPoints", 104);

    public Button ChestButton { get; } = new();

    /// <param name="reward">The contents of the chest, or null to show no chest.</param>
    public void SetChapter(StoryChapterData chapter, LString caption, DropTable? reward)
    {
        _caption.Localized(caption);
        _title.Localized(chapter.opening?.caption);
        Picture.SetChapter(chapter);
        _rewardList.SetData(reward?.PossibleReward ?? []);
        _rewards.Object.Active = reward != null;
        if (reward != null)
            _chest.Sprite = App.Assets.Get<Sprite>(ItemStack.Chest(reward, 1).GetIcon());
        // Without rewards below it, the progress bar is wider and lower.
        _bar.In(Anchor.FillBottom, reward != null ? new(92, 0, 192, 86) : new(92, 0, 58, 56));
    }

    /// <summary>Shows the player's story points on the progress bar. The bar changes gradually while the page is visible.</summary>
    public void SetPoints(int current, int goal, ProgressBarFormat format)
    {
        _progressBar.format = format;
        _progressBar.SetProgress(current, goal, useEasing: Object.IsLive);
    }
}
