using Corvane.Games;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Games;

/// <summary>The logbook of an expedition: a page for each active quest, and above them a map with the player's progress.</summary>
public sealed class ExpeditionQuestScreen : StallScreen, IScreenSetup<ActiveExpedition>, IScreenSetup<ENodeQuestBehaviour>
{
    const float Middle = 816, PagesTop = 266, ArrowsAside = 668;

    static readonly Lkey Header = "Logbook", AllDone = "All pages are full. Jeff is looking for the next map.";

    readonly SwipeList _questsList = new(() => new QuestNodeProgressView());
    readonly ExpeditionAwardProgressView _progressView = new(new(1560, 208));
    readonly Label _completeState = Lettering.Plain("", 40).Localized(AllDone).Centred();
    readonly RoundButton _leftButton = new(Tone.Sky, "chevronLeft", 40), _rightButton = new(Tone.Sky, "chevronRight", 40);

    public ExpeditionQuestScreen() : base(Header, StallWindow.Travel)
    {
        _leftButton.Clicked = () => Turn(-1);
        _rightButton.Clicked = () => Turn(1);
        TipButton.Clicked = () => ScreenController.Screen<ExpeditionTipScreen>().Show().Forget();
        Content.Add(
            _progressView.At(36, 22), _completeState.Around(Middle, 500, 900, 200), _questsList.Around(Middle, PagesTop + QuestNodeProgressView.Height / 2),
            TipButton.Around(1560, 40), _leftButton.Around(Middle - ArrowsAside, 580), _rightButton.Around(Middle + ArrowsAside, 580));
    }

    public RoundButton TipButton { get; } = new(Tone.Sky, "help", 30);

    /// <summary>The open page. It is hidden while the logbook is empty.</summary>
    public QuestNodeProgressView? ActiveQuestView => _questsList.current as QuestNodeProgressView;

    public Task Setup(ActiveExpedition expedition)
    {
        ENodeQuestBehaviour[] quests = [.. expedition.GetActiveNodes<ENodeQuestBehaviour>()];
        _leftButton.Object.Active = _rightButton.Object.Active = quests.Length > 1;
        _completeState.Object.Active = quests.Length == 0;
        _questsList.Object.Active = quests.Length > 0;
        _questsList.SetData(quests);
        _questsList.SetIndex(0);
        _progressView.Setup(expedition);
        return Task.CompletedTask;
    }

    /// <summary>Opens the logbook at the page of a quest.</summary>
    public async Task Setup(ENodeQuestBehaviour quest)
    {
        await Setup(quest.Expedition);
        _questsList.SetIndex(Math.Max(0, quest.Expedition.GetActiveNodes<ENodeQuestBehaviour>().ToList().IndexOf(quest)));
    }

    protected internal override async Task OnActivate(bool push)
    {
        if (push)
            _progressView.UpdateData().Forget();
        await base.OnActivate(push);
    }

    /// <summary>Turns to the next or the previous page. After the last page comes the first.</summary>
    /// <param name="direction">1 for the next page, -1 for the previous one.</param>
    void Turn(int direction)
    {
        int count = _questsList.count;
        if (count > 0)
            _questsList.SmoothScrollTo((_questsList.index + direction + count) % count);
    }
}
