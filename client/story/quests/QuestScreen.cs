using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows a quest when it starts, with its tasks and rewards, or thanks the player when it is complete.</summary>
public sealed class QuestScreen : QuestGiverScreen, IScreenSetup<ScenarioClientQuestBehavior>
{
    static readonly Lkey StartBuilding = "Show me";
    static readonly Lkey YouGet = "You get";

    const float TextWidth = 520, StageWidth = 408, StageHeight = 462;
    const float Top = 72;

    readonly Label _questText = Lettering.Sentence("", 33).WrappedAt(TextWidth - 72);
    readonly SimpleList<QuestStepView, QuestStepProgress> _steps = new(() => new QuestStepView())
    {
        container = new Column { Gap = 10, Rect = { Grow = 1 } }
    };
    readonly ItemStackList _rewardList = new(() => new ItemStackView(118, below: true)) { container = new Row { Gap = 60, Align = new(.5f) } };

    /// <summary>The text with the tasks below it. The rewards are at its lower end.</summary>
    readonly Column _words = new() { Gap = 28 };

    readonly Column _prize;
    readonly QuestPicture _picture = new();

    /// <summary>The picture for quests without tasks, such as those that open a chapter.</summary>
    readonly Image _topic = Icons.Image("storyPoints", 340);

    readonly UIComponent _completeMark = Badge.Check(52);
    ScenarioClientQuestBehavior? _quest;
    ItemStack[] _awards = [];
    bool _isCompleted, _opensChapter;

    public QuestScreen() : base(new(1260, 760), aside: 128, new CharacterFigure(1010).OnFoot(-62, 966))
    {
        _prize = new Column
        {
            Gap = 4,
            Padding = new(0, 18, 0, 6),
            Stretches = true,
            With = [(WellShape.Butter with { Radius = 30 }).Drawn()],
            Children =
            [
                Lettering.Plain("", 28, Palette.Mocha).Localized(YouGet).Centred().Sized(height: 34),
                _rewardList.container.Sized(height: 160)
            ]
        }.Sized(TextWidth);
        _words.Add(
            new Bubble(_questText) { Color = Palette.Butter, TailFrom = new(0, .5f), TailLength = 46, Radius = 34, Padding = new(36, 28) },
            _steps.container,
            _prize);
        OkButton = new BlockButton(Tone.Sky, radius: 32) { FontSize = 44, Clicked = () => OnClick().Forget() };
        Paper.Content.Add(
            _words.In(Anchor.TopRight, new(0, Top, 486, 0)),
            new Column { Gap = 32, Children = [CreateStage(), OkButton.Sized(StageWidth, 128)] }.In(Anchor.TopRight, new(0, Top, 30, 0)));
    }

    public BlockButton OkButton { get; }

    /// <summary>Whether the caller should open the journal next. True if the player has clicked the button and the completed quest opens a chapter.</summary>
    public bool LeadsToJournal { get; private set; }

    public Task Setup(ScenarioClientQuestBehavior data)
    {
        _quest = data;
        var quest = data.data;
        var chapter = StoriesData.Instance!.chapters.FirstOrDefault(chapter => quest.Equals(chapter.opening));
        var giver = quest.characters.FirstOrDefault();
        _isCompleted = quest.CanComplete();
        _opensChapter = chapter.opening != null;
        _awards = quest.GetAwards(data.progress);
        LeadsToJournal = false;

        ShowText(quest, giver);
        _rewardList.SetData(_awards);
        _prize.Object.Active = _awards.Length > 0;
        bool hasSteps = ShowSteps(quest, data.progress);
        _topic.Object.Active = !hasSteps;
        _topic.Sprite = App.Assets.Get<Sprite>(chapter.icon?.guid ?? "storyPoints");
        ArrangeText(isAlone: !hasSteps && _awards.Length == 0);
        ShowButton();
        return Giver.Show(giver);
    }

    /// <summary>Animates the rewards from this screen to their counters. Call it when the player has received them.</summary>
    public void DropRewards() => DropSystem.DropFrom(_prize.Rect, _awards);

    void ShowText(ScenarioQuestData quest, CharacterData? giver)
    {
        // Without a description, the bubble contains the quest's name, so the title is the character's name.
        bool isNamed = _isCompleted || !quest.description.EmptyKey;
        Paper.Board.Localized(isNamed ? quest.caption : giver?.caption);
        _questText.Localized(_isCompleted ? quest.finishText : quest.description.OrDefault(quest.caption));
    }

    /// <returns>False if the quest has no tasks or hasn't started.</returns>
    bool ShowSteps(ScenarioQuestData quest, QuestProgress? progress)
    {
        var steps = progress == null ? [] : quest.elements.Select(progress.GetStep).ToArray();
        bool hasSteps = steps.Length > 0;
        _steps.SetData(steps);
        _picture.Object.Active = hasSteps;
        if (hasSteps)
            _picture.Show(quest, progress);
        _completeMark.Object.Active = _isCompleted && hasSteps;
        return hasSteps;
    }

    /// <summary>Shows what the button does: it collects the rewards of a completed quest, or leads to the first task or the new chapter.</summary>
    void ShowButton()
    {
        bool isThanks = _isCompleted && !_opensChapter;
        OkButton.Localized(!isThanks ? StartBuilding : _awards.Length > 0 ? GlobalKeys.Collect : GlobalKeys.Ok);
        OkButton.Tone = isThanks ? Tone.Leaf : Tone.Sky;
        // The thanks for a quest can't be closed with the cross, only with the button that collects the rewards.
        Paper.Closing = isThanks ? null : Close;
    }

    Panel CreateStage()
    {
        var light = Icons.Image("fx-glow", 460);
        light.Color = Palette.White.Fade(.9f);
        return new Panel
        {
            With = [new WellShape(Color.Hex(0xE2F0CC), Color.Hex(0xC3DBA2), 34).Drawn()],
            Children = [light, _picture.Sized(380, 400).On(Anchor.Center, y: 10), _topic.On(Anchor.Center, y: 10), _completeMark.On(Anchor.BottomRight, 62, 62)]
        }.Sized(StageWidth, StageHeight);
    }

    /// <summary>Makes the text larger and centres it beside the picture if there are neither tasks nor rewards.</summary>
    void ArrangeText(bool isAlone)
    {
        _questText.FontSize = isAlone ? 40 : 33;
        _steps.container.Object.Active = !isAlone;
        _words.Align = new(0, isAlone ? .5f : 1);
        _words.Sized(TextWidth, isAlone ? StageHeight : 622);
    }

    /// <summary>Closes the screen. If the quest has just started, takes the player to its first task.</summary>
    async Task OnClick()
    {
        var quest = _quest;
        LeadsToJournal = _isCompleted && _opensChapter;
        Close();
        // Nothing else can be shown before this screen has closed.
        await this;
        if (!_isCompleted && quest?.progress is { } progress)
            await QuestGuide.Show(progress);
    }
}
