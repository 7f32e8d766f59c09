using Corvane.Farm;
using Corvane.Gui;
using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Tutorials;

/// <summary>Leads the player to an entity in the world, and highlights it. If it isn't available yet, leads to what the player must buy first.</summary>
/// <remarks>Screens call <c>Start</c>, which does nothing while another tutorial is running. Tutorials await the other methods.</remarks>
public static class ShowEntityTutorial
{
    public static Task Start(SceneId id) => Start(GameScenePlayerCity.Get()?.GetSlot(id));

    public static Task Start(EntityBehaviour? entity) => TutorialSystem.Start(() => Steps(entity));

    public static Task Start(PlayerEntityData building) => TutorialSystem.Start(() => Steps(building));

    /// <summary>Leads to a building on the farm or, if the player doesn't have it, to the shop.</summary>
    public static Task Steps(PlayerEntityData building) =>
        GameScenePlayerMap.Get()?.GetEntity(building.itemId) is { } owned ? Steps(owned) : ShowInShop(building);

    /// <summary>Leads to a lot of this class in the town. If several pass the filter, chooses one of them at random.</summary>
    public static Task SlotSteps<T>(Func<T, bool>? filter) where T : CitySlotBehaviour => Steps(GameScenePlayerCity.Get()?.GetRandomSlot(filter));

    /// <summary>Leads to an entity or, if it is in a locked district of the town, to the district that the player can open next.</summary>
    public static async Task Steps(EntityBehaviour? entity)
    {
        if (entity.Alive() is not { } target)
            throw new AbortTutorialException("No entity");
        if (target is CitySlotBehaviour { District.Unlocked: false })
            await BuyDistrictTutorial.SimpleUnlockDistrict();
        else
            await ShowInWorld(target);
    }

    static async Task ShowInWorld(EntityBehaviour entity)
    {
        await ScreenController.Instance.CloseAllScreens();
        await WorldController.Instance!.CameraController.MoveCameraTo(entity.Object.WorldPosition);
        entity.Highlight(true);
        using var end = new Finally(() => entity.Alive()?.Highlight(false));
        await TutorialSteps.AnyTap(allow: true).AllowUIObject(entity);
    }

    static async Task ShowInShop(PlayerEntityData building)
    {
        await ScreenController.Instance.CloseAllScreens();
        var card = await TutorialSteps.OpenShop(building);
        // The step also ends if the player drags the building out of the shop.
        await TutorialSteps.AnyTap(allow: true).AllowUIObject(card).AddFinishCondition(() => !card.Object.IsLive);
    }
}
