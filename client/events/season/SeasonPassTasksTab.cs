using Corvane.Gui.Shell;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The tasks of the season: those of today, and below them those with time until its end.</summary>
public sealed class SeasonPassTasksTab : SeasonPassBaseTab
{
    const float DailyTop = 178, LongTop = 508, Left = 26;

    /// <summary>Seconds from one card that is handed in to the next.</summary>
    const float Interval = .5f;

    static readonly Lkey Today = "Today";
    static readonly Lkey AllSeason = "All season";
    static readonly Lkey<LString> NewOnes = "New ones in [0]";
    static readonly Lkey Enough = "Two a day are plenty.";

    readonly SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> _dailyQuestViews = List(), _longQuestsList = List();
    readonly SeasonPassTaskTooltip _taskTooltip = new();
    readonly TimeLabel _longTimer = new("", Palette.Cocoa, 28);
    readonly Pill _longTimerPill;
    readonly ScrollView _scrollRect;

    /// <summary>As they were when they were last shown: those of one day together, the oldest first.</summary>
    SeasonPassQuestView.Data[][] _dailyQuests = [];

    /// <summary>They stay among the others until the player comes back to the page.</summary>
    QuestBaseData[] _longTermLastCompleted = [];

    Timestamp _dailyUpdateTime;
    int _slots;

    public SeasonPassTasksTab(float width)
    {
        _longTimerPill = new(50, _longTimer);
        DailyTimer = new("", Palette.Cocoa, 28);
        DailyRow = _dailyQuestViews.container.At(Left, DailyTop);
        LongRow = _scrollRect = new ScrollView { Horizontal = true, With = [new TouchArea()], Content = _longQuestsList.container.Rect }.At(Left, LongTop, width - Left, 272);
        var words = Lettering.Sentence("", 28).Localized(Enough);
        words.FitWidth(116);
        this.Add(
            Wire(150, width), Wire(480, width), DailyRow, LongRow,
            Line(150, new TitleBoard("", 34, 200).Localized(Today), new Pill(50, DailyTimer)), Line(480, new TitleBoard("", 34, 200).Localized(AllSeason), _longTimerPill),
            Icons.Image("victoria", 250).At(920, 196), new Bubble(words) { TailFrom = new(0, .6f) }.At(1142, 240), _taskTooltip);
    }

    public override SeasonPassScreen.TabType Type => SeasonPassScreen.TabType.Tasks;

    /// <summary>The cards of the day.</summary>
    public UIComponent DailyRow { get; }

    /// <summary>The cards of the season.</summary>
    public UIComponent LongRow { get; }

    /// <summary>Until the next tasks come.</summary>
    public TimeLabel DailyTimer { get; }

    /// <summary>Until more large ones come.</summary>
    public TimeLabel LongTimer => _longTimer;

    /// <summary>All cards, those of the day first.</summary>
    public IEnumerable<SeasonPassQuestView> Cards => _dailyQuestViews.Elements.Concat(_longQuestsList.Elements);

    /// <summary>Something can be handed in, or the day is over.</summary>
    public bool CanFinishQuests(SeasonPassProgress progress) => progress.CanCompleteAnyQuest || !_dailyUpdateTime.IsNull && _dailyUpdateTime.Passed;

    public void ShowTooltip(SeasonPassQuestView card) => _taskTooltip.ShowTooltip(card);

    public override void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate)
    {
        if (!isTabUpdate)
            _longTermLastCompleted = [];
        SetDailyQuests(progress);
        SetLongTermQuests(progress);
        if (!isTabUpdate)
            _scrollRect.Value = default;
    }

    /// <summary>Shows how the tasks were handed in that were done when the page was last filled. New ones take their places.</summary>
    /// <param name="progress">The season that runs.</param>
    /// <param name="leaving">The player turns to something else.</param>
    public async Task PlayFinishQuestsAnimation(SeasonPassProgress progress, CancellationToken leaving)
    {
        // The wallet has it all already; the counters follow as it arrives.
        var flying = Cards.Select(card => card.data).Concat(_dailyQuests.SelectMany(pack => pack)).OfType<SeasonPassQuestView.Data>()
            .Where(quest => quest.CanComplete).Distinct().ToDictionary(quest => quest, quest => new FakeStack(quest.GetAwards()).Fly());
        try
        {
            await UpdateDailyQuests(progress, flying, leaving);
            if (!IsLeft(leaving))
                await UpdateLongTermQuests(progress, flying, leaving);
        }
        finally
        {
            foreach (var awards in flying.Values)
                awards.Dispose();
        }
    }

    async Task UpdateDailyQuests(SeasonPassProgress progress, Dictionary<SeasonPassQuestView.Data, FakeStack> flying, CancellationToken leaving)
    {
        var packs = _dailyQuests;
        SeasonPassQuestView.Data[][] done = [.. packs.Where(pack => pack.Any(flying.ContainsKey))];
        bool isNewDay = (packs.Length > 1 || _dailyUpdateTime.Passed) && (done.Length == 0 || done[^1] != packs[^1]);
        for (int i = 0; i < done.Length; i++)
        {
            SetDailyQuestViews(done[i]);
            if (i > 0)
                await AnimateNew();
            await AnimateComplete(_dailyQuestViews.Elements, flying, leaving);
            if (IsLeft(leaving))
                return;
        }
        SetDailyQuests(progress);
        if (isNewDay)
            await AnimateNew();
    }

    async Task UpdateLongTermQuests(SeasonPassProgress progress, Dictionary<SeasonPassQuestView.Data, FakeStack> flying, CancellationToken leaving)
    {
        SeasonPassQuestView[] done = [.. _longQuestsList.Elements.Where(card => card.data is { } quest && flying.ContainsKey(quest))];
        if (done.Length > 0)
            await GUIUtils.CenterScrollOnAsync(_scrollRect, done[0].Rect, .25f);
        QuestBaseData[] completed = [.. done.Select(card => card.data!.questData!)];
        await AnimateComplete(done, flying, leaving);
        if (IsLeft(leaving))
            return;
        if (completed.Length > 0)
            _longTermLastCompleted = completed;
        SetLongTermQuests(progress);
    }

    /// <summary>One after the other, but nobody waits until a card has gone.</summary>
    static async Task AnimateComplete(IEnumerable<SeasonPassQuestView> cards, Dictionary<SeasonPassQuestView.Data, FakeStack> flying, CancellationToken leaving)
    {
        var shown = new List<Task>();
        foreach (var card in cards)
        {
            if (card.data is not { } quest || !flying.TryGetValue(quest, out var awards))
                continue;
            if (shown.Count > 0)
                await Wait.RealSeconds(Interval);
            if (leaving.IsCancellationRequested)
                break;
            shown.Add(card.AnimateComplete(awards));
        }
        await Task.WhenAll(shown);
    }

    Task AnimateNew() => Task.WhenAll([.. _dailyQuestViews.Elements.Select(card => card.AnimateNew())]);

    void SetDailyQuests(SeasonPassProgress progress)
    {
        var daily = progress.dailyQuests;
        _slots = progress.data.dailyQuestsGeneratorData.maxQuests;
        _dailyQuests = [.. daily.quests.GroupBy(state => state.day).OrderBy(day => day.Key).Select(day => day.Select(SeasonPassQuestView.Data.CreateDaily).ToArray())];
        SetDailyQuestViews(_dailyQuests.FirstOrDefault() ?? []);
        _dailyUpdateTime = progress.GetDailyQuestsUpdateTime(GameTime.timezone);
        DailyTimer.Localized(new LTimeLeft(_dailyUpdateTime, isShort: true));
    }

    /// <summary>Each has its place. Those that were handed in leave theirs empty.</summary>
    void SetDailyQuestViews(SeasonPassQuestView.Data[] quests) =>
        _dailyQuestViews.SetData(Enumerable.Range(0, _slots).Select(slot => Array.Find(quests, quest => quest.Index == slot)));

    /// <summary>What was just done comes first, then what can be handed in, and at the end what was done long ago.</summary>
    void SetLongTermQuests(SeasonPassProgress progress)
    {
        _longQuestsList.SetData(
        [
            .. _longTermLastCompleted.Select(SeasonPassQuestView.Data.CreateLongTermCompleted),
            .. progress.GetActiveLongTermQuests().OrderByDescending(quest => quest.CanComplete).Select(SeasonPassQuestView.Data.CreateLongTermActive),
            .. progress.completedLongTermQuests.Except(_longTermLastCompleted).Select(SeasonPassQuestView.Data.CreateLongTermCompleted),
        ]);
        var next = progress.NextLongTermQuestStartTime;
        _longTimerPill.Object.Active = !next.IsNull && !next.Passed;
        if (!next.IsNull)
            _longTimer.Localized(NewOnes[new LTimeLeft(next, isShort: true)]);
    }

    static SimpleList<SeasonPassQuestView, SeasonPassQuestView.Data?> List() =>
        new(() => new SeasonPassQuestView()) { container = new Panel { With = [new Row { Gap = 24, FitsWidth = true, FitsHeight = true }] } };

    static ShapeImage Wire(float y, float width) => new ShapeImage { Shape = new GarlandShape(1), TakesPointers = false }.At(-10, y + 22, width + 20, 12);

    static Panel Line(float y, UIComponent name, UIComponent time) =>
        new Panel { With = [new Row { Gap = 24, Align = new(0, .5f) }], Children = [name, time] }.At(Left, y - 26, 900, 62);
}
