namespace Corvane.Gui.Story;

/// <summary>The picture on a <see cref="QuestScreen"/>, in front of a light: the next task of the quest or, if it has no tasks, its topic.</summary>
sealed class QuestStage : UIComponent
{
    readonly QuestPicture _task = new();
    readonly Image _topic = Icons.Image("storyPoints", 340);
    readonly UIComponent _completeMark = Badge.Check(52);

    public QuestStage()
    {
        var light = Icons.Image("fx-glow", 460);
        light.Color = Palette.White.Fade(.9f);
        With = [new WellShape(Color.Hex(0xE2F0CC), Color.Hex(0xC3DBA2), 34).Drawn()];
        Children = [light, _task.Sized(380, 400).On(Anchor.Center, y: 10), _topic.On(Anchor.Center, y: 10), _completeMark.On(Anchor.BottomRight, 62, 62)];
    }

    /// <param name="topic">The name of the picture for quests without tasks.</param>
    /// <param name="isCompleted">Whether all tasks are done. Their picture then has a check mark.</param>
    public void Show(ScenarioQuestData quest, QuestProgress? progress, string topic, bool isCompleted)
    {
        bool hasTask = progress != null && quest.elements.Length > 0;
        _task.Object.Active = hasTask;
        _topic.Object.Active = !hasTask;
        _completeMark.Object.Active = hasTask && isCompleted;
        if (hasTask)
            _task.Show(quest, progress);
        else
            _topic.Sprite = App.Assets.Get<Sprite>(topic);
    }
}
