using Corvane.Games;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Games;

/// <summary>The logbook of an expedition: a page for each active quest, and above them a map with the player's progress.</summary>
public sealed class ExpeditionQuestScreen : StallScreen, IScreenSetup<ActiveExpedition>, IScreenSetup<ENodeQuestBehaviour>
{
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
        const float arrowX = 148, arrowY = 580;
        Content.Add(
            _progressView.In(Anchor.Top, new(0, 22, 0, 0)),
            _completeState.Sized(900, 200).In(Anchor.Top, new(0, 400, 0, 0)),
            _questsList.In(Anchor.Top, new(0, 266, 0, 0)),
            TipButton.On(Anchor.TopRight, 72, 40),
            _leftButton.On(Anchor.TopLeft, arrowX, arrowY),
            _rightButton.On(Anchor.TopRight, arrowX, arrowY));
    }

    public RoundButton TipButton { get; } = new(Tone.Sky, "help", 30);

    /// <summary>The open page. It is hidden while the logbook is empty.</summary>
    public QuestNodeProgressView? ActiveQuestView => _questsList.current as QuestNodeProgressView;

    public Task Setup(ActiveExpedition expedition) => Setup(expedition, quest: null);

    public Task Setup(ENodeQuestBehaviour quest) => Setup(quest.Expedition, quest);

    protected internal override async Task OnActivate(bool push)
    {
        if (push)
            _progressView.UpdateData().Forget();
        await base.OnActivate(push);
    }

    /// <param name="quest">The quest whose page opens. If it is null or no longer active, the first page opens.</param>
    Task Setup(ActiveExpedition expedition, ENodeQuestBehaviour? quest)
    {
        ENodeQuestBehaviour[] quests = [.. expedition.GetActiveNodes<ENodeQuestBehaviour>()];
        _leftButton.Object.Active = _rightButton.Object.Active = quests.Length > 1;
        _completeState.Object.Active = quests.Length == 0;
        _questsList.Object.Active = quests.Length > 0;
        _questsList.SetData(quests);
        _questsList.SetIndex(Array.IndexOf(quests, quest));
        _progressView.Setup(expedition);
        return Task.CompletedTask;
    }

    /// <summary>Turns to the next page (1) or the previous one (-1). After the last page comes the first.</summary>
    void Turn(int direction)
    {
        int count = _questsList.count;
        if (count > 0)
            _questsList.SmoothScrollTo((_questsList.index + direction + count) % count);
    }
}
