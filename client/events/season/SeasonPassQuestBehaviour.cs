using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>The client side of a season's task. It isn't listed in the journal, but a widget shows its progress.</summary>
public sealed class SeasonPassQuestBehaviour(QuestBaseData data, QuestProgress? progress) : ClientQuestBehaviour(data, progress)
{
    int _lastProgress = (int)(progress?.GetProgress() ?? 0); // rounded down, because the widget shows whole numbers

    public override bool ShowInTodoList => false;

    public override void UpdateProgress(QuestProgress? quest)
    {
        base.UpdateProgress(quest);
        int current = (int)(quest?.GetProgress() ?? 0);
        if (quest == null || current == _lastProgress) // null when the season or the task has ended
            return;
        _lastProgress = current;
        // If the season's screen is open, it shows the progress itself.
        if (!ScreenController.Instance.HasInStack<SeasonPassScreen>())
            ProgressWidgets.Instance?.AddWidget(new SeasonPassQuestWidgetData(quest), tryShowWidgets: true);
    }

    protected override void OnCanComplete() => GameSceneSeasonPass.Get()?.CheckAvailableRewardChanges(); // the season's button counts finished tasks
}

/// <summary>The progress of a season's task, which appears as a bar above all screens for a moment.</summary>
public sealed class SeasonPassQuestWidgetData : ProgressWidgetData
{
    public SeasonPassQuestWidgetData(QuestProgress quest)
    {
        Quest = quest;
        // Tasks without an item, such as completing orders, have an icon of their own.
        ItemIcon = GameSceneSeasonPass.GetQuestItem(quest.data, quest)?.icon.GetSprite()
            ?? App.Assets.Get<Sprite>(QuestPicture.GetIcon(quest.data.elements.FirstOrDefault()));
    }

    public QuestProgress Quest { get; }

    public override ProgressType Type => ProgressType.SeasonPass;

    public override int CurrentProgress => Math.Min((int)Quest.GetProgress(), TotalProgress);

    public override int TotalProgress => (int)Quest.GetTargetValue();

    public override bool Equals(ProgressWidgetData other) => other is SeasonPassQuestWidgetData season && season.Quest == Quest;
}
