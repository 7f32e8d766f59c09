using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows a quest when it starts, with its tasks and rewards, or thanks the player when it is complete.</summary>
public sealed class QuestScreen : QuestGiverScreen, IScreenSetup<ScenarioClientQuestBehavior>
{
    static readonly Lkey StartBuilding = "Show me";
    static readonly Lkey YouGet = "You get";

    /// <summary>The widths of the two columns, and the height of the picture in the right one, in UI units.</summary>
    const float LeftWidth = 520, RightWidth = 408, PictureHeight = 462;

    static readonly Edges BubblePadding = new(36, 28);

    readonly Label _questText = Lettering.Sentence("").WrappedAt(LeftWidth - BubblePadding.Width);
    readonly Column _textArea = new() { Align = new(0, .5f), FitsHeight = true };
    readonly SimpleList<QuestStepView, QuestStepProgress> _steps = new(() => new QuestStepView()) { container = new Column { Gap = 10, Rect = { Grow = 1 } } };
    readonly ItemStackList _rewardList = new(() => new ItemStackView(118, below: true)) { container = new Row { Gap = 60, Align = new(.5f) } };
    readonly Column _prize;
    readonly QuestStage _picture = new();
    ItemStack[] _awards = [];

    public QuestScreen() : base(new(1260, 760), aside: 128, new CharacterFigure(1010).OnFoot(-62, 966))
    {
        _textArea.Add(new Bubble(_questText) { Color = Palette.Butter, TailFrom = new(0, .5f), TailLength = 46, Radius = 34, Padding = BubblePadding });
        _prize = new Column
        {
            Gap = 4,
            Padding = new(0, 18, 0, 6),
            Stretches = true,
            With = [(WellShape.Butter with { Radius = 30 }).Drawn()],
            Children = [Lettering.Plain("", 28, Palette.Mocha).Localized(YouGet).Centred().Sized(height: 34), _rewardList.container.Sized(height: 160)]
        };
        var left = new Column { Gap = 28, Children = [_textArea, _steps.container, _prize.Sized(LeftWidth)] };
        var right = new Column { Gap = 32, Children = [_picture.Sized(RightWidth, PictureHeight), OkButton.Sized(RightWidth, 128)] };
        // Both columns have the same height, so the rewards end at the lower edge of the button.
        Paper.Content.Add(new Row { Gap = 48, Stretches = true, Children = [left.Sized(LeftWidth), right] }.In(Anchor.TopRight, new(0, 72, 30, 0)));
    }

    /// <summary>Why the screen opens: a quest has started, a completed quest opens a chapter of the story, or any other quest is complete.</summary>
    enum Occasion { Start, NewChapter, Thanks }

    public BlockButton OkButton { get; } = new(Tone.Sky, radius: 32) { FontSize = 44 };

    /// <summary>Whether the caller should open the journal next. True if the player has clicked the button and the completed quest opens a chapter.</summary>
    public bool LeadsToJournal { get; private set; }

    public Task Setup(ScenarioClientQuestBehavior quest)
    {
        var data = quest.data;
        var giver = data.characters.FirstOrDefault();
        bool isCompleted = data.CanComplete();
        // If the quest opens no chapter, this is an empty value without an opening.
        var chapter = StoriesData.Instance!.chapters.FirstOrDefault(chapter => data.Equals(chapter.opening));
        var occasion = !isCompleted ? Occasion.Start : chapter.opening != null ? Occasion.NewChapter : Occasion.Thanks;
        _awards = data.GetAwards(quest.progress);
        LeadsToJournal = false;

        ShowText(data, giver, isCompleted);
        ShowTasksAndRewards(quest.progress is { } progress ? [.. data.elements.Select(progress.GetStep)] : []);
        _picture.Show(data, quest.progress, topic: chapter.icon?.guid ?? "storyPoints", isCompleted);
        ShowButton(occasion);
        OkButton.Clicked = () => OnClick(quest, occasion).Forget();
        return Giver.Show(giver);
    }

    /// <summary>Animates the rewards from this screen to their counters. Call it when the player has received them.</summary>
    public void DropRewards() => DropSystem.DropFrom(_prize.Rect, _awards);

    void ShowText(ScenarioQuestData data, CharacterData? giver, bool isCompleted)
    {
        // Without a description, the bubble contains the quest's name, so the title is the character's name.
        bool isNamed = isCompleted || !data.description.EmptyKey;
        Paper.Board.Localized(isNamed ? data.caption : giver?.caption);
        _questText.Localized(isCompleted ? data.finishText : data.description.OrDefault(data.caption));
    }

    /// <summary>Shows the tasks and the rewards. If there are neither, enlarges the text and centres it beside the picture.</summary>
    void ShowTasksAndRewards(QuestStepProgress[] steps)
    {
        _steps.SetData(steps);
        _rewardList.SetData(_awards);
        _prize.Object.Active = _awards.Length > 0;
        bool isTextAlone = steps.Length == 0 && _awards.Length == 0;
        _questText.FontSize = isTextAlone ? 40 : 33;
        _textArea.Rect.MinHeight = isTextAlone ? PictureHeight : null;
    }

    /// <summary>Shows what the button does: it leads to the first task or to the journal with the new chapter, or collects the rewards.</summary>
    void ShowButton(Occasion occasion)
    {
        bool isThanks = occasion == Occasion.Thanks;
        OkButton.Localized(!isThanks ? StartBuilding : _awards.Length > 0 ? GlobalKeys.Collect : GlobalKeys.Ok);
        OkButton.Tone = isThanks ? Tone.Leaf : Tone.Sky;
        // The thanks for a quest have no close button. The player gets the rewards even after a click outside.
        Paper.Closing = isThanks ? null : Close;
    }

    /// <summary>Closes the screen. If the quest has just started, takes the player to its first task.</summary>
    async Task OnClick(ScenarioClientQuestBehavior quest, Occasion occasion)
    {
        LeadsToJournal = occasion == Occasion.NewChapter;
        Close();
        // Nothing else can be shown before this screen has closed.
        await this;
        if (occasion == Occasion.Start && quest.progress is { } progress)
            await QuestGuide.Show(progress);
    }
}
