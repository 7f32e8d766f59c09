using Corvane.Farm;
using Corvane.Gui;
using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Tutorials;

/// <summary>Leads the player to something in the world, or to the shop that sells it. It does nothing while another tutorial runs.</summary>
public static class ShowEntityTutorial
{
    /// <param name="id">Of a lot in the town.</param>
    public static Task Start(SceneId id) => Start(GameScenePlayerCity.Get()?.GetSlot(id));

    public static Task Start(EntityBehaviour? entity) => TutorialSystem.Start(() => Steps(entity));

    /// <summary>Any place of that kind in the town.</summary>
    public static Task Start<T>(Func<T, bool>? filter) where T : CitySlotBehaviour => TutorialSystem.Start(() => SlotSteps(filter));

    /// <param name="building">Something of the farm.</param>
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
        // It can also be dragged out of the shop.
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
        try
        {
            await TutorialSteps.AnyTap(allow: true).AllowUIObject(shown);
        }
        finally
        {
            if (!shown.IsDestroyed)
                shown.Highlight(false);
        }
    }
}
