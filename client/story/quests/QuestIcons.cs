using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Story;

/// <summary>People with their wishes, on the main screen.</summary>
public sealed class QuestIcons : ProfileWidget<Quests>
{
    public QuestIcons()
    {
        List.prefab = () => new QuestIconView();
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [List];
    }

    public IconList<ClientQuestBehaviour> List { get; } = new(quest => quest.OnIconClick()) { With = [new Column { Gap = 18, FitsWidth = true, FitsHeight = true }] };

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(_ => OnCanStartQuest()));
        OwnWhileEnabled(EventManager.Instance.AddHandler<GameScene.WorldComponentsLoaded>(_ => Invalidate()));
    }

    /// <summary>Two of them share the room of one and a half.</summary>
    protected override void UpdateData()
    {
        List.Show(QuestSystem.GetQuestsWithIcon(maxCount: 2));
        List.Object.Scale = new(List.itemsCount >= 2 ? .75f : 1);
    }

    /// <summary>Somebody comes with a quest, or a scene may begin by itself.</summary>
    void OnCanStartQuest()
    {
        Invalidate();
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
