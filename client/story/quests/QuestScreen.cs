using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Somebody asks for something, or thanks for it.</summary>
public sealed class QuestScreen : GiverScreen, IScreenSetup<ScenarioClientQuestBehavior>
{
    static readonly Lkey StartBuilding = "Show me";
    static readonly Lkey YouGet = "You get";

    /// <summary>Of the paper, right of who speaks.</summary>
    const float Left = 226, Wide = 520;

    const float StageTop = 72, StageHeight = 462;

    readonly Label _questText = Lettering.Sentence("", 33);
    readonly Bubble _bubble;
    readonly SimpleList<QuestStepView, QuestStepProgress> _steps = new(() => new QuestStepView()) { container = new Panel { With = [new Column { Gap = 10, FitsWidth = true, FitsHeight = true }] } };
    readonly ItemStackList _rewardList = new(() => new ItemStackView(118, below: true)) { container = new Panel { With = [new Row { Gap = 60, Align = new(.5f) }] } };
    readonly Panel _prize, _stage;
    readonly QuestPicture _picture = new();

    /// <summary>Of a chapter that begins, or whatever else has no tasks.</summary>
    readonly Image _topic = Icons.Image("storyPoints", 340);

    readonly UIComponent _completeMark = Badge.Check(52);
    ScenarioClientQuestBehavior? _quest;
    ItemStack[] _awards = [];
    bool _isCompleted, _opensChapter;

    public QuestScreen() : base(128, new(1260, 760))
    {
        _bubble = new(_questText) { Color = Palette.Butter, TailFrom = new(0, .5f), TailLength = 46, Radius = 34, Padding = new(36, 28) };
        _prize = new Panel { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 30 }, TakesPointers = false }] };
        _prize.Add(Lettering.Plain("", 28, Palette.Mocha).Localized(YouGet).At(0, 18, Wide, 34).Centred(), _rewardList.container.At(0, 56, Wide, 160));
        var light = Icons.Image("fx-glow", 460);
        light.Color = Palette.White.Fade(.9f);
        _stage = new Panel { With = [new ShapeImage { Shape = new WellShape(Color.Hex(0xE2F0CC), Color.Hex(0xC3DBA2), 34), TakesPointers = false }] };
        _stage.Add(light.Around(204, 231), _picture.Around(204, 221, 380, 400), _topic.Around(204, 221), _completeMark.Around(346, 400));
        OkButton = new BlockButton(Tone.Sky, radius: 32) { FontSize = 44, Clicked = () => OnClick().Forget() };
        Paper.Content.Add(_bubble, _steps.container, _prize, _stage, OkButton.At(794, 566, 408, 128));
    }

    public BlockButton OkButton { get; }

    /// <summary>The player wants to see the tasks of the chapter that has just begun.</summary>
    public bool LeadsToJournal { get; private set; }

    public Task Setup(ScenarioClientQuestBehavior data)
    {
        _quest = data;
        var quest = data.data;
        _isCompleted = quest.CanComplete();
        var giver = quest.characters.FirstOrDefault();
        // Who has nothing more to say than the quest's name says that.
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
        // Nobody leaves a reward lying.
        Paper.Closing = isThanks ? null : Close;
        Lay(steps.Length, _awards.Length);
        return ShowGiver(giver, 1010, new(-62, 966));
    }

    /// <summary>The player has got them. They fly to the counters from where the paper showed them.</summary>
    public void DropRewards() => DropSystem.DropFrom(_prize.Rect, _awards);

    /// <summary>A page that only opens a chapter has nothing but words.</summary>
    void Lay(int steps, int awards)
    {
        bool isBare = steps == 0 && awards == 0;
        _stage.At(794, StageTop, 408, StageHeight);
        _questText.FontSize = isBare ? 40 : 33;
        _questText.FitWidth(Wide - 72);
        float height = _questText.Measure(Wide - 72).Y + 56;
        _bubble.At(Left, isBare ? StageTop + (StageHeight - height) / 2 : 72);
        float top = 72 + height + 28;
        _steps.container.At(Left, top);
        _prize.At(Left, MathF.Max(472, top + steps * 98 + 10), Wide, 222);
    }

    /// <summary>Leads the player to where the first thing is to be done.</summary>
    async Task OnClick()
    {
        var quest = _quest;
        LeadsToJournal = _isCompleted && _opensChapter;
        Close();
        // Until then nobody may show anything.
        await this;
        if (!_isCompleted && quest?.progress is { } progress)
            await QuestGuide.Show(progress);
    }
}
