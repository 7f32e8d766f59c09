namespace Corvane.Gui.Story;

/// <summary>Shows a picture of a quest's next task, such as the required item or building.</summary>
public sealed class QuestPicture : UIComponent
{
    readonly EntityImage _building = new() { scaleHeight = true, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public QuestPicture() => Children = [_building, _icon];

    public void Show(QuestBaseData quest, QuestProgress? progress)
    {
        var step = progress?.GetFirstUncompletedStep()?.step ?? quest.elements.FirstOrDefault();
        var building = step is HaveCityBuildingsStep task ? task.GetView(progress?.GetStep(task)) : null;
        _building.Object.Active = building != null;
        _icon.Object.Active = building == null;
        if (building != null)
            _building.Set(building);
        else
            _icon.Sprite = App.Assets.Get<Sprite>(GetIcon(step));
    }

    /// <summary>Returns the name of the icon for a task. If the task has no icon of its own, the icon shows an item or the kind of task.</summary>
    public static string GetIcon(QuestStep? step) => step switch
    {
        { icon: { } own } when !own.IsNull() => own.guid,
        CollectRecipeStep { anyItem: [var good, ..] } => good.icon.guid,
        EarnResourcesStep earn => earn.stack.GetIcon(),
        TrackItemSpentStep spend => spend.targetItem.GetIcon(),
        OrderCompleteStep or AnyOrderCompleteStep => "scooter",
        GenericTriggerStep { trigger: Quests.QuestTrigger.CargoportOrderCompleted } => "harbourChest",
        GenericTriggerStep { trigger: Quests.QuestTrigger.OrderCompleted } => "orderboard",
        GenericTriggerStep { trigger: Quests.QuestTrigger.BureauOrderCompleted } => "paperTube",
        StartRecipeStep { itemSource: ItemSource.Field } => "sprout",
        StartRecipeStep { itemSource: ItemSource.Animals } => "cow",
        StartRecipeStep { itemSource: ItemSource.Factory } => "bakery",
        HaveCityBuildingsStep => "hammer",
        HaveCityDecoractionsStep => "heart",
        DevelopCityStep or HaveAllCityBuildingsStep => "population",
        UnlockDistrictStep => "key",
        _ => "storyPoints",
    };
}
