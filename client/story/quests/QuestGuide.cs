using Corvane.Farm;
using Corvane.Gui.Town;
using Corvane.Spending;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Takes the player to the place where a quest's task can be done, and usually clicks the building there, which opens its panel.</summary>
public static class QuestGuide
{
    static GameScenePlayerCity? City => GameScenePlayerCity.Get();

    public static Task Show(QuestProgress quest) => quest.GetFirstUncompletedStep() is { } task ? Show(task) : Task.CompletedTask;

    public static async Task Show(QuestStepProgress progress)
    {
        // Tasks are only done in the town and on the farm, so leave an expedition first.
        bool isAtHome = await ItemFinderUtils.GoHome();
        if (!isAtHome)
            return;
        await (progress.step switch
        {
            HaveCityBuildingsStep step => FocusEntity(step.GetSlotId(progress)),
            HaveAllCityBuildingsStep step => FocusEntity(step.slots.FirstOrDefault(slot => !step.IsReached(slot))?.sceneId ?? SceneId.None),
            UnlockDistrictStep step => FocusDistrict(Math.Min(step.district, CityDistrictBehaviour.NextDistrictId)),
            DevelopCityStep step =>
                TutorialSystem.Start(step.NeedsPeople(progress) ? PopulationLimitScreen.PopulationTutorial : PopulationLimitScreen.ProsperityTutorial),
            HaveCityDecoractionsStep => FindDecoration() is { } free ? FocusEntity(free.sceneId) : FocusDistrict(CityDistrictBehaviour.NextDistrictId),
            CollectRecipeStep { anyItem: [var good, ..] } => ItemFinderUtils.ShowBuilding(good, needTap: true),
            CollectRecipeStep step => ItemFinderUtils.ShowBuilding(step.itemSource, needTap: true),
            StartRecipeStep step => ShowRecipe(step),
            EarnResourcesStep step => ItemFinderUtils.ShowBuilding(step.stack, needTap: true),
            TrackItemSpentStep step => ShowUse(step.targetItem),
            FarmDogRewardQuestStep => ItemFinderUtils.ShowEntity(GameSceneFarmDog.Get()?.DoghouseEntity, needTap: false),
            // Features register where their own tasks are done.
            var step => Origins.Of(step)?.Show(ItemStack.None, needTap: true) ?? Task.CompletedTask,
        });
    }

    /// <summary>Moves the camera to a district of the town and then acts as if the player had clicked it.</summary>
    public static Task FocusDistrict(int id)
    {
        if (City?.GetDistrict(id) is not { } district)
            return Task.CompletedTask;
        SoundConfig.C.moveCamera.PlayOnceInUI();
        return ItemFinderUtils.ShowEntity(district, needTap: true, district.ui.CenterOffset);
    }

    /// <summary>Moves the camera to a lot of the town, then acts as if the player had clicked it. If its district is locked, uses that instead.</summary>
    public static Task FocusEntity(SceneId id)
    {
        if (id == SceneId.None || City?.GetSlot(id) is not { } slot)
            return Task.CompletedTask;
        if (!slot.District.Unlocked)
            return FocusDistrict(slot.District.Id);
        SoundConfig.C.moveCamera.PlayOnceInUI();
        return ItemFinderUtils.ShowEntity(slot, needTap: true);
    }

    static Task ShowRecipe(StartRecipeStep step) => step.type switch
    {
        StartRecipeStep.StepType.ItemSource => ItemFinderUtils.ShowBuilding(step.itemSource, needTap: true),
        StartRecipeStep.StepType.AnyRecipe when step.container is { } recipes =>
            ItemFinderUtils.ShowPlayerBuilding(ItemsMap.Instance.GetProductionBuilding(recipes), needTap: true),
        StartRecipeStep.StepType.CostItem when step.costItem is { } item => ShowConsumer(item.itemId),
        _ => ItemFinderUtils.ShowPlayerBuilding(ItemsMap.Instance.GetProductionBuilding(step.recipe), needTap: true, step.recipe),
    };

    /// <summary>Takes the player to a building that needs the item for its products, preferably one that the player owns.</summary>
    static Task ShowConsumer(ItemId item)
    {
        var buildings = ItemsMap.Instance.GetRecipesByCost(item).Select(ItemsMap.Instance.GetProductionBuilding).OfType<ProductionBuildingData>();
        var preferred = buildings.MaxBy(building => GameScenePlayerMap.Get()?.GetEntities(building.itemId).Count > 0);
        return ItemFinderUtils.ShowPlayerBuilding(preferred, needTap: true);
    }

    static Task ShowUse(ItemStack stack)
    {
        bool isCompost = stack.itemId == GlobalConfigs.Instance.items.organic?.itemId;
        return isCompost ? ItemFinderUtils.ShowEntity(FindUseOfCompost(stack), needTap: true) : ShowConsumer(stack.itemId);
    }

    static EntityBehaviour? FindUseOfCompost(ItemStack compost)
    {
        // Withered trees come first, because they bear no fruit without compost. Decorations that cost compost follow, and then growing crops.
        var farm = GameScenePlayerMap.Get()?.PlayerEntities ?? [];
        EntityBehaviour? use = farm.OfType<TreeEntityBehaviour>().FirstOrDefault(tree => tree.Recipes is { IsDecayed: true });
        use ??= City?.GetSlots<CityDecorationBehaviour>()
            .FirstOrDefault(slot => slot is { CanBuildNow: true, buildInProgress: false } && slot.slotData.cost.Any(compost.EqualsType));
        return use ?? farm.OfType<FarmEntityBehaviour>().FirstOrDefault(field => field.Recipes is { IsEmpty: false, Finished: false });
    }

    /// <summary>Returns the unbuilt decoration that the player can build most easily, or null if all in the unlocked districts are built.</summary>
    static CitySlotBehaviour? FindDecoration() => City?.GetSlots<CityDecorationBehaviour>()
        .Where(slot => slot is { District.Unlocked: true, profileSlot.IsBuilt: false, sceneSlot.initialLevel: 0 })
        // Locked decorations come last. Among the others, one that the player can pay for is best, and then the one that costs the fewest coins and items.
        .OrderBy(slot => slot.AnyRequirements)
        .ThenBy(slot => Inventory.InstanceReadonly.Enough(slot.slotData.cost) ? 0 : slot.slotData.cost.Sum(stack => stack.amount))
        // If the price doesn't decide, the one that becomes available first: without waiting for another building, and then at the lowest level.
        .ThenBy(slot => slot.profileSlot.IsLockedByDependence)
        .ThenBy(slot => slot.sceneSlot.requiredLevel)
        .ThenBy(slot => slot.sceneSlot.requiredPopulation)
        .FirstOrDefault();
}
