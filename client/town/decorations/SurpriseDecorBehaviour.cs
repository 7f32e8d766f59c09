using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A decoration from a chest of the architecture bureau. When the player gets it, a citizen appears and celebrates.</summary>
public sealed class SurpriseDecorBehaviour : CitySlotBehaviour<CitySurpriseDecorSlotData, CitySurpriseDecorInstanceData, PlayerCitySlotSurpriseDecor>
{
    /// <summary>Whether the lot waits for a decoration from a chest. The update with which it arrives is skipped.</summary>
    bool _skipUpdateFromProfile;

    /// <summary>The citizen who celebrates the decoration. Stays until the player looks elsewhere.</summary>
    RandomCitizenBehaviour? _citizen;

    /// <summary>The visible level, or 0 without a decoration. In a locked district, the level that the lot gets when the district is unlocked.</summary>
    public int ClientLevel => District.Unlocked ? profileSlot.level : sceneSlot.initialLevel;

    protected override bool CanShow => base.CanShow && profileSlot.IsBuilt;

    public override AssetReferenceGameObject? GetView()
    {
        if (ClientLevel < 1)
            return base.GetView();
        if (WornSkin is { } skin)
            return skin.view;
        return slotData.levels.At(ClientLevel - 1)?.levelView is { } view && !view.IsNull() ? view : slotData.mainView;
    }

    /// <summary>Shows the decoration, but not yet when it arrives from a chest, because the chest's screen still covers the town then.</summary>
    /// <remarks>When the player can see the lot, <see cref="ShowUpgrade"/> updates it again.</remarks>
    public override Task UpdateFromProfile()
    {
        if (Interactable && _skipUpdateFromProfile)
        {
            _skipUpdateFromProfile = false;
            return Task.CompletedTask;
        }
        // A lot with an initial level gets its decoration together with the district, not from a chest.
        _skipUpdateFromProfile = !Interactable && sceneSlot.initialLevel < 1;
        return base.UpdateFromProfile();
    }

    /// <summary>Moves the camera to the lot and shows the new decoration, with a citizen who celebrates.</summary>
    /// <param name="reward">The items that were in the same chest as the decoration. The counters don't include them yet.</param>
    public async Task ShowUpgrade(FakeStack reward)
    {
        using var quietScreens = AutoScreenSystem.Lock();
        using var quietTutorials = TutorialSystem.Lock();
        // The counters include the items as soon as these fly there, not only at the end of the celebration.
        using (reward)
        {
            await ScreenController.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(Object.WorldPosition));
            if (reward.items.Length > 0)
                DropSystem.Drop(reward.items, Object.WorldPosition);
        }
        // The player gets each decoration only once. If a citizen is here nevertheless, the decoration is already visible.
        if (_citizen.Alive() == null)
            await Celebrate();
    }

    /// <summary>Always animates the decoration growing out of the ground when it appears. The base class does this only on some lots.</summary>
    protected override void TryFadeIn() => View!.FadeIn();

    protected override Task OnTapSlot()
    {
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        return AnySkinAvailable ? ShowSkins() : ShowName();
    }

    /// <summary>Shows the decoration and a citizen. Completes when the citizen has begun to cheer.</summary>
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
        citizen.Object.Add(new VisibilityArea
        {
            Camera = Cameras.Instance?.TerrainCamera,
            Radius = 2,
            Changed = isVisible =>
            {
                if (!isVisible)
                    citizen.DestroyObject();
            },
        });
    }
}
