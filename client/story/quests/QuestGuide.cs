using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Leads the player to the place where a quest goes on.</summary>
public static class QuestGuide
{
    static GameScenePlayerCity? Town => GameScenePlayerCity.Get();

    /// <summary>The first task that is still to be done says where that is.</summary>
    public static Task Show(QuestProgress quest)
    {
        var progress = quest.GetFirstUncompletedStep();
        return progress?.step switch
        {
            HaveCityBuildingsStep step => FocusEntity(step.GetSlotId(progress)),
            HaveAllCityBuildingsStep step => FocusEntity(step.slots.FirstOrDefault(slot => !step.IsReached(slot))?.sceneId ?? SceneId.None),
            UnlockDistrictStep step => FocusDistrict(Math.Min(step.district, CityDistrictBehaviour.NextDistrictId)),
            DevelopCityStep step => TutorialSystem.Start(step.NeedsPeople(progress) ? PopulationLimitScreen.PopulationTutorial : PopulationLimitScreen.ProsperityTutorial),
            HaveCityDecoractionsStep when FindDecoration() is { } decoration => FocusEntity(decoration.sceneId),
            HaveCityDecoractionsStep => FocusDistrict(CityDistrictBehaviour.NextDistrictId),
            CollectRecipeStep { anyItem: [var good, ..] } => ItemFinderUtils.ShowBuilding(good, needTap: true),
            CollectRecipeStep step => ItemFinderUtils.ShowBuilding(step.itemSource, needTap: true),
            GenericTriggerStep { trigger: Quests.QuestTrigger.CargoportOrderCompleted } => ItemFinderUtils.ShowCityBuilding<PortEntityBehaviour>(needTap: true),
            GenericTriggerStep { trigger: Quests.QuestTrigger.BureauOrderCompleted } => ItemFinderUtils.ShowCityBuilding<BureauDeskEntityBehaviour>(needTap: true),
            StartRecipeStep { type: StartRecipeStep.StepType.ItemSource } step => ItemFinderUtils.ShowBuilding(step.itemSource, needTap: true),
            EarnResourcesStep { stack.item: { } good } => ItemFinderUtils.ShowBuilding(good, needTap: true),
            OrderCompleteStep or AnyOrderCompleteStep or GenericTriggerStep { trigger: Quests.QuestTrigger.OrderCompleted } => ItemFinderUtils.ShowCityBuilding<OrderboardEntityBehaviour>(needTap: true),
            _ => Task.CompletedTask,
        };
    }

    /// <summary>Brings a district into view, and does what a tap on it does.</summary>
    public static async Task FocusDistrict(int id)
    {
        if (Town?.GetDistrict(id) is not { } district)
            return;
        await ScreenController.Instance.CloseAllScreens();
        SoundConfig.C.moveCamera.PlayOnceInUI();
        await WorldController.Instance!.CameraController.MoveCameraTo(district.Object.WorldPosition + district.ui.CenterOffset);
        district.Alive()?.Tap();
    }

    /// <summary>Brings a place of the town into view, and does what a tap on it does.</summary>
    public static Task FocusEntity(SceneId id)
    {
        if (id == SceneId.None || Town?.GetSlot(id) is not { } slot)
            return Task.CompletedTask;
        if (!slot.District.Unlocked)
            return FocusDistrict(slot.District.Id);
        SoundConfig.C.moveCamera.PlayOnceInUI();
        return ItemFinderUtils.ShowEntity(slot, needTap: true);
    }

    /// <summary>One that can be put up now, if possible one that the player can pay.</summary>
    static CitySlotBehaviour? FindDecoration() => Town?.GetSlots<CityDecorationBehaviour>()
        .Where(slot => slot is { District.Unlocked: true, profileSlot.IsBuilt: false, sceneSlot.initialLevel: 0 })
        .OrderBy(slot => slot.AnyRequirements)
        .ThenBy(slot => slot.slotData is CityDecorationSlotData data && !Inventory.InstanceReadonly.Enough(data.cost) ? data.cost.Sum(stack => stack.amount) : 0)
        .ThenBy(slot => slot.profileSlot.IsLockedByDependence)
        .ThenBy(slot => slot.sceneSlot.requiredLevel)
        .ThenBy(slot => slot.sceneSlot.requiredPopulation)
        .FirstOrDefault();
}
