using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A decoration that the player gets from a chest of the architecture bureau. Its lot is empty until then.</summary>
public sealed class SurpriseDecorBehaviour : CitySlotBehaviour<CitySurpriseDecorSlotData, CitySurpriseDecorInstanceData, PlayerCitySlotSurpriseDecor>
{
    /// <summary>The citizen who cheers beside the new decoration. Stays until the player looks elsewhere.</summary>
    RandomCitizenBehaviour? _citizen;

    /// <summary>The visible level, or 0 without a decoration. In a locked district, the level that the lot gets when the district is unlocked.</summary>
    public int ClientLevel => District.Unlocked ? profileSlot.level : sceneSlot.initialLevel;

    protected override bool CanShow => base.CanShow && profileSlot.IsBuilt;

    /// <summary>Whether the lot stays empty until <see cref="ShowUpgrade"/> reveals the decoration. False if the decoration comes with its district.</summary>
    bool skipUpdateFromProfile => sceneSlot.initialLevel < 1;

    public override AssetReferenceGameObject? GetView()
    {
        if (ClientLevel < 1)
            return base.GetView();
        if (WornSkin is { } skin)
            return skin.view;
        var levelView = slotData.levels.At(ClientLevel - 1)?.levelView;
        return levelView.IsNull() ? slotData.mainView : levelView;
    }

    /// <summary>Takes the player from the opened chest to the lot, and reveals the new decoration there.</summary>
    /// <param name="reward">The other items from the chest. They fly from the lot to the counters, which leave them out until then.</param>
    public async Task ShowUpgrade(FakeStack reward)
    {
        using var quietScreens = AutoScreenSystem.Lock();
        using var quietTutorials = TutorialSystem.Lock();
        using (reward)
        {
            await ScreenController.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition));
            if (reward.items.Length > 0)
                DropSystem.Drop(reward.items, Object.WorldPosition);
        }
        // The celebration isn't repeated while its citizen is still there.
        if (_citizen.Alive() == null)
            await Celebrate();
    }

    /// <summary>Called when the player has received the decoration.</summary>
    protected override Task ShowAvailable() => skipUpdateFromProfile ? Task.CompletedTask : UpdateFromProfile();

    /// <summary>Always animates the decoration growing out of the ground when it appears. The base class does this only on some lots.</summary>
    protected override void TryFadeIn() => View!.FadeIn();

    protected override Task OnTapSlot()
    {
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        return AnySkinAvailable ? ShowSkins() : ShowName();
    }

    /// <summary>Shows the decoration, and a citizen who cheers at the entrance of the lot. Completes when the citizen has begun to cheer.</summary>
    async Task Celebrate()
    {
        if (GameSceneMovables.Get(Scene) is { } movables)
            _citizen = await movables.SpawnEntity<RandomCitizenBehaviour>(ArchitectureBureauData.Instance.citizenEntityData);
        _citizen?.Object.WorldPosition = GetEntrancePosition(MovableMoveType.Pedestrian);
        SoundConfig.C.buildSurpriseDecor.PlayOnceInDefault();
        await UpdateFromProfile();
        if (_citizen is not { } citizen)
            return;
        var cheer = await citizen.PlayEmotionsAnim();
        EndCelebration(citizen, cheer).Forget();
    }

    /// <summary>Closes the citizen's tooltip after a while, and then removes the citizen as soon as the player looks elsewhere.</summary>
    static async Task EndCelebration(RandomCitizenBehaviour citizen, EmojiTooltip cheer)
    {
        await ArchitectureBureauData.Instance.citizenTooltipDelay;
        cheer.Alive()?.Close();
        if (citizen.IsDestroyed)
            return;
        var area = citizen.Object.Add(new VisibilityArea { Camera = Cameras.Instance?.TerrainCamera, Radius = 2 });
        area.Changed = isVisible =>
        {
            if (!isVisible)
                citizen.DestroyObject();
        };
    }
}
