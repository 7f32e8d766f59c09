using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows a quest when it starts, with its tasks and rewards, or thanks the player when it is complete.</summary>
public sealed class QuestScreen : QuestGiverScreen, IScreenSetup<ScenarioClientQuestBehavior>
{
    static readonly Lkey StartBuilding = "Show me";
    static readonly Lkey YouGet = "You get";

    /// <summary>The left edge and the width of the text and the tasks on the paper, in UI units.</summary>
    const float Left = 226, TextWidth = 520;

    const float StageTop = 72, StageHeight = 462;

    readonly Label _questText = Lettering.Sentence("", 33);
    readonly Bubble _bubble;
    readonly SimpleList<QuestStepView, QuestStepProgress> _steps = new(() => new QuestStepView())
    {
        container = new Panel { With = [new Column { Gap = 10, FitsWidth = true, FitsHeight = true }] }
    };
    readonly ItemStackList _rewardList = new(() => new ItemStackView(118, below: true))
    {
        container = new Panel { With = [new Row { Gap = 60, Align = new(.5f) }] }
    };
    readonly Panel _prize, _stage;
    readonly QuestPicture _picture = new();

    /// <summary>The picture for quests without tasks, such as those that open a chapter.</summary>
    readonly Image _topic = Icons.Image("storyPoints", 340);

    readonly UIComponent _completeMark = Badge.Check(52);
    ScenarioClientQuestBehavior? _quest;
    ItemStack[] _awards = [];
    bool _isCompleted, _opensChapter;

    public QuestScreen() : base(128, new(1260, 760))
    {
        _questText.MaxWidth = TextWidth - 72;
        _bubble = new(_questText) { Color = Palette.Butter, TailFrom = new(0, .5f), TailLength = 46, Radius = 34, Padding = new(36, 28) };
        _prize = new Panel { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 30 }, TakesPointers = false }] };
        _prize.Add(
            Lettering.Plain("", 28, Palette.Mocha).Localized(YouGet).At(0, 18, TextWidth, 34).Centred(),
            _rewardList.container.At(0, 56, TextWidth, 160));
        var light = Icons.Image("fx-glow", 460);
        light.Color = Palette.White.Fade(.9f);
        _stage = new Panel { With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xE2F0CC), Color.Hex(0xC3DBA2), 34), TakesPointers = false }] };
        _stage.Add(light.Around(204, 231), _picture.Around(204, 221, 380, 400), _topic.Around(204, 221), _completeMark.Around(346, 400));
        OkButton = new BlockButton(Tone.Sky, radius: 32) { FontSize = 44, Clicked = () => OnClick().Forget() };
        Paper.Content.Add(_bubble, _steps.container, _prize, _stage, OkButton.At(794, 566, 408, 128));
    }

    public BlockButton OkButton { get; }

    /// <summary>Whether the caller should open the journal next. True if the player has clicked the button and the completed quest opens a chapter.</summary>
    public bool LeadsToJournal { get; private set; }

    public Task Setup(ScenarioClientQuestBehavior data)
    {
        _quest = data;
        var quest = data.data;
        _isCompleted = quest.CanComplete();
        var giver = quest.characters.FirstOrDefault();
        // Without a description, the bubble contains the quest's name, so the title is the character's name.
        bool isNamed = _isCompleted || !quest.description.EmptyKey;
        Paper.Board.Localized(isNamed ? quest.caption : giver?.caption);
        _questText.Localized(_isCompleted ? quest.finishText : quest.description.OrDefault(quest.caption));
        var steps = data.progress is { } progress ? quest.elements.Select(progress.GetStep).ToArray() : [];
        _awards = quest.GetAwards(data.progress);
        _steps.SetData(steps);
        _rewardList.SetData(_awards);
        _prize.Object.Active = _awards.Length > 0;
        _picture.Object.Active = steps.Length > 0;
        _topic.Object.Active = steps.Length == 0;
        var chapter = StoriesData.Instance!.chapters.FirstOrDefault(chapter => quest.Equals(chapter.opening));
        (_opensChapter, LeadsToJournal) = (chapter.opening != null, false);
        _topic.Sprite = App.Assets.Get<Sprite>(chapter.icon?.guid ?? "storyPoints");
        if (steps.Length > 0)
            _picture.Show(quest, data.progress);
        _completeMark.Object.Active = _isCompleted && steps.Length > 0;
        bool isThanks = _isCompleted && !_opensChapter;
        OkButton.Localized(!isThanks ? StartBuilding : _awards.Length > 0 ? GlobalKeys.Collect : GlobalKeys.Ok);
        OkButton.Tone = isThanks ? Tone.Leaf : Tone.Sky;
        // The thanks for a quest can't be closed with the cross, only with the button that collects the rewards.
        Paper.Closing = isThanks ? null : Close;
        ArrangeParts(steps.Length, _awards.Length);
        return ShowGiver(giver, 1010, new(-62, 966));
    }

    /// <summary>Animates the rewards from this screen to their counters. Call it when the player has received them.</summary>
    public void DropRewards() => DropSystem.DropFrom(_prize.Rect, _awards);

    /// <summary>Positions the parts of the screen. Without tasks and rewards, the text is larger and vertically centred.</summary>
    void ArrangeParts(int steps, int awards)
    {
        bool isBare = steps == 0 && awards == 0;
        _stage.At(794, StageTop, 408, StageHeight);
        _questText.FontSize = isBare ? 40 : 33;
        float height = _questText.Measure(_questText.MaxWidth).Y + 56;
        _bubble.At(Left, isBare ? StageTop + (StageHeight - height) / 2 : 72);
        float top = 72 + height + 28;
        _steps.container.At(Left, top);
        _prize.At(Left, MathF.Max(472, top + steps * 98 + 10), TextWidth, 222);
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
