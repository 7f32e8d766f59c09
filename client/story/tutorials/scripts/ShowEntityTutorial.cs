using Corvane.Farm;
using Corvane.Gui;
using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Tutorials;

/// <summary>Takes the player to an entity in the world, or to the shop that sells it. Does nothing while another tutorial is running.</summary>
public static class ShowEntityTutorial
{
    public static Task Start(SceneId id) => Start(GameScenePlayerCity.Get()?.GetSlot(id));

    public static Task Start(EntityBehaviour? entity) => TutorialSystem.Start(() => Steps(entity));

    /// <summary>Takes the player to a random lot of this type in the town.</summary>
    /// <param name="filter">Returns whether a lot can be chosen. Null allows all.</param>
    public static Task Start<T>(Func<T, bool>? filter) where T : CitySlotBehaviour => TutorialSystem.Start(() => SlotSteps(filter));

    /// <summary>Takes the player to a building on the farm or, if the player doesn't have it, to the shop.</summary>
    public static Task Start(PlayerEntityData building) => TutorialSystem.Start(() => Steps(building));

    public static async Task Steps(PlayerEntityData building)
    {
        if (GameScenePlayerMap.Get()?.GetEntity(building.itemId) is { } owned)
        {
            await Steps(owned);
            return;
        }
        await ScreenController.Instance.CloseAllScreens();
        var card = await TutorialSteps.OpenShop(building);
        // The step also ends if the player drags the building out of the shop.
        await TutorialSteps.AnyTap(allow: true).AllowUIObject(card).AddFinishCondition(() => !card.Object.IsLive);
    }

    public static Task SlotSteps<T>(Func<T, bool>? filter) where T : CitySlotBehaviour => Steps(GameScenePlayerCity.Get()?.GetRandomSlot(filter));

    public static async Task Steps(EntityBehaviour? entity)
    {
        if (entity.Alive() is not { } shown)
            throw new AbortTutorialException("No entity");
        if (shown is CitySlotBehaviour { District.Unlocked: false })
        {
            await BuyDistrictTutorial.SimpleUnlockDistrict();
            return;
        }
        await ScreenController.Instance.CloseAllScreens();
        await WorldController.Instance!.CameraController.MoveCameraTo(shown.Object.WorldPosition);
        shown.Highlight(true);
        using var end = new Finally(() => shown.Alive()?.Highlight(false));
        await TutorialSteps.AnyTap(allow: true).AllowUIObject(shown);
    }
}
