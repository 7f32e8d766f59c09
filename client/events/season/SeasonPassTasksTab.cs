namespace Corvane.Gui.Events;

/// <summary>The tab with the season's tasks: the daily ones above, the long-term ones below.</summary>
/// <remarks>SeasonPassTasksTab.Finish.cs animates finished tasks.</remarks>
public sealed partial class SeasonPassTasksTab : SeasonPassBaseTab
{
    const float Left = 26;

    /// <summary>The vertical centres of the two headings, from the top of the tab. The cards of each section hang below the heading.</summary>
    const float DailyY = 155, LongY = 485;

    /// <summary>The distance from the centre of a heading to the tops of its cards.</summary>
    const float CardsBelow = 23;

    static readonly Lkey Today = "Today";
    static readonly Lkey AllSeason = "All season";
    static readonly Lkey<LString> NewOnes = "New ones in [0]";
    static readonly Lkey Enough = "Two a day is plenty.";

    readonly SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> _dailyQuestViews = CreateList(), _longQuestsList = CreateList();
    readonly SeasonPassTaskTooltip _taskTooltip = new();
    readonly Pill _longTimerPill;

    /// <summary>The daily tasks as they were last shown, grouped by day. Only the oldest day is visible. The animation then goes on from day to day.</summary>
    SeasonPassQuestView.Data[][] _dailyQuests = [];

    /// <summary>The long-term tasks whose completion was animated last. They stay first in the list until the tab is opened again.</summary>
    QuestBaseData[] _longTermLastCompleted = [];

    Timestamp _dailyUpdateTime;

    public SeasonPassTasksTab()
    {
        _longTimerPill = new(50, LongTimer);
        DailyRow = _dailyQuestViews.container.In(Anchor.TopLeft, new(Left, DailyY + CardsBelow, 0, 0));
        LongRow = new ScrollView
        {
            Horizontal = true,
            With = [new TouchArea()],
            Content = _longQuestsList.container.Rect
        }.Sized(height: 272).In(Anchor.FillTop, new(Left, LongY + CardsBelow, 0, 0));
        Children =
        [
            Wire(DailyY),
            Wire(LongY),
            DailyRow,
            LongRow,
            Heading(DailyY, Today, new Pill(50, DailyTimer)),
            Heading(LongY, AllSeason, _longTimerPill),
            // The character sits to the right of the daily tasks. There is room for three.
            Icons.Image("victoria", 250).In(Anchor.TopLeft, new(920, 196, 0, 0)),
            new Bubble(Lettering.Sentence("", 28).Localized(Enough).WrappedAt(116)) { TailFrom = new(0, .6f) }.In(Anchor.TopLeft, new(1142, 240, 0, 0)),
            _taskTooltip
        ];
    }

    public override SeasonPassScreen.TabType Type => SeasonPassScreen.TabType.Tasks;
    public UIComponent DailyRow { get; }
    public ScrollView LongRow { get; }
    public TimeLabel DailyTimer { get; } = new("", Palette.Cocoa, 28);

    /// <summary>Counts down to the next long-term tasks. Hidden if the season ends before them.</summary>
    public TimeLabel LongTimer { get; } = new("", Palette.Cocoa, 28);

    public IEnumerable<SeasonPassQuestView> Cards => _dailyQuestViews.Elements.Concat(_longQuestsList.Elements);

    /// <summary>Returns whether the tab has changes to animate: finished tasks or new daily tasks.</summary>
    public bool CanFinishQuests(SeasonPassProgress progress) => progress.CanCompleteAnyQuest || !_dailyUpdateTime.IsNull && _dailyUpdateTime.Passed;

    public void ShowTooltip(SeasonPassQuestView card) => _taskTooltip.ShowTooltip(card);

    public override void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate)
    {
        if (!isTabUpdate)
            _longTermLastCompleted = [];
        SetDailyQuests(progress);
        SetLongTermQuests(progress);
        if (!isTabUpdate)
            LongRow.Value = default;
    }

    void SetDailyQuests(SeasonPassProgress progress)
    {
        var daily = progress.dailyQuests;
        _dailyQuests = [.. daily.quests.GroupBy(state => state.day)
            .OrderBy(day => day.Key)
            .Select(day => day.Select(SeasonPassQuestView.Data.CreateDaily).OfType<SeasonPassQuestView.Data>().ToArray())];
        SetDailyQuestViews(progress, _dailyQuests.FirstOrDefault() ?? []);
        _dailyUpdateTime = progress.GetDailyQuestsUpdateTime(GameTime.timezone);
        DailyTimer.Localized(new LTimeLeft(_dailyUpdateTime, isShort: true));
    }

    /// <summary>Shows the daily tasks of one day. Each task keeps its position, so finished tasks leave a gap.</summary>
    void SetDailyQuestViews(SeasonPassProgress progress, SeasonPassQuestView.Data[] quests) => _dailyQuestViews.SetData(
        Enumerable.Range(0, progress.data.dailyQuestsGeneratorData.maxQuests).Select(slot => Array.Find(quests, quest => quest.Index == slot)));

    /// <summary>Shows the long-term tasks: first those that were just completed, then the active ones, and at the end those completed earlier.</summary>
    void SetLongTermQuests(SeasonPassProgress progress)
    {
        _longQuestsList.SetData(
        [
            .. _longTermLastCompleted.Select(SeasonPassQuestView.Data.CreateLongTermCompleted),
            .. progress.GetActiveLongTermQuests().OrderByDescending(quest => quest.CanComplete).Select(SeasonPassQuestView.Data.CreateLongTermActive),
            .. progress.completedLongTermQuests.Except(_longTermLastCompleted).Select(SeasonPassQuestView.Data.CreateLongTermCompleted),
        ]);
        var next = progress.NextLongTermQuestStartTime;
        _longTimerPill.Object.Active = !next.IsNull && !next.Passed && next < progress.endTime;
        if (!next.IsNull)
            LongTimer.Localized(NewOnes[new LTimeLeft(next, isShort: true)]);
    }

    static SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> CreateList() =>
        new(() => new SeasonPassQuestView()) { container = new Row { Gap = 24, FitsWidth = true, FitsHeight = true } };

    /// <summary>Creates the wire from which the cards of a section hang.</summary>
    static ShapeImage Wire(float y) => new GarlandShape(1).Drawn().Sized(height: 12).In(Anchor.FillTop, new(-10, y + 17, -10, 0));

    static Row Heading(float y, Lkey name, UIComponent time) => new Row
    {
        Gap = 24,
        Align = new(0, .5f),
        Children = [new TitleBoard("", 34, 200).Localized(name), time]
    }.Sized(900, 62).In(Anchor.TopLeft, new(Left, y - 31, 0, 0));
}
