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
    /// <summary>Whether the lot waits for a decoration from a chest, and must ignore the update with which it arrives.</summary>
    /// <remarks>At that time, the chest's screen still covers the town. <see cref="ShowUpgrade"/> shows the decoration when the player can see it.</remarks>
    bool _skipUpdateFromProfile;

    /// <summary>The citizen who celebrates the decoration. Stays there until the player can no longer see that place.</summary>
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

    public override Task UpdateFromProfile()
    {
        if (!Interactable)
            // A lot with an initial level gets its decoration together with the district, not from a chest.
            _skipUpdateFromProfile = sceneSlot.initialLevel < 1;
        else if (_skipUpdateFromProfile)
        {
            _skipUpdateFromProfile = false;
            return Task.CompletedTask;
        }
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
        // Only one citizen celebrates here at a time. The decoration is already visible then, because the player gets it only once.
        if (_citizen.Alive() != null)
            return;
        _citizen = await SpawnCitizen();
        SoundConfig.C.buildSurpriseDecor.PlayOnceInDefault();
        await UpdateFromProfile();
        if (_citizen is not { } citizen)
            return;
        var cheer = await citizen.PlayEmotionsAnim();
        EndCelebration(citizen, cheer).Forget();
    }

    /// <summary>Always animates the decoration growing out of the ground when it appears. The base class does this only on some lots.</summary>
    protected override void TryFadeIn() => View!.FadeIn();

    protected override async Task OnTapSlot()
    {
        SoundConfig.C.defaultEntityTapEvent.PlayOnceInDefault();
        if (AnySkinAvailable)
            await ShowSkins();
        else
            await ShowName();
    }

    async Task<RandomCitizenBehaviour?> SpawnCitizen()
    {
        if (GameSceneMovables.Get(Scene) is not { } movables)
            return null;
        var citizen = await movables.SpawnEntity<RandomCitizenBehaviour>(ArchitectureBureauData.Instance.citizenEntityData);
        citizen?.Object.WorldPosition = GetEntrancePosition(MovableMoveType.Pedestrian);
        return citizen;
    }

    /// <summary>Closes the citizen's tooltip after a while. Then removes the citizen as soon as the player can't see the place of the celebration.</summary>
    async Task EndCelebration(RandomCitizenBehaviour citizen, EmojiTooltip cheer)
    {
        await ArchitectureBureauData.Instance.citizenTooltipDelay;
        cheer.Alive()?.Close();
        if (citizen.IsDestroyed)
            return;
        var marker = Object.Parent!.AddChild(new SceneObject("Citizen's place"));
        marker.WorldPosition = citizen.Object.WorldPosition;
        marker.Add(new VisibilityArea
        {
            Camera = Cameras.Instance?.TerrainCamera,
            Radius = 2,
            Changed = isVisible =>
            {
                if (isVisible)
                    return;
                citizen.DestroyObject();
                marker.Destroy();
            },
        });
    }
}
