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
        var look = step is HaveCityBuildingsStep building ? Find(building, progress) : null;
        _building.Object.Active = look != null;
        _icon.Object.Active = look == null;
        if (look != null)
            _building.Set(look);
        else
            _icon.Sprite = App.Assets.Get<Sprite>(GetIcon(step));
    }

    static AssetReferenceGameObject? Find(HaveCityBuildingsStep step, QuestProgress? progress)
    {
        var own = progress?.GetStep(step);
        var levels = step.GetSlotData(own) is { } slot
            ? slot.levels.Take(step.GetLevel(own)).Select(level => level.levelView).Where(view => !view.IsNull()).ToArray()
            : [];
        return levels.LastOrDefault() ?? step.GetSlotData(own)?.mainView;
    }

    public static string GetIcon(QuestStep? step) => step switch
    {
        { icon: { } own } when !own.IsNull() => own.guid,
        CollectRecipeStep { anyItem: [var good, ..] } => good.icon.guid,
        EarnResourcesStep earn => earn.stack.GetIcon(),
        OrderCompleteStep or AnyOrderCompleteStep => "scooter",
        GenericTriggerStep { trigger: Quests.QuestTrigger.CargoportOrderCompleted } => "harbourChest",
        GenericTriggerStep { trigger: Quests.QuestTrigger.OrderCompleted } => "orderboard",
        GenericTriggerStep { trigger: Quests.QuestTrigger.BureauOrderCompleted } => "paperTube",
        StartRecipeStep { itemSource: ItemSource.Field } => "sprout",
        StartRecipeStep { itemSource: ItemSource.Animals } => "cow",
        StartRecipeStep { itemSource: ItemSource.Factory } => "bakery",
        TrackItemSpentStep spend => spend.targetItem.GetIcon(),
        HaveCityBuildingsStep => "hammer",
        HaveCityDecoractionsStep => "heart",
        DevelopCityStep or HaveAllCityBuildingsStep => "population",
        UnlockDistrictStep => "key",
        _ => "storyPoints",
    };
}
