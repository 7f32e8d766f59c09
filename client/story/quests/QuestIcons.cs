using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Story;

/// <summary>The icons on the main screen with which the player starts quests. Also makes sure that quests which need no click begin in time.</summary>
public sealed class QuestIcons : ProfileWidget<Quests>
{
    const int MostIcons = 2;

    public QuestIcons()
    {
        List.prefab = () => new QuestIconView();
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [List];
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(_ => OnCanStartQuest()));
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameScene.WorldComponentsLoaded>(_ => Invalidate()));
    }

    public IconList<ClientQuestBehaviour> List { get; } = new(quest => quest.OnIconClick())
    {
        With = [new Column { Gap = 18, FitsWidth = true, FitsHeight = true }]
    };

    protected override void UpdateData()
    {
        List.Show(QuestSystem.GetQuestsWithIcon(MostIcons));
        // Two icons are smaller than a single one.
        List.Object.Scale = new(List.itemsCount == MostIcons ? .75f : 1);
    }

    void OnCanStartQuest()
    {
        Invalidate();
        // Besides screens, this also starts the quests that begin without a click.
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
