using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Story;

/// <summary>Lists icons on the main screen for quests that the player can start.</summary>
public sealed class QuestIcons : ProfileWidget<Quests>
{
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

    /// <summary>Shows the icons of the first two quests. If there are two, they are scaled down.</summary>
    protected override void UpdateData()
    {
        List.Show(QuestSystem.GetQuestsWithIcon(maxCount: 2));
        List.Object.Scale = new(List.itemsCount >= 2 ? .75f : 1);
    }

    /// <summary>Updates the icons when the player can start another quest, and starts quests that begin automatically.</summary>
    void OnCanStartQuest()
    {
        Invalidate();
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
