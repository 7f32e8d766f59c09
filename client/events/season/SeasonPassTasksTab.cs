using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>The tasks of the season: those of today, and below them those with time until its end.</summary>
public sealed class SeasonPassTasksTab : UIComponent
{
    const float DailyTop = 178, LongTop = 508, Left = 26;

    static readonly Lkey Today = "Today";
    static readonly Lkey AllSeason = "All season";
    static readonly Lkey Enough = "Two a day are plenty.";

    readonly SimpleList<SeasonPassQuestView, SeasonPassQuestView.QuestData> _dailyQuests = List(), _longQuests = List();
    readonly TimeLabel _longTimer = new("", Palette.Cocoa, 28);
    readonly Pill _longTimerPill;

    public SeasonPassTasksTab(float width)
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        _longTimerPill = new(50, _longTimer);
        DailyTimer = new("", Palette.Cocoa, 28);
        DailyRow = _dailyQuests.container.At(Left, DailyTop);
        LongRow = new ScrollView { Horizontal = true, With = [new TouchArea()], Content = _longQuests.container.Rect }.At(Left, LongTop, width - Left, 272);
        var words = Lettering.Sentence("", 28).Localized(Enough);
        words.FitWidth(116);
        this.Add(
            Wire(150, width), Wire(480, width), DailyRow, LongRow,
            Line(150, new TitleBoard("", 34, 200).Localized(Today), new Pill(50, DailyTimer)), Line(480, new TitleBoard("", 34, 200).Localized(AllSeason), _longTimerPill),
            Icons.Image("victoria", 250).At(920, 196), new Bubble(words) { TailFrom = new(0, .6f) }.At(1142, 240));
    }

    /// <summary>The cards of the day.</summary>
    public UIComponent DailyRow { get; }

    /// <summary>The cards of the season.</summary>
    public UIComponent LongRow { get; }

    /// <summary>Until the next tasks come.</summary>
    public TimeLabel DailyTimer { get; }

    /// <summary>Until more large ones come.</summary>
    public TimeLabel LongTimer => _longTimer;

    /// <summary>Cards of tasks that can be handed in.</summary>
    public IEnumerable<SeasonPassQuestView> Ready => _dailyQuests.Elements.Concat(_longQuests.Elements).Where(card => card.Quest is { CanComplete: true });

    public void SetView(SeasonPassProgress season)
    {
        var daily = season.dailyQuests;
        _dailyQuests.SetData(
            from state in daily.quests
            where state.day == daily.day
            orderby state.index
            let quest = Quests.InstanceReadonly.GetProgress(state.id)
            where quest != null
            select new SeasonPassQuestView.QuestData(quest.data, quest, state.ready));
        _longQuests.SetData(
        [
            .. season.GetActiveLongTermQuests().OrderByDescending(quest => quest.CanComplete).Select(quest => new SeasonPassQuestView.QuestData(quest.data, quest)),
            .. season.completedLongTermQuests.Select(quest => new SeasonPassQuestView.QuestData(quest, null)),
        ]);
        DailyTimer.Localized(new LTimeLeft(season.GetDailyQuestsUpdateTime(GameTime.timezone), isShort: true));
        var next = season.NextLongTermQuestStartTime;
        _longTimerPill.Object.Active = !next.IsNull && !next.Passed;
        if (!next.IsNull)
            _longTimer.Localized(new LTimeLeft(next, isShort: true));
    }

    static SimpleList<SeasonPassQuestView, SeasonPassQuestView.QuestData> List() =>
        new(() => new SeasonPassQuestView()) { container = new Panel { With = [new Row { Gap = 24, FitsWidth = true, FitsHeight = true }] } };

    static ShapeImage Wire(float y, float width) => new ShapeImage { Shape = new GarlandShape(1), TakesPointers = false }.At(-10, y + 22, width + 20, 12);

    static Panel Line(float y, UIComponent name, UIComponent time) =>
        new Panel { With = [new Row { Gap = 24, Align = new(0, .5f) }], Children = [name, time] }.At(Left, y - 26, 900, 62);
}
